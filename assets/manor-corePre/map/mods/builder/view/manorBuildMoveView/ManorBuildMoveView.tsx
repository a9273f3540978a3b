import { BlockInput, type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Hint, INK, Picture, Reading, RoundButton } from '#client/kit/index.ts';
import { ManorBuildMoveView } from '#client/src/manor/core/map/mods/builder/view/ManorBuildMoveView.ts';

const { items } = R.common.public;

const Price = ({ name, icon }: { name: string; icon: (typeof items)[50] }): Element => (
  <node h={40}>
    <Layout type="horizontal" spacingX={4} resize="container" />
    <Picture src={icon} w={36} h={36} />
    <Figures name={name} size={24} />
  </node>
);

export default prefab(() => (
  <node name="ManorBuildMoveView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ManorBuildMoveView />
    <node>
      <Widget top={130} />
      <Hint name="nd_title" text="拖动建筑，放到想要的位置" w={520} />
    </node>
    <node>
      <Widget bottom={112} />
      <node name="nd_move" w={640} h={208}>
        <Picture name="sp_back" src={R.common.ui.dialog} w={640} h={208}>
          <BlockInput />
        </Picture>
        <node y={64} h={40}>
          <Layout type="horizontal" spacingX={20} resize="container" />
          <Price name="lbl_money" icon={items[10000]} />
          <Price name="lbl_been" icon={items[50]} />
          <Reading name="lbl_desc" text="从储藏室取出" size={22} bold />
        </node>
        <node y={-1} h={80}>
          <Layout type="horizontal" spacingX={38} resize="container" />
          <RoundButton name="btn_cancel" sign="close" caption="取消" tone="coral" color={INK.main} size={72} />
          <RoundButton name="btn_overturn" sign="refresh" caption="翻转" tone="sky" color={INK.main} size={72} />
          <RoundButton name="btn_accept" sign="down" caption="收纳" tone="jade" color={INK.main} size={72} />
          <RoundButton name="btn_sell" sign="minus" caption="出售" tone="coral" color={INK.main} size={72} />
          <RoundButton name="btn_confirm" sign="check" caption="确定" tone="amber" color={INK.main} size={72} />
        </node>
      </node>
    </node>
  </node>
));
