import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Hint, INK, Picture, Reading, RoundButton, Shade, type SignName } from '#client/kit/index.ts';
import { ManorBuildMoveView } from '#client/src/manor/core/map/mods/builder/view/ManorBuildMoveView.ts';

const { items } = R.common.public;

const Price = ({ name, icon }: { name: string; icon: (typeof items)[50] }): Element => (
  <node h={40}>
    <Layout type="horizontal" spacingX={4} resize="container" />
    <Picture src={icon} w={36} h={36} />
    <Figures name={name} size={24} color={INK.white} />
  </node>
);

interface ActProps {
  name: string;
  sign: SignName;
  text: string;
  tone: 'jade' | 'coral' | 'sky' | 'amber';
}
const Act = ({ text, ...button }: ActProps): Element => (
  <RoundButton {...button} size={72}>
    <Reading text={text} size={19} bold color={INK.white} y={-50} />
  </RoundButton>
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
      <Widget bottom={100} />
      <Shade name="nd_move" w={600} h={176}>
        <node y={58} h={40}>
          <Layout type="horizontal" spacingX={20} resize="container" />
          <Price name="lbl_money" icon={items[10000]} />
          <Price name="lbl_been" icon={items[50]} />
          <Reading name="lbl_desc" text="从储藏室取出" size={22} bold color={INK.white} />
        </node>
        <node y={-12} h={80}>
          <Layout type="horizontal" spacingX={38} resize="container" />
          <Act name="btn_cancel" sign="close" text="取消" tone="coral" />
          <Act name="btn_overturn" sign="refresh" text="翻转" tone="sky" />
          <Act name="btn_accept" sign="down" text="收纳" tone="jade" />
          <Act name="btn_sell" sign="minus" text="出售" tone="coral" />
          <Act name="btn_confirm" sign="check" text="确定" tone="amber" />
        </node>
      </Shade>
    </node>
  </node>
));
