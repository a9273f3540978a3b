import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Hint, INK, Picture, Reading, RoundButton, Shade } from '#client/kit/index.ts';
import { ManorBuildMoveView } from '#client/src/manor/core/map/mods/builder/view/ManorBuildMoveView.ts';

const { items } = R.common.public;

const Price = ({ name, icon }: { name: string; icon: (typeof items)[50] }): Element => (
  <node h={40}>
    <Layout type="horizontal" spacingX={4} resize="container" />
    <Picture src={icon} w={36} h={36} />
    <Figures name={name} size={24} color={INK.white} />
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
      <Widget bottom={87} />
      <node name="nd_move" w={600} h={164}>
        <Shade name="sp_back" w={600} h={164} />
        <node y={54} h={40}>
          <Layout type="horizontal" spacingX={20} resize="container" />
          <Price name="lbl_money" icon={items[10000]} />
          <Price name="lbl_been" icon={items[50]} />
          <Reading name="lbl_desc" text="从储藏室取出" size={22} bold color={INK.white} />
        </node>
        <node y={-12} h={80}>
          <Layout type="horizontal" spacingX={38} resize="container" />
          <RoundButton name="btn_cancel" sign="close" caption="取消" tone="coral" size={72} />
          <RoundButton name="btn_overturn" sign="refresh" caption="翻转" tone="sky" size={72} />
          <RoundButton name="btn_accept" sign="down" caption="收纳" tone="jade" size={72} />
          <RoundButton name="btn_sell" sign="minus" caption="出售" tone="coral" size={72} />
          <RoundButton name="btn_confirm" sign="check" caption="确定" tone="amber" size={72} />
        </node>
      </node>
    </node>
  </node>
));
