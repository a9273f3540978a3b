/*
 * Shows the fixed age notice in a medium frame. The text is a constant here, so nothing has to be
 * loaded before the dialog opens.
 */
import { prefab } from '#engine';
import { rightAgeTipsDialog as RightAgeTips } from '#client/activity/rightAgeTips/rightAgeTipsDialog.ts';
import { DialogFrame, LongText } from '#client/kit/index.ts';

/**
 * Two line breaks between the entries leave an empty line, which keeps the long numbered
 * paragraphs apart.
 */
const TEXT = [
  '1. 本游戏适合16周岁及以上的用户使用，未满16周岁的用户请在监护人的陪同下游戏。',
  '2. 本游戏是以民间玩法“斗地主”为基础的棋牌游戏，没有与真实历史或现实事件相关的内容。游戏中有玩家之间的竞技比赛，也有与陌生玩家的文字和语音交流。',
  '3. 本游戏设有用户实名认证系统，未通过实名认证的用户不能进入游戏。认证为未成年人的用户，仅可在周五、周六、周日和法定节假日的20时至21时进入游戏，并按以下标准限制付费：未满12周岁的用户不能付费；12周岁以上未满16周岁的用户，单次付费不超过50元人民币，每月累计不超过200元人民币；16周岁以上的未成年用户，单次付费不超过100元人民币，每月累计不超过400元人民币。',
  '4. 本游戏的玩法要求玩家记牌、推理和配合，有助于锻炼逻辑思维能力。',
].join('\n\n');

export default prefab(() => (
  <node name="rightAgeTipsDialog">
    <RightAgeTips />
    <DialogFrame size="m" title="适龄提示">
      <LongText text={TEXT} w={720} h={400} y={-14} />
    </DialogFrame>
  </node>
));
