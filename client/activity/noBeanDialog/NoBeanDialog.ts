import { bind, bindAll, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { canPay, takeTotals } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { playElsewhere } from '#client/src/common/gamePush/playElsewhere.ts';
import { calcCoinUnit, setSafeBoxLabel } from '#client/src/common/mod/functions/amounts.ts';
import {
  getGameBaseScore,
  getGameMinCoin,
  getGameType,
  getRoomGameName,
  selectquickType,
} from '#client/src/common/mod/functions/rooms.ts';
import { isThisPfid, starBlink, stopStarsBlink } from '#client/src/common/mod/functions/screens.ts';
import { reportOffer } from '#client/src/common/watchVideo.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { patternOf } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { DailyGiftDialog } from '../dailyGift/DailyGiftDialog.ts';
import { SafeBoxDialog } from '../safeBoxDialog/SafeBoxDialog.ts';
import { countDownToEnd, goOnAfterOffer } from '../shared/goOnAfterOffer.ts';
import { AutoItem, Rescue, SCENE, watchForBeans } from './AutoItem.ts';
import { SuperOddsItem } from './SuperOddsItem.ts';

declare global {
  interface Doors {
    NoBeanDialog?: typeof NoBeanDialog;
  }
  interface HubEvents {
    /** The player got beans for a video. */
    NOBEAN_WATCHTV: [];
    NOBEAN_PAY: [];
  }
}

interface Options {
  /** A game type that the player has enough beans for. The dialog offers to play it instead. */
  needGametype?: number;
  inGame?: boolean;
  /** The price of something that the player wants to buy: the beans aren't needed for a game. */
  price?: number;
}
export type Offers = WebPayload<'VizWx.shortageTips'>;

/** Entry codes for a player with too little money. */
const REFUSED = [2, 9];
/** From this number on, no badge shows how many are left. */
const COUNTLESS = 10_000;
const WHEEL = 1;

/** All ways to get beans for players without enough: safe box, videos, offers, a cheaper room. */
export class NoBeanDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].noBeanDialog.prefab.noBeanDialog;

  declare extra: Options | null;

  @bind(Node) node_more!: Node;
  /** For hosts that need a separate button for videos. */
  @bind(Node) node_look!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_fastGo!: Node;
  @bind(AutoItem) autoItem_one!: AutoItem;
  @bind(AutoItem) autoItem_two!: AutoItem;
  @bindAll(SuperOddsItem) superOddsItems!: SuperOddsItem[];
  @bind(Label) bloodTips!: Label;
  @bind(Node) star_father!: Node;
  /** Pictures by kind of aid. */
  autoItemspf_arr: SpriteFrame[] = [];
  initDT: Offers | null = null;
  isWatch = false;
  isPay = false;
  isEnough = false;
  isInGame = false;
  needGametype = 0;
  quicktype = 0;
  private beansBefore = 0;
  private isLeaving = false;
  private wasShort = false;

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_fastGo, this.goPlaying, this);
    onTap(this.node_more, this.openGifts, this);
    onTap(this.node_look, this.watchVideo, this);
    this.node_look.active = isThisPfid([ChannelType.Xiaomi]);
    if (this.node_look.active) reportOffer(SCENE);
    this.retainer.on('NOBEAN_WATCHTV', () => this.after('isWatch'), this);
    this.retainer.on('NOBEAN_PAY', () => this.after('isPay'), this);
    this.retainer.on(ui.event.layerClosed, (layer) => layer instanceof SafeBoxDialog && this.onSavings(), this);
    for (const cell of this.superOddsItems) cell.node.active = false;
    this.readOptions();
    this.wasShort = !this.hasEnough;
  }

  /** Whether the player now has enough for what opened this dialog. Blood coins don't count. */
  private get hasEnough(): boolean {
    const gameType = getGameType();
    const isForBeans = gameOf(patternOf(gameType)).money === 'beans';
    const price = this.extra?.price ?? (isForBeans ? getGameMinCoin(gameType) : Infinity);
    return canPay(price, WarehouseID.Bean);
  }

  /** After a withdrawal that is enough, the player continues at once. */
  private onSavings(): void {
    if (this.wasShort && this.hasEnough) this.leave();
  }

  override onOpen(): void {
    starBlink(this.star_father, 0.5, { angle: -160 });
    application.ins.onHide(this.onHide);
    application.ins.onShow(this.onShow);
    countDownToEnd(this.bloodTips, this.retainer, () => {
      this.isEnough = false;
      this.leave();
    });
    void this.load();
  }

  private readOptions(): void {
    const options = this.extra;
    const { rewardShowInfo } = table.reward;
    if (!options) {
      const isRefused = REFUSED.includes(table.enterCode);
      this.isEnough = !isRefused && rewardShowInfo.code <= 0;
      this.btn_fastGo.active = false; // no room to suggest
      return;
    }
    const { needGametype = 0, inGame = false } = options;
    if (needGametype) {
      this.isEnough = true;
      this.needGametype = needGametype;
      table.reward.endShortage();
    }
    this.btn_fastGo.active = needGametype !== 0 && needGametype !== table.gametype;
    NodeTool.setLabelForChild(this.btn_fastGo, `去${getRoomGameName(needGametype)}玩`);
    this.quicktype = selectquickType(needGametype);
    this.isInGame = inGame;
    if (inGame) this.isEnough = false;
  }

  // ---- offers

  private async load(): Promise<void> {
    const gameType = getGameType();
    const { baseScore } = table.score;
    const score = baseScore > 0 ? baseScore : getGameBaseScore(gameType);
    const offers = await readWeb(this, () => httpSend.noMoneyInit(gameType, score));
    if (!offers || !this.node.active) return;
    this.initDT = offers;
    this.showRescues(offers);
    this.showOffers(offers);
  }

  /** During a hand only purchases are offered. */
  private showRescues({ saveBox, video }: Offers): void {
    const { autoItem_one, autoItem_two, isInGame } = this;
    this.fill(autoItem_two, Rescue.DailyOffer, '每日特惠');
    autoItem_one.node.active = !isInGame;
    if (isInGame) {
      autoItem_two.node.x = 0;
      return;
    }
    const { code, count } = table.reward.rewardShowInfo;
    // For a purchase, the code of the last refused game doesn't count: it may be outdated.
    const isSaving = this.extra?.price === undefined ? code !== 0 && code !== 1 : Number(saveBox) > 0;
    const videos = video.count ?? (count || COUNTLESS);
    if (isSaving || SwitchControl.isNewApp) this.fill(autoItem_one, Rescue.SafeBox, setSafeBoxLabel(saveBox));
    else this.fill(autoItem_one, Rescue.Video, `游戏豆x${calcCoinUnit(video.videoCoin)}`, videos);
  }

  private fill(cell: AutoItem, type: Rescue, writetxt: string, count = 0): void {
    cell.init({ type, writetxt, count, iconspf: this.autoItemspf_arr[type - 1] ?? null });
  }

  /** The last offer is always in the last place. */
  private showOffers({ giftList }: Offers): void {
    const last = this.superOddsItems.length - 1;
    giftList.forEach((offer, index) => {
      const isLast = index === giftList.length - 1;
      const cell = this.superOddsItems[giftList.length <= 2 && isLast ? last : index];
      if (!cell) return;
      cell.node.active = true;
      cell.init({ ...offer, needShowDisCount: isLast });
    });
  }

  private async watchVideo(): Promise<void> {
    if (await watchForBeans()) events.emit('NOBEAN_WATCHTV');
  }

  // ---- closing

  private after(what: 'isWatch' | 'isPay'): void {
    this[what] = true;
    this.leave();
  }

  private leave(): void {
    if (this.isLeaving) return;
    BiReportMgr.reportEvent(BiReportName.reportName.close_roomFreeCoin);
    const isPaid = this.isPay;
    this.isPay = false;
    if (isPaid && game.SCENE !== Scene.Room) {
      void this.load();
      return;
    }
    this.isLeaving = true;
    // If the beans were for a purchase, the player can make it now.
    if (this.extra?.price === undefined) {
      if (isPaid) void askForNextHand();
      else if (!this.isWatch && !this.isEnough) goOnAfterOffer(this.isRescued);
    }
    this.onClickClose();
  }

  /**
   * The player was refused a game and now has enough for it. Doesn't count while a result is open: the player continues from
   * there.
   */
  private get isRescued(): boolean {
    const { isEndGame, isClickCloseResult } = table;
    return this.wasShort && this.hasEnough && (!isEndGame || isClickCloseResult);
  }

  private goPlaying(): void {
    playElsewhere(this.needGametype);
    this.leave();
  }

  private openGifts(): void {
    void ui.waitsOpen(DailyGiftDialog, WHEEL);
  }

  // ---- beans that were bought outside of the program

  private readonly onHide = (): void => {
    this.beansBefore = user.updateNewRich.coin;
  };

  private readonly onShow = (): void => void this.countBeans();

  private async countBeans(): Promise<void> {
    const info = await ask(this, httpSend.getHallInfo(), {}, { silence: '' });
    if (!info) return;
    takeTotals({ coin: Number(info.user.chip) });
    if (user.updateNewRich.coin > this.beansBefore) this.after('isPay');
  }

  override onClose(): void {
    application.ins.offHide(this.onHide);
    application.ins.offShow(this.onShow);
    stopStarsBlink(this.star_father);
  }
}

apc.defineVar('NoBeanDialog', NoBeanDialog);
