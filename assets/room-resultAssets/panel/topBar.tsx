import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { CloseButton, EDGE, Edge, INK, Note, Picture, RedDot, RoundButton, type SignName } from '#client/kit/index.ts';
import { RoomMenu } from '../../room-coreAssets/table/menu.tsx';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { ResultTopLayer } from '#client/room/main/result/ui/ResultTopLayer.ts';

const { ui } = R.common;

/** The caption belongs to the button. */
const Tool = ({ name, sign, text, x, children }: ToolProps): Element => (
  <node name={name} w={72} h={82} x={x} y={-38}>
    <Button tween_transition />
    <Picture src={ui.round_jade} w={50} h={54} y={13} />
    <Picture src={ui[`sign_${sign}`]} w={36} h={36} y={15} />
    <Note text={text} size={17} color={INK.white} edge={EDGE.dark} y={-29} />
    {children}
  </node>
);

interface ToolProps {
  name: string;
  sign: SignName;
  text: string;
  x: number;
  children?: Element;
}

/** Money at the left, the ways out of the result at the right. */
export const TopBar = (): Element => (
  <node name="top_area" active={false}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ResultTopLayer />
    <Edge left={28} top={24}>
      <MoneyBar slots={['coin']} anchorX={0} y={-24} />
      <RoundButton name="btn_addBean" sign="up" tone="coral" size={44} x={216} y={-24} />
    </Edge>
    <Edge left={28} top={82}>
      <RoundButton name="btn_menu" sign="menu" size={50} x={25} y={-25} />
      <RoomMenu name="nd_menuLan" quit="关闭结算" x={100} y={-60} />
    </Edge>
    <Edge right={24} top={20}>
      <CloseButton x={-29} y={-29} />
      <Tool name="btn_replay" sign="play" text="回放" x={-150} />
      <Tool name="btn_safebox" sign="lock" text="保险箱" x={-232} />
      <Tool name="btn_gameRecord" sign="copy" text="战绩" x={-340} />
      <Tool name="btn_toKsong" sign="exit" text="返回" x={-502} />
      <Tool name="btn_pack" sign="info" text="背包" x={-422}>
        <RedDot name="red_point" x={20} y={33} />
      </Tool>
    </Edge>
  </node>
);
