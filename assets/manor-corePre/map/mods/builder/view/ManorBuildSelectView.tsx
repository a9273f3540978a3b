import { BlockInput, prefab, Sprite, ToggleGroup, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  CloseButton,
  Doll,
  INK,
  ListView,
  OffCorner,
  Reading,
  RedDot,
  Ribbon,
  Tab,
  TextButton,
} from '#client/kit/index.ts';
import { ManorBuildSelectView } from '#client/src/manor/core/map/mods/builder/view/ManorBuildSelectView.ts';

/** Tabs for the kinds of decorations, with their numbers in the building table. */
const TABS = [
  [-1, '全部'],
  [-2, '收纳'],
  [4, '树木'],
  [5, '花卉'],
  [6, '摆件'],
] as const;
const H = 420;

export default prefab(() => (
  <node name="ManorBuildSelectView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ManorBuildSelectView />
    <node name="nd_mask">
      <Widget left={0} right={0} top={0} bottom={0} />
      <BlockInput />
    </node>
    <node name="board" h={H}>
      <Widget left={-33} right={-33} bottom={-66} />
      <Sprite spriteFrame={R.common.ui.dialog} />
      <BlockInput />
      <Ribbon w={330} y={H / 2 - 8} />
      <node>
        <Widget right={90} />
        <OffCorner />
        <CloseButton y={H / 2 - 14} />
        <TextButton
          name="btn_upgrade"
          text="升级庄园"
          icon={R.common.public.items[10001]}
          tone="jade"
          size="s"
          w={158}
          x={-140}
          y={H / 2 - 10}
        />
      </node>
      <node name="tabs" x={-172} y={H / 2 + 14} anchorX={1} active={false}>
        <ToggleGroup />
        <Layout type="horizontal" spacingX={4} resize="container" />
        {TABS.map(([kind, text], index) => (
          <Tab text={text} w={90} data={String(kind)} checked={index === 0} on="onTab">
            <RedDot name="red_point" x={40} y={20} active={false} />
          </Tab>
        ))}
      </node>
      <node name="nd_no" active={false}>
        <Doll src={R.common.doll.farmgirl_calm} scale={0.46} y={-40} />
        <Reading text="储藏室里还没有装饰物" size={24} color={INK.faint} y={-84} />
      </node>
      <node>
        <Widget left={60} right={60} />
        <ListView
          name="list"
          render="onListRender"
          row={R['manor-corePre'].map.mods.builder.view.ManorBuildSelectInfoListItem}
          across
          w={1280}
          h={286}
          edges={{ left: 0, right: 0 }}
          gap={11}
        />
      </node>
    </node>
  </node>
));
