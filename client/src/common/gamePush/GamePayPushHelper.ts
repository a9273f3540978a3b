// Chooses the offer for a player who has too few beans for the room.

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
    /** Quick start should look for a room of this game type. */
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
  /** Offers from the server's last push, in its order. */
  pushArr: { id: number }[] = [];
  /** Index of the next offer to try, by game type. */
  showIndexMap = new Map<number, number>();
  nowIsPay: number = Paid.Nothing;
  /** The offer that is open. */
  _cache: LayerKey | null | undefined = null;
  /**
   * What follows when the offer closes. `needCheck`: bankruptcy aid. `needRescue`: other ways to get beans. `needAutoGo`:
   * another room.
   */
  needCheck = false;
  needRescue = false;
  needAutoGo = false;
  // For the bankruptcy dialog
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

  // Entry points

  /** Call when the player wants to enter a room or has finished a hand. */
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

  /** Call when the player has lost all beans at the table. */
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

  /** True if no room accepts the player, perhaps because all beans are in the safe box. */
  private get isStranded(): boolean {
    return this.bankruptcy().isBankrupt || (table.safeBoxHaveMoneyNoStart && !this.checkIsCanGoMin());
  }

  /** Handles two special cases: blood coins have their own offer, and a player who didn't buy changes to another room. */
  private isAnswered(): boolean {
    if (this.checkIsLowForNowRoomByBloodCoin()) {
      void ui.waitsOpen(apc.BloodPackDialog, { isAuto: false });
      return true;
    }
    if (this.nowIsPay !== Paid.Offered) return false;
    this.nowIsPay = Paid.Nothing;
    // If no room accepts the player, the server would only refuse again.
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

  /** Shows the next offer that can be shown, starting after the last one. Returns false if there is none. */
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

  /** Closing any other layer resets `_cache`, so dialogs must close before they request a match. */
  private onLayerClosed(layer: UILayer): void {
    const isOffer = Boolean(this._cache) && layer.route_or_layer_class === this._cache;
    this._cache = null;
    if (!isOffer) return;
    // The session has ended. A follow-up offer would cover the login screen and use the closed connection.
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

  /** Offers what is left to a player without beans and aid: safe box, videos, gifts. */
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
