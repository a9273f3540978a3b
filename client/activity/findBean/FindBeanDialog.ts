import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import type { PayOptions } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HandOffer, HandReward } from '#protocol/numbers.ts';
import { buyBeans } from '../shared/buyBeans.ts';
import { FindBeanDialogItem } from './FindBeanDialogItem.ts';

declare global {
  interface Doors {
    FindBeanDialog?: typeof FindBeanDialog;
  }
}

interface FindBeanOptions {
  cb?(): void;
  payInfo: Pick<PayOptions, 'id' | 'use' | 'applecfg'> & { reward: { num: number }[] };
}

enum Choice {
  None,
  Video,
  Purchase,
}
/** Name of the ad placement. */
const SCENE = '找回游戏豆';
const VIDEO = 2;
/** Price in yuan times this is the price in diamonds. */
const DIAMONDS = 10;

/** Offers the beans of a lost hand back, for a video or a payment. */
export class FindBeanDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].findBean.prefab.findBeanDialog;

  declare extra: FindBeanOptions;

  override touchMask = false;
  @bind(Node) btn_close!: Node;
  @bindAll(FindBeanDialogItem) nd_itemLayout!: FindBeanDialogItem[];
  @bind(Label) ltxt_dayCount!: Label;
  @bind(Node) lbl_lost!: Node;
  private choice = Choice.None;
  private isWonBack = false;
  private beansBefore = 0;

  private get options(): FindBeanOptions {
    return this.extra;
  }

  /** Whether none are left today. Negative numbers mean no limit. */
  private get isOver(): boolean {
    return table.bounsReward.noLoseCount === 0;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.retainer.on('LOSS_RETURNED', this.winBack, this);
    this.dot('findBean_show');
    const [video, purchase] = this.nd_itemLayout as [FindBeanDialogItem, FindBeanDialogItem];
    this.fillVideo(video);
    this.fillPurchase(purchase);
    application.ins.onHide(this.onHide);
    application.ins.onShow(this.onShow);
  }

  private dot(name: DotName): void {
    void Dot.pickDot(DotData.dotName[name], '', { gameType: table.gametype });
  }

  private fillVideo(cell: FindBeanDialogItem): void {
    const { isShowNoLose, noLoseCount, reward } = table.bounsReward;
    this.ltxt_dayCount.string = `今日剩余次数:${noLoseCount}次`;
    this.ltxt_dayCount.node.active = false;
    cell.node.active = isShowNoLose && !this.isOver;
    cell.setPropIcon(0);
    cell.setBeanCount(calcValueZh(reward.minReward, 0));
    cell.onBtnEvent(() => this.watchVideo());
    if (cell.node.active) reportOffer(SCENE);
  }

  private fillPurchase(cell: FindBeanDialogItem): void {
    const { use, reward } = this.options.payInfo;
    cell.crlBubble(table.bounsReward.isShowNoLose);
    cell.setPropIcon(1);
    cell.setBeanCount(this.bought(reward));
    cell.setBtntxt(isThisPfid([ChannelType.Xiaomi]) ? String(use * DIAMONDS) : `${use} 元`);
    cell.playLightAni();
    cell.onBtnEvent(() => this.buy());
  }

  private bought(reward: { num: number }[]): string {
    return calcValueZh(reward[0]?.num ?? 0, 0);
  }

  // ---- a video

  private async watchVideo(): Promise<void> {
    if (this.isOver) return;
    playClickAudio();
    this.dot('findBean_click_video');
    this.choice = Choice.Video;
    const way = await watchFor(SCENE, DotDateTask.dailysign);
    if (way !== null) {
      this.dot('findBean_finish_video');
      await this.claim(way);
    }
  }

  private async claim(way: number): Promise<void> {
    const claim = () => socketSend.getAddReward(table.gametype, HandReward.LostBeans, way === VIDEO ? 1 : 0);
    const reply = await ask(this, claim, {}, { late: true });
    table.offerDraw();
    if (!reply) return;
    forceUpdateMoney();
    if (reply.type === HandReward.LostBeansAndTitle) apc.rData!.resultScoreInfo.takeBack();
    this.winBack();
  }

  private winBack(): void {
    table.offerDraw();
    if (!this.isValid) return;
    this.isWonBack = true;
    this.onClickClose();
  }

  // ---- a purchase

  private buy(): void {
    const { use: price, applecfg = '', ...pack } = this.options.payInfo;
    this.choice = Choice.Purchase;
    buyBeans({ ...pack, price, applecfg }, SCENE, () => {
      apc.rData!.resultScoreInfo.takeBack();
      this.winBack();
    });
  }

  private readonly onHide = (): void => {
    this.beansBefore = user.updateNewRich.coin;
  };

  /** On some hosts the player pays outside of the program, so the result is checked on the return. */
  private readonly onShow = (): void => {
    const isPaid = this.choice === Choice.Purchase && user.updateNewRich.coin > this.beansBefore;
    const isOutside = isThisPfid([ChannelType.WechatGame, ChannelType.QQGame]) && device.ins.isIOS();
    if (isPaid && isOutside) this.winBack();
  };

  override onClose(): void {
    application.ins.offHide(this.onHide);
    application.ins.offShow(this.onShow);
    this.chooseBonus();
    this.options.cb?.();
  }

  private chooseBonus(): void {
    const hasNoBox = table.Luckybox.endGameReward[0]?.type === 0;
    if (!this.isWonBack && !this.isOver && table.bounsReward.isShowNoLose) table.leaveOffer(HandOffer.LostBeans);
    if (this.isOver) table.offerDraw();
    if (hasNoBox && (this.isOver || this.isWonBack)) table.leaveOffer(HandOffer.BottomCards);
  }
}

apc.defineVar('FindBeanDialog', FindBeanDialog);
