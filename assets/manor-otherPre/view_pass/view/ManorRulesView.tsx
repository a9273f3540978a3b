/*
 * Builds the introduction to the pass as three illustrated steps joined by arrows: finish tasks,
 * reach the required points, win rewards. A line about the advanced pass and a prompt to continue
 * follow below. The words and pictures are fixed, so no node inside the root needs a name for
 * filling in later.
 */
import { type Element, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Hint, INK, InnerVeil, Picture, Sheet } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { ui, public: shared } = R.common;
const art = R['manor-otherPre'].texture.pass;

/**
 * The picture passed as a child shares the centre of the rays at y 26, leaving the bottom of the
 * card to the caption.
 */
const Step = ({ x, text, children }: { x: number; text: string; children: Children }): Element => (
  <Sheet w={250} h={260} x={x} y={40}>
    <Picture src={ui.rays} w={190} h={190} y={26} opacity={150} />
    <node y={26}>{children}</node>
    <Heading text={text} size={26} y={-92} w={234} />
  </Sheet>
);
const Arrow = ({ x }: { x: number }): Element => <Picture src={ui.sign_next} w={54} h={54} x={x} y={40} />;

/**
 * The root is larger than the 1334 by 750 design size so that the veil reaches past the screen
 * edges. Cards 250 wide at x 0 and 330 leave a gap from 125 to 205, and the arrow stands at its
 * middle, 165.
 */
export default prefab(() => (
  <node name="ManorRulesView" w={2400} h={1400}>
    {/* Its own words lie on the page: little of that may shine through. */}
    <InnerVeil opacity={232} />
    <Step x={-330} text="完成任务">
      <Picture src={R['manor-res'].achievement['1044']} w={116} h={116} />
    </Step>
    <Arrow x={-165} />
    <Step x={0} text="达到规定数量积分">
      <Picture src={shared.items[10001]} w={120} h={120} />
    </Step>
    <Arrow x={165} />
    <Step x={330} text="赢取奖励">
      <Picture src={shared.items[70]} w={120} h={120} />
    </Step>
    <Hint w={760} y={-150} />
    <Picture src={art.crown} w={50} h={50} x={-236} y={-148} />
    <node y={-150} x={20} color={INK.white}>
      <RichText fontSize={28} horizontalAlign="center" string="拥有 <color=#FFC94A>高级通行证</c> 可解锁特别奖励" />
    </node>
    <Hint text="点击继续" y={-250} />
  </node>
));
