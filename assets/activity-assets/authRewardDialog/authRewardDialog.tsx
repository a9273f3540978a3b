/*
 * Lays out the reward window for granting authorisation: a caption, two gift tiles, a claim button
 * and a panel of hints on other ways to get beans. The gift names and the amounts in the hints are
 * fixed text, so they have to be edited here if the rewards change.
 */
import { type Element, Layout, prefab, type SpriteFrame } from '#engine';
import { AuthRewardDialog } from '#client/activity/accreditDialog/AuthRewardDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { DialogFrame, Heading, INK, Note, Picture, Reading, Sheet, TextButton, Well } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/**
 * The caption node is called "label" in each tile, so a lookup has to go through the tile's own
 * name, gift0 or gift1.
 */
const Gift = ({ name, icon, text }: { name: string; icon: AssetRoute<SpriteFrame>; text: string }): Element => (
  <Sheet name={name} w={196} h={170}>
    <Picture src={ui.rays} w={140} h={140} y={22} opacity={160} />
    <Picture src={icon} w={92} h={92} y={22} />
    <Heading name="label" text={text} size={22} y={-54} w={180} color={INK.gain} />
  </Sheet>
);

/**
 * The layout sizes nd_gifts to its tiles: 2 * 196 + 30 = 422, which keeps the pair centred.
 */
export default prefab(() => (
  <node name="authRewardDialog">
    <AuthRewardDialog />
    <DialogFrame title="授权奖励" size="m">
      <Reading text="微信授权 领取奖励" size={24} bold y={185} />
      <node name="nd_gifts" y={61} h={170}>
        <Layout resize="container" spacingX={30} />
        <Gift name="gift0" icon={shared.items[50]} text="游戏豆" />
        <Gift name="gift1" icon={shared.items[2]} text="福券" />
      </node>
      <TextButton name="btn_get" text="立即领取" w={230} y={-73} />
      <Well w={700} h={106} y={-174}>
        <Note text="还有更多方式获得游戏豆：" size={19} bold y={26} />
        <Note text="从微信浮窗进入游戏，领取5,000游戏豆" size={19} />
        <Note text="关注官方公众号，领取10,000游戏豆" size={19} y={-26} />
      </Well>
    </DialogFrame>
  </node>
));
