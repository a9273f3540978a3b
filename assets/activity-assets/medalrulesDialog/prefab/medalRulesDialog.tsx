/*
 * Builds the dialog that explains medal rewards as a small table of four tiers with three
 * footnotes below. Captions and tier rows read their x positions from one shared array, so a
 * column moves as a whole. The tier labels have no text here and must be filled at run time.
 */
import { type Element, prefab } from '#engine';
import { MedalRuleDialog } from '#client/hall/medal/MedalRuleDialog.ts';
import { DialogFrame, Heading, INK, Note, Row } from '#client/kit/index.ts';

const COLUMNS = [-370, -120, 240] as const;
const Head = ({ text, x }: { text: string; x: number }): Element => (
  <Note text={text} size={21} bold color={INK.gold} x={x} y={118} />
);

/**
 * Tier rows are 54 high and placed 60 apart, which leaves a gap of 6. Footnotes step down by 26
 * from -168, giving -168, -194 and -220.
 */
export default prefab(() => (
  <node name="medalRulesDialog">
    <MedalRuleDialog />
    <DialogFrame title="勋章奖励" w={1000} h={560}>
      <Note text="点亮勋章数达到如下数量时，可获得奖励：" size={22} align="left" x={-450} y={176} />
      <Head text="点亮勋章" x={COLUMNS[0]} />
      <Head text="一次性奖励" x={COLUMNS[1]} />
      <Head text="永久性奖励" x={COLUMNS[2]} />
      <node name="nd_tiers">
        {[66, 6, -54, -114].map((y) => (
          <Row w={920} h={54} y={y}>
            <Heading name="lbl_count" size={23} x={COLUMNS[0]} />
            <Note name="lbl_once" size={20} color={INK.main} x={COLUMNS[1]} w={330} h={30} />
            <Note name="lbl_always" size={20} color={INK.main} x={COLUMNS[2]} w={300} h={30} />
          </Row>
        ))}
      </node>
      {[
        '*点亮勋章，查看点亮勋章条件；勋章一旦点亮，永久有效',
        '*一次性奖励通过邮箱发放',
        '*永久性奖励，每日领取登录奖励时发放',
      ].map((text, line) => (
        <Note text={text} size={18} align="left" x={-450} y={-168 - line * 26} />
      ))}
    </DialogFrame>
  </node>
));
