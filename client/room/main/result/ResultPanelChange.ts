import { bind, bindAll, Label, Node, tween } from '#engine';
import { HallPage, lobby } from '#client/core/data/lobby.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { hasVideos } from '#client/src/common/mod/functions/screens.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData, { type DotName } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { logger } from '#engine/log.ts';
import { GamePattern } from '#protocol/cards.ts';
import { ItemID, WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { isResultOffer } from '#protocol/numbers.ts';
import { BounsAddDialog } from '../../activity/bouns/BounsAddDialog.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { rData } from '../tableinfo/RData.ts';
import type { SeatResInfo } from '../tableinfo/ResInfo.ts';
import { goNext } from './nextGame.ts';
import {
  CARD_COUNTER,
  claimMore,
  DrawStep,
  FIRST_LOOK,
  isUsedUp,
  LUCKY_DRAW_LABEL,
  markLuckyDraw,
  mayShareForMore,
  NO_LOSS,
  offerInvalidProp,
  offerPurchase,
  presentLuckyDraw,
  presentOffer,
  UNCOUNTED,
  watchForReward,
} from './rewardVideo.ts';
import { Title } from './SettleFrame.ts';
import { SettlePanel } from './SettlePanel.ts';
import { ResultTitleScore } from './title/ResultTitleScore.ts';
import { RoomResultBottomArea } from './ui/RoomResultBottomArea.ts';

const log = logger('table');

const VIDEO_SCENE = '结算界面免费抽奖';
const LAYOUT_CONFIG = {
  lineSpace: 79,
  /** For four seats. */
  tightLineSpace: 55,
  titleSize: 1.5,
  bottomY: -280,
  /** Used while the host shows a banner below the buttons. */
  raisedBottomY: -171,
  /** Position of the lines and the title without a title score beside them. */
  aloneX: 0,
} as const;
/** Durations in seconds. */
const TIME_CONFIG = { strip: 0.3, titleScore: 0.2, recall: 0.3, guard: 1 } as const;
const PROP_PICTURE = 35;
/** Items whose picture an offer shows in place of beans. */
const OFFERED: Readonly<Record<number, number>> = {
  [CARD_COUNTER]: WarehouseID.Marker,
  [FIRST_LOOK]: ItemID.FirstLook,
};
const OFFER_PICTURE = 52;
const ABOVE_CARD = { y: -25, scale: 0.62 } as const;

const record = (name: DotName): void => void Dot.pickDot(DotData.dotName[name]);

/** Result panel after all hands except ranked ones and those of the stamina challenge. */
export class ResultPanelChange extends SettlePanel {
  @bind(Node) btn_getprop!: Node;
  @bind(Node) btn_fadeNode!: Node;
  @bind(Node) btn_getDoubling!: Node;
  @bind(Node) winMask!: Node;
  @bind(Node) loseMask!: Node;
  @bind(Label) lbl_offer!: Label;
  @bind(Node) sp_offer!: Node;
  @bind(ResultTitleScore) node_titleScore!: ResultTitleScore;
  @bind(Node) node_winScroll!: Node;
  @bind(Node) node_prop!: Node;
  @bind(RoomResultBottomArea) comp_bottomArea!: RoomResultBottomArea;
  @bindAll(Node, ['info_node/line0', 'info_node/line1', 'info_node/line2', 'info_node/line3'])
  override play_info!: Node[];

  protected override readonly titleSize = LAYOUT_CONFIG.titleSize;
  private dateDot: number | null = null;

  override onLoad(): void {
    super.onLoad();
    this.comp_bottomArea.node.active = false;
    this.hearEvents();
    if (rData.gamePattern !== GamePattern.CLASSIC) this.standAlone();
    this.spread([this.winMask, this.loseMask]);
    onTap(this.btn_getprop, this.claim, this);
    onTap(this.btn_getDoubling, this.openWheel, this);
    this.bindFade(this.btn_fadeNode);
    const { isNewApp, hideAllAdvert } = SwitchControl;
    if (isNewApp || hideAllAdvert) this.offer.active = false;
    else BiReportMgr.reportVideo(VIDEO_SCENE, 1);
  }

  /** Text and button of the reward. */
  private get offer(): Node {
    return this.btn_getprop.parent!;
  }

  private standAlone(): void {
    const { nd_info, title_bg, title_text, nd_glory } = this;
    for (const node of [nd_info, title_bg, title_text, nd_glory]) node.x = LAYOUT_CONFIG.aloneX;
  }

  private hearEvents(): void {
    const { retainer } = this;
    retainer.on('S2C_GET_PROP', this.onGetProp, this);
    retainer.on('S2C_ADD_REWARD', this.onBonus, this);
    retainer.on('LOSS_RETURNED', this.renewOffer, this);
    retainer.on('S2C_DO_WIN_LOTTERY', () => void (this.btn_getDoubling.active = false), this);
    retainer.on('CLICK_GO_POWER', this.goPower, this);
  }

  override start(): void {
    super.start();
    this.show();
    this.banner.show();
    this.comp_bottomArea.init();
  }

  override fitBanner(shown: boolean): void {
    super.fitBanner(shown);
    this.comp_bottomArea.node.y = shown ? LAYOUT_CONFIG.raisedBottomY : LAYOUT_CONFIG.bottomY;
  }

  private show(): void {
    this.bubble.active = false;
    this.offer.opacity = 0;
    this.fillSeats();
    const { isWin, isKeepWin } = rData.resultInfo;
    const isWinLook = isWin || isKeepWin;
    this.enter(isWinLook ? this.winMask : this.loseMask, isWinLook);
    if (isKeepWin) super.keepWinUseLater();
    else if (!isWin) this.offerStreak();
    this.comp_resultPlayGiftCrl.show();
    this.offerReward();
    void this.fillSkillProp();
    offerInvalidProp();
  }

  /** The card that saves the streak takes the place below the dolls. */
  protected override offerStreak(): void {
    super.offerStreak();
    if (!this.comp_resultConWinCrl.node.active) return;
    for (const mark of [this.winMask, this.loseMask]) Object.assign(mark.getChildByName('nd_doll')!, ABOVE_CARD);
  }

  // ---- lines

  private fillSeats(): void {
    const { seats, isWin } = rData.resultInfo;
    const space = seats.length > 3 ? LAYOUT_CONFIG.tightLineSpace : LAYOUT_CONFIG.lineSpace;
    this.play_info.forEach((row, i) => (row.y = this.play_info[0]!.y - i * space));
    seats.forEach((info, seat) => this.fillRow(this.play_info[seat]!, info, seat));
    this.applyLook(isWin);
    this.setTitle(isWin ? Title.win : Title.lose);
  }

  protected override coinNote({ type }: ReadOnly<SeatResInfo>, seat: number): string {
    if (seat > 0) return '';
    return type === 1 ? '(翻倍)' : type === 2 ? '(免输生效)' : '';
  }

  override keepWinUseLater(): void {
    super.keepWinUseLater();
    const { node } = this.node_titleScore;
    if (!node.active && rData.gamePattern === GamePattern.CLASSIC) {
      node.opacity = 0;
      node.active = true;
    }
    this.node_titleScore.setWinOrLoseUi({ isWin: true, needChangeBackScore: false });
    this.winMask.active = true;
    this.winMask.opacity = 255;
    this.loseMask.active = false;
  }

  // ---- entrance

  protected override onTitleStands(): void {
    for (const part of [this.node_winScroll, this.offer]) tween(part).to(TIME_CONFIG.strip, { opacity: 255 }).start();
    this.node_prop.active = this.hasSkillProp;
    const hidden = rData.gamePattern === GamePattern.FOUR ? 1 : 2;
    this.showLines(
      this.info_node.children.length - hidden,
      () => {},
      () => this.theLastShow(),
    );
  }

  private theLastShow(): void {
    this.comp_bottomArea.node.active = true;
    this.showInTurn([this.landlord, this.lookdesktop, this.top_area]);
    if (rData.takeSeasonEnd()) toast.show('正在进行头衔赛季结算，请重新进入游戏领取奖励');
    void roomClassics.commonHelper.popPush.resultShowPop(this);
    this.btn_getDoubling.active = hasVideos() && rData.reward.isShowWinLottery && !SwitchControl.isReviewed;
    if (rData.gamePattern !== GamePattern.CLASSIC) return;
    this.scheduleOnce(() => this.node_titleScore.play(), TIME_CONFIG.titleScore);
  }

  /** Shows one part per frame, since all of them would take longer than a frame. */
  private showInTurn([part, ...others]: readonly Node[]): void {
    if (!part) return;
    this.scheduleOnce(() => {
      part.active = true;
      this.showInTurn(others);
    });
  }

  // ---- the reward after a video

  private offerReward(): void {
    const draw = presentLuckyDraw();
    if (draw === null) this.offerProp();
    else this.offerLuckyDraw(draw);
    DotFunction.dotRoomAllTvExpo();
  }

  private offerLuckyDraw(words: string): void {
    this.label_reward.string = LUCKY_DRAW_LABEL;
    this.setOffer(words);
    this._rewardBubbleShow(3, 4);
  }

  private offerProp(): void {
    const { resultInfo, lookCardCount, resultScoreInfo } = rData;
    const { propType } = resultInfo;
    const { offer, words } = presentOffer();
    this.label_reward.string = offer.rwStr;
    const item = OFFERED[propType];
    if (item) void showPicture(this.sp_offer, ModLoadAsset.getImgSpriteById(item, this.retainer), OFFER_PICTURE);
    if (resultScoreInfo.isTrigOffset) record('backTitleScoreNewInRes_exposure');
    this.setOffer(words + (resultScoreInfo.isTrigOffset ? '+头衔积分' : ''));
    if (propType === FIRST_LOOK && lookCardCount > 0 && lookCardCount < UNCOUNTED) this._rewardBubbleShow(0, 5);
    if (offer.exposDot) record(offer.exposDot as DotName);
    this.dateDot = offer.dateDot;
    if (offer.txtWidth) this.label_reward_descibe.node.width = offer.txtWidth;
  }

  /** The text shows beside the button, and also in the button's bubble. */
  private setOffer(text: string): void {
    this.label_reward_descibe.string = text;
    this.lbl_offer.string = text.replace('\n', '');
  }

  private claim(): void {
    if (this.pointclick) return;
    this.guard(TIME_CONFIG.guard);
    if (isUsedUp()) {
      void offerPurchase(this);
      return;
    }
    if (rData.resultScoreInfo.isTrigOffset) record('backTitleScoreNewInRes_click');
    watchForReward({ scene: VIDEO_SCENE, task: this.dateDot, onEarned: () => void this.getPropReward() });
  }

  private async getPropReward(): Promise<void> {
    const kind = rData.resultInfo.propType;
    if (!mayShareForMore()) {
      await this.grant(kind);
      return;
    }
    const orgFun = (): Promise<boolean> => this.grant(kind);
    void ui.waitsOpen(BounsAddDialog, { orgFun, doubleFun: () => this.grantMore() });
  }

  /**
   * Requests the title score first, so that it has arrived when the beans fly. Nothing waits for its reply: the player may
   * go on, and the offers end with the next deal. Returns false when nothing was granted.
   */
  private async grant(kind: number): Promise<boolean> {
    if (rData.resultScoreInfo.isTrigOffset && kind === NO_LOSS) {
      record('backTitleScoreNewInRes_finishTv');
      void this.node_titleScore.getBackScore();
    }
    return (await socketSend.getProp(kind, rData.gametype)) !== null;
  }

  private async grantMore(): Promise<boolean> {
    if (rData.resultScoreInfo.isTrigOffset) {
      record('backTitleScoreNewInRes_finishTv');
      void this.node_titleScore.getBackScore();
    }
    return claimMore();
  }

  /** A dialog has granted what the button offered. */
  private onBonus({ type }: Message<'common', 'S2C_ADD_REWARD'>): void {
    if (isResultOffer(type)) this.renewOffer();
  }

  private renewOffer(): void {
    this.cancelRewardBubble();
    this.offerReward();
    this.scheduleOnce(() => {
      if (rData.resultScoreInfo.needRecall) this.node_titleScore.showBackScore();
    }, TIME_CONFIG.recall);
  }

  private onGetProp({ type }: Message<'common', 'S2C_GET_PROP'>): void {
    if (type === FIRST_LOOK && socketSend.awaitsProp) {
      goNext();
      return;
    }
    markLuckyDraw(DrawStep.Got);
    this.cancelRewardBubble();
    this.offerReward();
    toast.show('领取成功');
  }

  // ---- props won and run out

  private get hasSkillProp(): boolean {
    return rData.gamePattern === GamePattern.CLASSIC && rData.propReward.id !== 0;
  }

  private async fillSkillProp(): Promise<void> {
    this.node_prop.active = false;
    if (!this.hasSkillProp) return;
    const { id, cnt } = rData.propReward;
    NodeTool.setLabel(this.node_prop.getChildByName('lab_num'), `x${calcValueZh(cnt)}`);
    const icon = this.node_prop.getChildByName('node_icon');
    if (!icon) {
      log.error('道具图标节点未找到');
      return;
    }
    const picture = await ModLoadAsset.getImgSpriteById(id, this.retainer);
    if (!picture || !this.isValid) return;
    NodeTool.setSpriteFrame(icon, picture);
    icon.scale = PROP_PICTURE / picture.width;
  }

  private openWheel(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.resultWinDouble_click);
    void ui.waitsOpen(apc.GameResultWinBeanTurnplateDialog);
  }

  // ---- the stamina challenge

  /** The server's reply closes the room and opens the lobby. */
  private goPower(): void {
    this.guard(TIME_CONFIG.guard);
    this.banner.hide();
    gameAudio.stopWinLoseAudio();
    void socketSend.quitRoom(rData.gametype);
    lobby.secondhallType = HallPage.Stamina;
  }
}
