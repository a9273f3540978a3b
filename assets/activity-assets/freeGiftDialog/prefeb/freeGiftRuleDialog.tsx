/*
 * Shows the free gift rules as one fixed block of text in a dialog frame.
 */
import { prefab } from '#engine';
import { freeGiftRuleDialog as FreeGiftRuleDialog } from '#client/activity/freeGiftDialog/freeGiftRuleDialog.ts';
import { DialogFrame, Reading } from '#client/kit/index.ts';

/**
 * Line breaks and blank lines inside the template literal are part of the text, so indenting it
 * would indent the rules on screen.
 */
const RULES = `1、进度到达奖励所在的位置时，奖励自动发放。

2、进度到达100%后重新开始，超出100%的部分不计入下一轮。

3、每天观看视频的次数有限，24:00后重新计算。`;

export default prefab(() => (
  <node name="freeGiftRuleDialog">
    <FreeGiftRuleDialog />
    <DialogFrame title="活动规则" w={700} h={420}>
      <Reading text={RULES} size={23} w={600} align="left" anchorX={0.5} y={-8} />
    </DialogFrame>
  </node>
));
