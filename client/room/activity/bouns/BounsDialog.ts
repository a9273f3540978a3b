import { bind, bindAll, Label, type Node, Node as NodeType, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HandOffer, HandReward } from '#protocol/numbers.ts';
import { knowsGroups } from '../../main/result/rewardVideo.ts';
import { rData } from '../../main/tableinfo/RData.ts';
import { Bonus, BONUS_KINDS } from './bonusKinds.ts';
import { BounsAddDialog } from './BounsAddDialog.ts';

declare global {
  interface ApcMembers {
    BounsDialog: typeof BounsDialog;
  }
}

enum Way {
  Video = 1,
  Share,
}
/** How a share or a video ended. */
const SHARED = 1;
const VIDEO_FAILED = 3;

const SCENE = '免输';
const { reportName } = BiReportName;
const record = (name: DotName): void => void Dot.pickDot(DotData.dotName[name], '', { gameType: rData.gametype });

/** Offers beans of the last hand for a video or a share. */
export class BounsDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].bounsDialog.prefab.bounsDialog;

  declare extra: (() => void) | null;

  @bind(NodeType) btn_close!: Node;
  @bind(NodeType) btn_giveup!: Node;
  @bind(NodeType) btn_get!: Node;
  @bindAll(NodeType) rewardItem!: Node[];
  @bind(Label) write_label!: Label;
  @bind(Label) lbl_title!: Label;
  /** Icons for a video and for a share. */
  icon_sprite: SpriteFrame[] = [];
  /** Icons for beans, stars and title score. */
  icon_reward: SpriteFrame[] = [];

  private kind = Bonus.NoLoss;
  private way = Way.Video;
  cb: (() => void) | null = null;
  isSuccessGet = false;

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_giveup]) onTap(button, this.onClickClose, this);
    this.retainer.on('LOSS_RETURNED', this.end, this);
    onTap(this.btn_get, this.earn, this);
    const { type, getType } = rData.bounsReward.reward;
    this.kind = type in BONUS_KINDS ? type : Bonus.NoLoss;
    this.way = getType === Way.Share ? Way.Share : Way.Video;
    user.rewardGetType = getType;
    this.cb = this.extra;
    this.touchMask = !this.cb;
    this.fill();
  }

  /** A bought pack has returned the lost beans: the result's button offers them no longer. */
  private end(): void {
    this.isSuccessGet = true;
    this.onClickClose();
  }

  private get returnsScore(): boolean {
    return rData.resultScoreInfo.isTrigOffset && rData.reward.rewardStarCount === 0;
  }

  private fill(): void {
    const stars = rData.reward.rewardStarCount;
    const kind = BONUS_KINDS[this.kind];
    this.lbl_title.string = stars > 0 ? '返还星星' : this.returnsScore ? BONUS_KINDS[Bonus.NoLoss].title : kind.title;
    const wayWord = this.way === Way.Share ? '分享' : '看视频';
    const more = stars > 0 ? '与星星' : this.returnsScore ? '与等级分' : '';
    this.write_label.string = kind.text.replace('{ZWF}', wayWord) + more;
    const { minReward, maxReward } = rData.bounsReward.reward;
    const [least, most] = [minReward, maxReward].map((amount) => calcCoinUnit(amount));
    const amount = least === most ? most! : `${least} ~ ${most}`;
    this.fillReward(0, 0, minReward && maxReward ? amount : '');
    const isAlone = more === '';
    this.rewardItem[1]!.active = !isAlone;
    if (isAlone) this.rewardItem[0]!.x = 0;
    if (stars > 0) this.fillReward(1, 1, `x${stars}`);
    else if (this.returnsScore) this.fillReward(1, 2, `x${rData.resultScoreInfo.changeScore}`);
    NodeTool.setSpriteFrame(this.btn_get.getChildByName('icon'), this.icon_sprite[this.way - 1] ?? null);
  }

  private fillReward(at: number, picture: number, text: string): void {
    const item = this.rewardItem[at]!;
    NodeTool.setSpriteFrame(item.getChildByName('icon_reward'), this.icon_reward[picture] ?? null);
    NodeTool.setLabel(item.getChildByName('reward_label02'), text);
  }

  override onOpen(): void {
    const { shown, tips } = BONUS_KINDS[this.kind];
    shown.forEach(record);
    if (this.returnsScore) record('backTitleScoreNew_exposure');
    const [first, second] = tips;
    BiReportMgr.replaceTipsReport({ rData: reportName.dialog_show, tipStr: [first], reportMode: ReportMode.next });
    BiReportMgr.replaceTipsReport({ rData: reportName.dialog_show, tipStr: [second] });
    DotFunction.dotRoomAllTvExpo();
    this.report(1);
  }

  /** Reports a step: 1 offered, 2 tapped, 3 requested, 4 completed. */
  private report(step: number, isShare = this.way === Way.Share): void {
    const mode = step === 2 ? ReportMode.next : undefined;
    if (isShare) BiReportMgr.reportShare(SCENE, step, '', mode);
    else BiReportMgr.reportVideo(SCENE, step, '', mode);
  }

  private earn(): void {
    const { text: title, path: imageUrl } = shareCfg.getTargetCfg({
      key: 'noLoss',
      gamePattern: rData.gamePattern,
    });
    const shareData = { title, imageUrl };
    const onFinish = (isDone: boolean, way: number): void => void this.onEarned(isDone, way);
    this.report(2);
    if (this.way === Way.Share) ShareExtensions.share(shareData, onFinish);
    else AdExtensions.showVideo('normal', { listener: { onFinish }, shareData });
    this.report(3);
    record(BONUS_KINDS[this.kind].tapped[this.way - 1]!);
    if (this.returnsScore) record('backTitleScoreNew_click');
  }

  private async onEarned(isDone: boolean, way: number): Promise<void> {
    if (!isDone) {
      if (way === VIDEO_FAILED) record('video_fail_bounsDialog');
      return;
    }
    this.report(4, way === SHARED);
    void dotDateTaskDo(way, BONUS_KINDS[this.kind].task);
    if (!this.isValid) return;
    const claim = (): Promise<boolean> => this.claim(this.way);
    if (rData.bounsReward.reward.mReward === 0 || !knowsGroups()) await claim();
    else {
      const doubleFun = (): Promise<boolean> => this.claim(Way.Share, true);
      void ui.waitsOpen(BounsAddDialog, { orgFun: claim, doubleFun });
    }
  }

  private get claimed(): number {
    if (this.returnsScore) return HandReward.LostBeansAndTitle;
    return this.kind === Bonus.NoLoss ? HandReward.LostBeans : this.kind;
  }

  /** Returns false when nothing was granted. */
  private async claim(way: Way, isMultiplied = false): Promise<boolean> {
    this.isSuccessGet = true;
    if (this.returnsScore) record('backTitleScoreNew_finishTv');
    const claim = () => socketSend.getAddReward(rData.gametype, this.claimed, way);
    const reward = await ask(this, claim, {}, { late: true });
    rData.offerDraw();
    if (!reward) return false;
    if (reward.type === HandReward.LostBeansAndTitle) rData.resultScoreInfo.takeBack();
    if (apc.BankUpDialog) popQueueIns.clearTagUi(apc.BankUpDialog);
    if (this.isValid && (isMultiplied || this.kind === Bonus.NoLoss)) this.onClickClose();
    ui.closeAs(BounsAddDialog);
    flyCoin2.showFly(CoinType.Coin);
    return true;
  }

  override onClickClose(): void {
    const { cb } = this;
    super.onClickClose();
    cb?.();
  }

  /** A bonus that was not taken stays available on the result panel. */
  override onClose(): void {
    if (!this.isSuccessGet) rData.leaveOffer(this.kind === Bonus.WinDouble ? HandOffer.WinDouble : this.kind);
  }
}

apc.defineVar('BounsDialog', BounsDialog);
