import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { gameForBeans, playElsewhere } from '#client/src/common/gamePush/playElsewhere.ts';
import { globle } from '#client/src/common/Globle.ts';
import { hasVideos } from '#client/src/common/mod/functions/screens.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { manorPrivilegeHelper } from '#client/src/manor/core/privilege/ManorPrivilegeHelper.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { NobleDialog } from '../nobleDialog/NobleDialog.ts';

declare global {
  interface Doors {
    BankUpDialog?: typeof BankUpDialog;
  }
  interface HubEvents {
    /** The player has enough beans again and wants to join a table of this game type. */
    NO_BEAN_FAST: [gameType: number];
  }
}

/** Values of `rewardType`. */
enum Claim {
  plain = 1,
  video = 2,
}

const BEANS = 1;
/** The number of the noble privilege that raises the aid. */
const AID_BONUS = 22;
const UNITS = [
  [10_000_000, '千万'],
  [1_000_000, '百万'],
  [10_000, '万'],
] as const;

/** The bankruptcy aid: beans for players who have too few for any table, a few times a day. */
export class BankUpDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].bankUpDialog.prefab.bankUpDialog;

  declare extra: { needQuickStart?: boolean } | null;
  override touchMask = false;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_video!: Node;
  @bind(Label) lbl_time1!: Label;
  @bind(Label) lbl_time2!: Label;
  @bind(Label) lbl_number!: Label;
  @bind(Label) lbl_unit!: Label;
  @bind(Label) lbl_multiple!: Label;
  @bind(Node) nd_vip!: Node;
  @bind(Node) nd_nobleman!: Node;

  private get aid(): typeof table.reward.rewardShowInfo.breakInfo {
    return table.reward.rewardShowInfo.breakInfo;
  }

  private get gift(): { reward: number; rType: number } {
    return table.reward.rewardShowInfo.reward[0] ?? { reward: 0, rType: 1 };
  }

  private get isVideoOnly(): boolean {
    return this.aid.rewardType === Claim.video && this.aid.watchVoidCount > 0;
  }

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_get, () => this.claim(1), this);
    onTap(this.btn_video, this.watchVideo, this);
    onTap(this.nd_nobleman, this.openNoble, this);
    this.retainer.on('S2C_BANKRUPT_INFO', this.onClaimed, this);
    this.chooseButtons();
    this.fill();
  }

  override onOpen(): void {
    void Dot.pickDot(DotData.dotName.bankUp_support_show);
    const helper = globle.gamePushHelper;
    if (helper) helper.bankupIsGet = false;
  }

  private chooseButtons(): void {
    const { rewardType, watchVoidCount } = this.aid;
    const isWithoutAds = SwitchControl.hideAllAdvert && rewardType !== Claim.video;
    if (watchVoidCount <= 0 || rewardType === Claim.plain || isWithoutAds || !hasVideos()) {
      this.btn_video.active = false;
      this.btn_get.x = 0;
    }
    if (!this.isVideoOnly) return;
    this.btn_get.active = false;
    this.btn_video.x = 0;
  }

  private fill(): void {
    const { reward, rType } = this.gift;
    const [size, unit] = UNITS.find(([least]) => reward >= least) ?? UNITS.at(-1)!;
    this.lbl_time1.string = String(this.aid.giveCount);
    this.lbl_time2.string = String(this.aid.dayBreakCount);
    this.lbl_multiple.string = String(rType);
    this.lbl_number.string = String(reward / size);
    this.lbl_unit.string = unit;
    this.nd_vip.active = false;
    const level = nobleControl.nobleLv ?? 0;
    const bonus = manorPrivilegeHelper.getAllNobleLvPrivileToContactNew(level, AID_BONUS).CurData?.addVal ?? 0;
    this.nd_nobleman.active = !SwitchControl.isReviewed && bonus > 0;
    NodeTool.setLabel(this.nd_nobleman.getChildByName('lbl_name'), level);
    NodeTool.setLabel(this.nd_nobleman.getChildByName('lbl_add'), `加量${Math.round(bonus / 10) / 10}%`);
  }

  private async claim(multiple: number): Promise<void> {
    await ask(this, () => socketSend.getBankUpInfo(multiple), {}, { failure: '' });
  }

  private watchVideo(): void {
    void Dot.pickDot(DotData.dotName.bankUp_support_click_video);
    const { path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    const onFinish = (isFinished: boolean): void => {
      if (!isFinished) return;
      void Dot.pickDot(DotData.dotName.bankUp_support_finish_video);
      if (table.reward.rewardShowInfo.reward[0]) void this.claim(this.gift.rType);
    };
    AdExtensions.showVideo('normal', { shareData: { title: '破产补助', imageUrl }, listener: { onFinish } });
  }

  /** Closing the dialog claims the gift, unless it needs a video. */
  private leave(): void {
    if (!this.isVideoOnly) {
      void this.claim(1);
      return;
    }
    this.onClickClose();
    const helper = globle.gamePushHelper;
    if (!helper?.needNextShowPay) return;
    showNextOffer();
    helper.needNextShowPay = false;
  }

  private openNoble(): void {
    if (!SwitchControl.isReviewed) void ui.waitsOpen(NobleDialog);
  }

  private onClaimed(): void {
    const needQuickStart = this.extra?.needQuickStart;
    const callBack = needQuickStart ? { callBack: goOnPlaying } : {};
    ManorRewardDialog.showUI({
      propInfo: [{ id: BEANS, num: Number(table.bankruptinfo.coin) }],
      dialogData: { title: '破产补助', btnType: BtnType.COMMON, callBack },
    });
    const helper = globle.gamePushHelper;
    if (helper) helper.bankupIsGet = true;
    this.onClickClose();
  }
}

function showNextOffer(): void {
  globle.gamePushHelper?.showNextPayDialog();
  popQueueIns.tryOpenPopup();
}

/** Joins a table for which the player has enough beans now. */
function goOnPlaying(): void {
  const isAtTable = game.SCENE === Scene.Room;
  if (isAtTable && globle?.gamePushHelper?.checkIsLowForNowRoom()) showNextOffer();
  else playElsewhere(isAtTable ? table.needGameType : gameForBeans());
}

apc.defineVar('BankUpDialog', BankUpDialog);
