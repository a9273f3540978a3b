import { bind, Label, type Node, Node as NodeType, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { socketUtilsOld } from '#client/src/net/websocket/SocketUtils.ts';
import type { Message } from '#protocol/messages.ts';
import { prizeText } from '../../main/luckybox/prizeText.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    LuckyBoxDialog: typeof LuckyBoxDialog;
  }
}

enum Way {
  Share = 1,
  Video,
}

const SCENE = '幸运宝箱';
const TASK = 5;
/** How often a claim checks whether the connection is back. */
const RECONNECT_CHECK_MS = 1000;
const VIDEO_FAILED = 3;
const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 51, 5: 52, 6: 53 };

const record = (name: DotName): void => void Dot.pickDot(DotData.dotName[name]);

/** Shows the prize of a lucky box. The player gets it for a share during a hand, for a video after it. */
export class LuckyBoxDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].luckyBoxDialog.prefab.luckyBoxDialog;

  declare extra: { cb?: () => void } | null;

  @bind(NodeType) btn_close!: Node;
  @bind(NodeType) btn_get!: Node;
  @bind(Label) reward_label!: Label;
  @bind(NodeType) rewardIcon!: Node;
  @bind(NodeType) hand!: Node;
  @bind(Label) tips_label!: Label;
  /** Icons by kind of prize. */
  rewardIconSprite: SpriteFrame[] = [];
  /** Icons for a video and for a share. */
  btn_icon: SpriteFrame[] = [];
  cb: (() => void) | null = null;
  getType = Way.Video;
  _rewardGameType = 0;
  /** True while the claim is running, since another video would earn nothing. */
  private isEarned = false;

  override onInit(): void {
    this.retainer.on('S2C_GET_LUCKY_REWARD', this.onPrize, this);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_get, this.onGet, this);
  }

  override onOpen(): void {
    record('luckyBox_show');
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.dialog_show, tipStr: [SCENE] });
    this.cb = this.extra?.cb ?? null;
    this.touchMask = this.cb === null;
    this.hand.active = false;
    this.showPrize();
    this.chooseWay();
  }

  private showPrize(): void {
    const [prize] = rData.Luckybox.showReward;
    if (!prize) return;
    this.reward_label.string = prizeText(prize);
    NodeTool.setSpriteFrame(this.rewardIcon, this.rewardIconSprite[prize.type - 1] ?? null);
  }

  private chooseWay(): void {
    const isOver = rData.isBetweenHands;
    const isVideo = isOver || isThisPfid([ChannelType.OppoAd, ChannelType.OppoShop]);
    this.getType = isVideo ? Way.Video : Way.Share;
    NodeTool.setSpriteFrame(this.btn_get.getChildByName('icon'), this.btn_icon[isVideo ? 0 : 1] ?? null);
    this.tips_label.string = isVideo ? '观看视频可领取奖励' : '分享可领取奖励';
    record(isVideo ? 'luckyBox_eject_tv_exposure' : 'luckyBox_inGame_share_exposure');
    if (isVideo) DotFunction.dotRoomAllTvExpo();
    this.report(1);
  }

  /** Reports a step: 1 offered, 2 tapped, 3 requested, 4 completed. */
  private report(step: number): void {
    const mode = step === 2 ? ReportMode.next : undefined;
    if (this.getType === Way.Share) BiReportMgr.reportShare(SCENE, step, '', mode);
    else BiReportMgr.reportVideo(SCENE, step, '', mode);
  }

  private onGet(): void {
    if (this.isEarned) return;
    this.hand.active = false;
    this._rewardGameType = rData.gametype;
    this.report(2);
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
    const shareDot = [DotData.dotName.luckyBox_eject_click_share];
    const onFinish = (isDone: boolean, way: number): void => void this.onEarned(isDone, way);
    if (this.getType === Way.Share) ShareExtensions.share({ title, imageUrl, shareDot }, onFinish);
    else {
      AdExtensions.showVideo('normal', {
        shareData: { title, imageUrl, shareDot },
        showDot: DotData.dotName.luckyBox_eject_click_tv,
        listener: { onFinish },
      });
    }
    this.report(3);
  }

  /** Waits for the connection before it claims, even after the dialog has closed. */
  private async onEarned(isDone: boolean, way: number): Promise<void> {
    if (!isDone) {
      if (way === VIDEO_FAILED) record('video_fail_luckyboxDialog');
      return;
    }
    this.report(4);
    const finished = way === Way.Video ? 'luckyBox_eject_finish_tv' : 'luckyBox_eject_finish_share';
    record(this.getType === Way.Share ? 'luckyBox_inGame_finish_share' : finished);
    this.isEarned = true;
    void dotDateTaskDo(way, TASK);
    const isOnline = (): boolean => socketUtilsOld.getSocketIsOnline();
    if (!isOnline()) toast.show('数据正在加载中');
    while (!isOnline()) await utils.sleep(RECONNECT_CHECK_MS);
    await socketSend.getLuckyBoxReward(this._rewardGameType);
    this.isEarned = false;
  }

  private onPrize({ code, reward }: Message<'common', 'S2C_GET_LUCKY_REWARD'>): void {
    record(this.getType === Way.Video ? 'luckyBox_click_tv' : 'luckyBox_click_share');
    if (code !== 0) {
      toast.show('领奖发生错误');
      return;
    }
    const propInfo = reward.flatMap(({ type, rValue }) => (ITEMS[type] ? [{ id: ITEMS[type], num: rValue }] : []));
    ManorRewardDialog.showUI({
      propInfo,
      dialogData: { title: SCENE, btnType: BtnType.COMMON },
    });
    const { cb } = this;
    super.onClickClose();
    cb?.();
  }

  override onClickClose(): void {
    const { cb } = this;
    super.onClickClose();
    if (!cb) return;
    cb();
    rData.offerDraw();
  }
}

apc.defineVar('LuckyBoxDialog', LuckyBoxDialog);
