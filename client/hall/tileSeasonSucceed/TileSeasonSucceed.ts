import { bind, bindAll, type Node, Node as NodeType, SpriteFrame, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import type { Message } from '#protocol/messages.ts';
import { reportShareOffer, shareFrom } from '../main/reportedShare.ts';
import { TitleRulesDialog } from '../titleRules/TitleRulesDialog.ts';
import { TileSeasonRewardItem } from './TileSeasonRewardItem.ts';

type Settlement = Message<'common', 'S2C_SEASON_END_TITLEINFO'>;

const SCENE = '头衔赛季奖励';
const SHOWN = 3;
const QUERY_TAB = 2;
/** Delay before a failed picture is requested again. */
const RETRY_MS = 500;

const badgeRoute = (background: number) =>
  R.common.intoRes(SpriteFrame, 'title/texture/badge', `titlebadge_00${background + 1}`);

/** Shows the end of a title season: first the rewards, then the player's title in the new season. */
export class TileSeasonSucceed extends XComponent {
  @bind(NodeType) nd_result!: Node;
  @bind(NodeType) nd_succeed!: Node;
  @bind(NodeType) nd_badge!: Node;
  @bind(NodeType) nd_titleTxt!: Node;
  @bind(NodeType) nd_rewardArea!: Node;
  @bind(NodeType) btn_resSure!: Node;
  @bind(NodeType) btn_share!: Node;
  @bind(NodeType) btn_sucSure!: Node;
  @bind(NodeType) btn_sucRules!: Node;
  /** Badges of the last title in the old season and the first in the new one. */
  @bindAll(NodeType) nd_sucBadgeArr!: Node[];
  @bind(NodeType) nd_arrow!: Node;
  toSucceeding = false;
  private settlement!: Settlement;
  private onEnd!: () => void;

  /** Has to be called before `start`. */
  init(settlement: Settlement, onEnd: () => void): void {
    this.settlement = settlement;
    this.onEnd = onEnd;
    user.seasonEnd = SHOWN;
  }

  override onLoad(): void {
    onTap(this.btn_resSure, this.toInheritance, this);
    onTap(this.btn_share, () => shareFrom(SCENE), this);
    onTap(this.btn_sucSure, this.end, this);
    onTap(this.btn_sucRules, this.openRules, this);
    this.node.widget?.updateAlignment();
    this.nd_result.widget?.updateAlignment();
    this.nd_succeed.active = false;
  }

  override start(): void {
    playGain(R.gameSound.sound.synthesis.shenrenin);
    const { nowTitle, bestTitle, settleTitle, rewards } = this.settlement;
    void this.drawTitle(bestTitle || nowTitle[0]!, this.nd_badge, this.nd_titleTxt);
    [nowTitle, settleTitle].forEach(([level = 1, imprints = 0], index) => {
      const badge = this.nd_sucBadgeArr[index]!;
      void this.drawTitle(level, badge.getChildByName('badge_img')!, badge.getChildByName('titletxt_img')!);
      NodeTool.setLabel(badge.getChildByName('printCount'), `x${imprints}`);
    });
    // Players who have already played in the new season keep their current title.
    const isOld = user.titleLevel === nowTitle[0] && user.titlePrint === nowTitle[1];
    if (isOld) [user.titleLevel = 0, user.titlePrint = 0] = settleTitle;
    fillChildren(this.nd_rewardArea, rewards, (cell, reward) => {
      void cell.getComponent(TileSeasonRewardItem)!.show(reward);
    });
    if (this.mayShare) reportShareOffer(SCENE);
    this.playResult();
  }

  /** The plain web page has a host's channel number, but no friends to share with. */
  private get mayShare(): boolean {
    return isThisPfid([ChannelType.WechatGame, ChannelType.QQGame]) && !isWebDeveloper();
  }

  // ---- pictures

  private async drawTitle(level: number, badge: Node, name: Node): Promise<void> {
    const background = matchTitleLevelBg(level);
    await Promise.all([
      this.drawOnce(badge, async () => (await this.retainer.load(badgeRoute(background))).value ?? null),
      this.drawOnce(name, () => ModLoadAsset.getTitleName(level, this.retainer)),
    ]);
  }

  /** Loads and shows a picture, with retries. */
  private async drawOnce(node: Node, load: () => Promise<SpriteFrame | null>): Promise<void> {
    while (this.isValid) {
      const picture = await load();
      if (!this.isValid) return;
      if (picture) {
        NodeTool.setSpriteFrame(node, picture);
        return;
      }
      await utils.sleep(RETRY_MS);
    }
  }

  // ---- the result

  private playResult(): void {
    const { nd_result: result, nd_rewardArea: rewards } = this;
    result.opacity = rewards.opacity = 0;
    this.btn_resSure.active = this.btn_share.active = false;
    const enter = this.prepareDecorations();
    tween(result).to(0.7, { opacity: 255 }).call(enter.sides).delay(0.4).call(enter.words).start();
    tween(rewards)
      .delay(1.1)
      .to(0.4, { opacity: 255 })
      .delay(0.5)
      .call(() => {
        for (const button of [this.btn_resSure, ...(this.mayShare ? [this.btn_share] : [])]) {
          button.active = true;
          button.opacity = 0;
          tween(button).to(0.3, { opacity: 255 }).start();
        }
      })
      .start();
  }

  /** Prepares the animation: ornaments fly in from the sides, then the text appears. */
  private prepareDecorations(): { sides: () => void; words: () => void } {
    const decorate = this.nd_result.getChildByName('decorate');
    const [left, right, words] = ['left', 'right', 'reward_write'].map((name) => decorate?.getChildByName(name));
    const edge = this.nd_result.width / 2;
    const flights = [left, right].flatMap((node, index) => {
      if (!node) return [];
      const { x } = node;
      node.x = (index === 0 ? -1 : 1) * (edge + node.width);
      return [tween(node).to(0.4, { x }, { easing: 'backOut' })];
    });
    if (words) words.opacity = 0;
    return {
      sides: () => flights.forEach((flight) => flight.start()),
      words: () => {
        if (words) tween(words).to(0.4, { opacity: 255 }).start();
      },
    };
  }

  private toInheritance(): void {
    if (this.toSucceeding) return;
    this.toSucceeding = true;
    tween(this.nd_result)
      .to(0.6, { opacity: 0 })
      .delay(0.2)
      .call(() => {
        this.nd_result.active = false;
        this.toSucceeding = false;
        this.playInheritance();
      })
      .start();
  }

  // ---- the title in the new season

  private playInheritance(): void {
    const { nd_succeed: page, nd_arrow: arrow } = this;
    const [before, after] = this.nd_sucBadgeArr as [Node, Node];
    for (const node of [page, before, after, arrow]) node.opacity = 0;
    this.btn_sucSure.active = this.btn_sucRules.active = false;
    page.active = true;
    const blink = tween(arrow);
    for (const opacity of [255, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 0]) blink.to(0.1, { opacity });
    blink.call(() => {
      arrow.opacity = 255;
      tween(after)
        .to(0.6, { opacity: 255 })
        .delay(1)
        .call(() => void (this.btn_sucSure.active = this.btn_sucRules.active = true))
        .start();
    });
    const showBefore = tween(before)
      .to(0.6, { opacity: 255 })
      .call(() => blink.start());
    tween(page)
      .to(0.6, { opacity: 255 })
      .call(() => showBefore.start())
      .start();
  }

  private openRules(): void {
    void ui.waitsOpen(TitleRulesDialog, { openNum: QUERY_TAB });
  }

  private end(): void {
    this.onEnd();
    forceUpdateMoney();
    events.emit('FLESH_TITLE');
    this.node.removeFromParent();
    this.node.destroy();
  }
}
