// Which offer a player gets when his beans no longer fit the room.

import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey, UILayer } from '#client/framework/ui/UILayer.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { patternOf } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { Scene } from '#protocol/numbers.ts';
import { HallSystem } from '../../system/HallSystem.ts';
import { askForNextHand } from '../../system/nextHand.ts';
import {
  getGameMinCoin,
  getNowPatternRightType,
  getPatternAllInfo,
  getPatternMinCoin,
} from '../mod/functions/rooms.ts';
import { gameForBeans, playElsewhere } from './playElsewhere.ts';

declare global {
  interface HubEvents {
    /** The quick start is to look for a room with this game type. */
    NO_BEAN_FAST: [gameType: number];
  }
}

const FIRST_CHARGE = 18;
const SHOP = 30;
const FIRST = 100;
const AFTER_OFFERS = 10;

enum Paid {
  Nothing,
  Offered,
  Bought,
}

export class GamePayPushHelper {
  /** The offers of the server's last push, in its order. */
  pushArr: { id: number }[] = [];
  /** By game type: where the next search starts. */
  showIndexMap = new Map<number, number>();
  nowIsPay: number = Paid.Nothing;
  /** The offer that is open. */
  _cache: LayerKey | null | undefined = null;
  /** When it closes: the help for bankrupt players, all other ways to beans, or on to a room. */
  needCheck = false;
  needRescue = false;
  needAutoGo = false;
  // For the dialog of that help
  bankupIsGet = false;
  needNextShowPay = false;

  onEvent(): void {
    ui.event.layerClosed.on(this.onLayerClosed, this);
    events.on('GOODS_BOUGHT', () => (this.nowIsPay = Paid.Bought), this);
  }

  private get gameType(): number {
    const { gametype } = table;
    return gametype === -1 ? getNowPatternRightType().gType : gametype;
  }

  isInRoom(): boolean {
    return game.SCENE === Scene.Room;
  }
  checkIsLowForNowRoom(): boolean {
    return user.updateNewRich.coin < getGameMinCoin(this.gameType);
  }
  checkIsLowForNowRoomByBloodCoin(): boolean {
    const { gameType } = this;
    const isLow = user.updateNewRich.bloodCoin < getGameMinCoin(gameType);
    return isLow && gameOf(patternOf(gameType)).money === 'bloodCoins';
  }
  checkIsCanGoMin(): boolean {
    return user.updateNewRich.coin >= getPatternMinCoin(this.gameType);
  }
  checkGameTypeInfoLen(): boolean {
    return getPatternAllInfo(this.gameType).length > 1;
  }

  // The two questions of a push

  /** The player wants to a room, or has played. */
  checkPushInfoMoreThan(): void {
    if (this.isAnswered()) return;
    const { isBankrupt, hasHelp } = this.bankruptcy();
    if (isBankrupt && hasHelp) {
      this.offer();
      this.needCheck = true;
    } else if (this.checkIsLowForNowRoom()) {
      this.offer();
      this.needAutoGo = true;
      this.needRescue = this.isStranded;
    }
  }

  /** He has lost his beans at the table. */
  checkPushInfoBelow(): void {
    if (this.isAnswered()) return;
    const { isBankrupt, hasHelp } = this.bankruptcy();
    if (isBankrupt && hasHelp) void ui.waitsOpen(apc.BankUpDialog, { needQuickStart: true });
    else if (isBankrupt || this.checkIsLowForNowRoom()) {
      this.offer();
      this.needRescue = this.isStranded;
    }
  }

  private bankruptcy(): { isBankrupt: boolean; hasHelp: boolean } {
    const { isBreak, breakInfo } = table.reward.rewardShowInfo;
    return { isBankrupt: Boolean(isBreak), hasHelp: breakInfo.breakCount > 0 };
  }

