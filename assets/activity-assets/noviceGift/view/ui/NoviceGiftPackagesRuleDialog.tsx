/*
 * Builds the rule dialog of the novice gift.
 */
import { prefab } from '#engine';
import { NoviceGiftPackagesRuleDialog } from '#client/activity/noviceGift/NoviceGiftPackagesRuleDialog.ts';
import { DialogFrame, Reading } from '#client/kit/index.ts';

/**
 * Line breaks inside the backticks are part of the text, so the blank line separates the two rules
 * on screen.
 */
const RULES = `1、累计登录七天可以解锁全部任务，每登录一天解锁一天的任务，完成任务后即可领取奖励。

2、活动时间结束后活动消失，没有完成或没有领取的奖励不能再领取。`;

export default prefab(() => (
  <node name="NoviceGiftPackagesRuleDialog">
    <NoviceGiftPackagesRuleDialog />
    <DialogFrame title="活动规则" w={700} h={380}>
      <Reading text={RULES} size={23} w={600} align="left" anchorX={0.5} y={-8} />
    </DialogFrame>
  </node>
));
