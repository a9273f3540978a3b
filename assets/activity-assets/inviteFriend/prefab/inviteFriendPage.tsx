/*
 * Lays out the invitation page: counts at the top, the rule text, reward cards with quantity
 * controls, and buttons for logs, rules and inviting. Reward describes one card, and its
 * InviteFriendRewardItem component sits on the card itself.
 */
import { type Element, Layout, prefab, RichText } from '#engine';
import { InviteFriendPage } from '#client/activity/inviteFriend/InviteFriendPage.ts';
import { InviteFriendRewardItem } from '#client/activity/inviteFriend/InviteFriendRewardItem.ts';
import { Figures, INK, Note, Picture, RoundButton, Sheet, TextButton, Well } from '#client/kit/index.ts';
import { HANDS_OF_INVITED } from '#protocol/numbers.ts';

/**
 * The number of games comes from the protocol constant, so the wording follows it when it changes.
 */
const RULE = `活动规则：每成功邀请1人成功注册游戏并完成${HANDS_OF_INVITED}局对局，获得1次自选奖励的机会，自选奖励可选择以下3个奖励中的其中1个。`;

/**
 * The minus and plus buttons sit 74 either side of the 96-wide well, leaving 74 - 20 - 48 = 6
 * between button and well.
 */
const Reward = (): Element => (
  <Sheet w={244} h={264}>
    <InviteFriendRewardItem />
    <Picture name="sp_icon" w={76} h={76} y={84} />
    <Note name="lbl_reward" size={20} bold color={INK.main} y={30} w={220} h={26} />
    <Note name="lbl_limit" size={18} y={6} />
    <Well w={96} h={40} y={-34}>
      <Figures name="lbl_count" text="0" size={24} />
    </Well>
    <RoundButton name="btn_minus" sign="minus" size={40} x={-74} y={-34} />
    <RoundButton name="btn_plus" sign="plus" size={40} x={74} y={-34} />
    <TextButton name="btn_exchange" text="兑 换" tone="jade" size="s" y={-94} />
  </Sheet>
);

/**
 * One card is declared under nd_rewards. Three would take 3 * 244 + 2 * 14 = 760 of the 790 width,
 * which leaves no room for a fourth.
 */
export default prefab(() => (
  <node name="inviteFriendPage" w={790} h={486}>
    <InviteFriendPage />
    <Note name="lbl_left" size={24} bold color={INK.gold} align="left" x={-376} y={212} />
    <node name="rtx_count" x={200} y={212}>
      <RichText fontSize={22} />
    </node>
    <Note text={RULE} size={18} align="left" x={-376} y={164} w={752} h={52} />
    <node name="nd_rewards" y={-4}>
      <Layout spacingX={14} resize="container" />
      <Reward />
    </node>
    <TextButton name="btn_logs" text="邀请记录" tone="wood" size="s" w={160} x={-286} y={-192} />
    <RoundButton name="btn_rules" sign="help" size={46} x={-174} y={-192} />
    <TextButton name="btn_invite" text="去邀请" w={220} x={250} y={-192} />
  </node>
));