  /** No room takes him: all that he has may lie in the safe box. */
  private get isStranded(): boolean {
    return this.bankruptcy().isBankrupt || (table.safeBoxHaveMoneyNoStart && !this.checkIsCanGoMin());
  }

  /** Blood coins have a pack of their own; whoever was offered something and did not buy changes the room. */
  private isAnswered(): boolean {
    if (this.checkIsLowForNowRoomByBloodCoin()) {
      void ui.waitsOpen(apc.BloodPackDialog, { isAuto: false });
      return true;
    }
    if (this.nowIsPay !== Paid.Offered) return false;
    this.nowIsPay = Paid.Nothing;
    // Where no room takes him, the server would only say so again.
    if (!this.checkIsCanGoMin()) return false;
    const { isBetweenHands, safeBoxHaveMoneyNoStart } = table;
    const mayChange = isBetweenHands || (!this.bankruptcy().isBankrupt && !safeBoxHaveMoneyNoStart);
    if (this.isInRoom() && mayChange) {
      void askForNextHand({ elsewhere: true });
      return true;
    }
    return false;
  }

  private offer(): void {
    if (!this.showNextPayDialog()) toast.show('豆子不足');
    popQueueIns.tryOpenPopup();
  }

  /** The first offer from where the last search ended that may show. False: there is none. */
  showNextPayDialog(): boolean {
    const count = this.pushArr.length;
    if (count === 0) return false;
    let at = this.showIndexMap.get(table.gametype) ?? 0;
    if (at >= count) at = 0;
    let isPushed = false;
    for (const { id } of this.pushArr.slice(at)) {
      isPushed = this.push(id);
      at = (at + 1) % count;
      if (isPushed) break;
    }
    if (isPushed) {
      this.nowIsPay = Paid.Offered;
      table.changeTable();
    }
    this.showIndexMap.set(table.gametype, at);
    return isPushed;
  }

  private push(id: number): boolean {
    if (id === SHOP) {
      void apc.gameShop!.show(ShopPage.diamonds);
      this._cache = apc.NewShopView;
      return true;
    }
    const dialog = HallSystem.getIns().popQueueMgr?.getDialogInfo(id, FIRST, id !== FIRST_CHARGE);
    if (!dialog) return false;
    this._cache = dialog.path;
    popQueueIns.append(dialog.path, dialog.level, dialog.options);
    return true;
  }

  // After the offer

  /** Any other layer that closes ends it. So whoever asks for a match out of a dialog does so once that has closed. */
  private onLayerClosed(layer: UILayer): void {
    const isOffer = Boolean(this._cache) && layer.route_or_layer_class === this._cache;
    this._cache = null;
    if (!isOffer) return;
    // His login has ended. What follows the offer would lie over the login screen, and ask for a line to be closed.
    if (game.SCENE === Scene.Login) this.needCheck = this.needRescue = this.needAutoGo = false;
    if (this.needCheck) this.offerHelp();
    if (this.needRescue) this.offerRescue();
    if (game.SCENE === Scene.Lobby) this.goOn();
  }

  private offerHelp(): void {
    this.needCheck = false;
    if (this.nowIsPay === Paid.Bought) return;
    popQueueIns.append(apc.BankUpDialog, AFTER_OFFERS, { needQuickStart: true });
    popQueueIns.tryOpenPopup();
  }

  /** Who has no beans at hand and gets no help hears what is left: the safe box, videos, gifts. */
  private offerRescue(): void {
    this.needRescue = false;
    if (this.nowIsPay === Paid.Bought) return;
    popQueueIns.append(apc.NoBeanDialog, AFTER_OFFERS);
    popQueueIns.tryOpenPopup();
  }

  private goOn(): void {
    const hasLowerRoom = this.checkIsLowForNowRoom() && this.checkIsCanGoMin() && this.checkGameTypeInfoLen();
    if (hasLowerRoom && this.needAutoGo) playElsewhere(gameForBeans());
    this.needAutoGo = false;
  }
}
