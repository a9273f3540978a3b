/*
 * Builds the jar challenge dialog: three jars with number plates between two arrow buttons, framed
 * by strips of lamps. The component receives the jar bodies, jar lids and lamp frames as arrays to
 * swap in, while the nodes start with an empty jar, a copper lid and the first lamp frame. The
 * activate, begin and take-out buttons share one position, and only the activate button starts
 * active.
 */
import { type Element, prefab } from '#engine';
import { WinDouDialog } from '#client/activity/winDou/WinDouDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Picture,
  Reading,
  RoundButton,
  Shade,
  TextButton,
} from '#client/kit/index.ts';

const { prize } = R['activity-assets'].texture;

/**
 * Jars stand 240 apart around the centre: index 0, 1 and 2 give x -240, 0 and 240. The lid is a
 * child of the body, so it moves with the jar and can change its picture separately.
 */
const Jar = ({ index }: { index: number }): Element => (
  <Picture src={prize.jar_empty} x={(index - 1) * 240}>
    <Picture name="head" src={prize.jar_head_copper} y={116} />
  </Picture>
);

/**
 * Uses the same x formula as `Jar`, so a plate stays under its jar; change the spacing in both.
 * Plates are 216 wide, which leaves 24 between neighbours.
 */
const Plate = ({ index }: { index: number }): Element => (
  <node x={(index - 1) * 240} y={-114}>
    <Shade w={216} h={40} />
    <Figures name="lbl_num" size={23} w={200} color={INK.white} edge={EDGE.dark} />
  </node>
);

/**
 * `nd_touch` follows the jars and plates and so lies above them. Its width of 720 is three columns
 * of 240, the same as the jar spacing, and it ends at x 360, short of the arrows at 392. The lid
 * array runs gold, silver, copper, so the lid shown at the start is the last entry and not the
 * first.
 */
export default prefab(() => (
  <node name="winDouDialog">
    <WinDouDialog
      sp_jar_mid={[prize.jar_empty, prize.jar_full] as never}
      sp_jar_head={[prize.jar_head_gold, prize.jar_head_silver, prize.jar_head_copper] as never}
      pictures={[prize.lamp_strip_0, prize.lamp_strip_1] as never}
    />
    <DialogFrame title="赢豆罐" help="btn_rule" w={980} h={600}>
      <node name="nd_light">
        <Picture src={prize.lamp_strip_0} x={-462} y={4} angle={90} />
        <Picture src={prize.lamp_strip_0} x={462} y={4} angle={90} />
        <Picture src={prize.lamp_strip_0} y={-268} />
      </node>
      <Heading text="连胜越高，赢的越多" y={238} size={27} color={INK.gold} />
      <Heading name="lbl_text" text="小小挑战，巨大收益" y={206} size={23} color={INK.soft} />
      <Reading name="lbl_time" y={206} size={23} bold color={INK.gain} />
      <node y={24}>
        <node name="nd_jar">
          {[0, 1, 2].map((index) => (
            <Jar index={index} />
          ))}
        </node>
        <node name="nd_dou">
          {[0, 1, 2].map((index) => (
            <Plate index={index} />
          ))}
        </node>
        <node name="nd_touch" w={720} h={300} />
      </node>
      <RoundButton name="btn_left" sign="back" tone="amber" x={-392} y={38} />
      <RoundButton name="btn_right" sign="next" tone="amber" x={392} y={38} />
      <node y={-157}>
        <Reading name="lbl_tips" size={20} w={800} h={28} color={INK.gain} />
      </node>
      <TextButton name="btn_get" text="6元激活" tone="coral" w={230} y={-212} />
      <TextButton name="btn_begin" text="开始挑战" w={230} y={-212} active={false} />
      <TextButton name="btn_take" text="取 出" w={230} y={-212} active={false} />
    </DialogFrame>
  </node>
));
