// The offers that the lobby opens by itself, after the login and after games.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { HallPage } from '#client/core/data/lobby.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { offersPage } from '#client/src/common/offersPage.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWechatGame } from '#client/src/framework/sdk/base/utils/guard.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { hallData } from './HallData.ts';

declare global {
  interface Doors {
    HallPopQueueControl?: typeof HallPopQueueControl;
  }
}

export interface PopUpInfo {
  path: LayerKey;
  /** Priority in the queue: the highest opens first. */
  level: number;
  options: unknown;
}

type SeenMark = keyof typeof user.dayFirstShowState;

interface Offer {
  isHidden: () => boolean;
  open: () => { path: LayerKey | undefined; options?: unknown } | null;
  /** Marked as seen today when it is opened. */
  seen?: SeenMark;
}

const never = (): boolean => false;
const always = (): boolean => true;
const isSeen = (mark: SeenMark): boolean => user.dayFirstShowState[mark] === 1;
const isChannel = (...channels: ChannelType[]): boolean => isThisPfid(channels);

/** Opens a gift as a dialog of its own or as a page of the daily gifts. */
function ofHub(id: number): ReturnType<Offer['open']> {
  const row = apc.DailyGiftDt!.cfg_btnList.get(id);
  if (!row) return null;
  const { selfPath, parentPath, isDialog, bundleName, inParentIndex } = row.resInfo;
  if (isDialog || !parentPath) return { path: selfPath };
  return { path: parentPath, options: { bundleName, path: selfPath, index: inParentIndex } };
}

const disabled: Offer = { isHidden: always, open: () => null };
const skyWild: Offer = {
  isHidden: () => !isSeen('skyWildAct') && SwitchControl.skyWildPokerOpen === 1 && !SwitchControl.skyWildPokerAllFinish,
  open: () => ({ path: apc.ActivityDialog, options: 12 }),
};

const OFFERS: Readonly<Record<number, Offer>> = {
  1: {
    isHidden: () =>
      SwitchControl.preferenPropOpen === 0 || Boolean(SwitchControl.dayPropBuyFinish) || SwitchControl.isReviewed,
    open: () => ofHub(1),
  },
  2: { isHidden: () => !SwitchControl.luckyContinuation || SwitchControl.isReviewed, open: () => ofHub(2) },
  4: { isHidden: () => isSeen('dailySign'), open: () => ofHub(4), seen: 'dailySign' },
  5: {
    isHidden: () =>
      user.popControl.luckyTurn > 0 &&
      hallData.secondhallType !== HallPage.Stamina &&
      isChannel(ChannelType.WechatGame),
    open: () => ofHub(5),
    seen: 'luckyTurn',
  },
  6: {
    isHidden: () => !isSeen('invite') && isChannel(ChannelType.QQGame, ChannelType.WechatGame),
    open: () => ofHub(6),
    seen: 'invite',
  },
  7: { isHidden: never, open: () => ofHub(7) },
  8: {
    isHidden: () => SwitchControl.freeGift === 1 && !isSeen('freeGift'),
    open: () => ofHub(9),
    seen: 'freeGift',
  },
  ...Object.fromEntries([9, 10, 11, 12, 13, 14, 16, 17].map((id) => [id, disabled])),
  15: { isHidden: () => SwitchControl.invertOpen === 1 && !SwitchControl.isReviewed, open: () => ofHub(15) },
  18: {
    isHidden: () => SwitchControl.newFirstPayOpen === 0 || SwitchControl.isReviewed,
    open: () => ({ path: apc.VizManorFirstChargeDialog, options: { isClick: false } }),
  },
  19: { isHidden: () => SwitchControl.lottery === 0 || SwitchControl.hideAllAdvert, open: () => ofHub(19) },
  20: {
    isHidden: () => Boolean(SwitchControl.newPlayerAct) && user.redPointStatus.newPlayerActState === 1,
    open: () => ({ path: apc.NoviceGiftPackagesDialog }),
  },
  21: {
    isHidden: () =>
      isSeen('returnGift') ||
      SwitchControl.returnGift !== 1 ||
      user.redPointStatus.returnGift !== 1 ||
      user.dayLoginTimes !== 1,
    open: () => ({ path: apc.ReturnGiftDialog }),
    seen: 'returnGift',
  },
  23: skyWild,
  24: skyWild,
  25: skyWild,
  26: {
    isHidden: () => isSeen('flashSale') || SwitchControl.flashSaleOpen === 0,
    open: () => ({ path: apc.FlashSaleDialog }),
    seen: 'flashSale',
  },
  27: {
    isHidden: () => SwitchControl.preferenOpen === 0 || SwitchControl.isReviewed,
    open: () => ({ path: apc.PreferentialDialog, options: { index: offersPage() } }),
  },
  28: {
    isHidden: () => !isSeen('vip') && user.uvip <= 0,
    open: () => ({ path: apc.PrivilegeCenterDialog }),
    seen: 'vip',
  },
  29: { isHidden: () => isSeen('funpack'), open: () => ({ path: apc.FunPackDialog }), seen: 'funpack' },
  31: { isHidden: never, open: () => ({ path: apc.NoBeanTwoDialog, options: { inGame: false } }) },
  32: {
    isHidden: () => !farm.manor?.featureMgr?.isFeatureOpen(farm.manor.featureMgr.FeatureIdObj.sevenDay).ok,
    open: () => ({ path: R['manor-otherPre'].view_sevenDay.view.SevenDayDialog }),
  },
  41: { isHidden: () => !isWechatGame(), open: () => ({ path: apc.GameCircleDialog }) },
};

/** By priority. The second list is for players who have paid before. */
const LOGIN_OFFERS = [32, 21, 18, 26];
const BUYER_OFFERS = [7, 28, 29, 2, 1];
const GAME_CIRCLE = 41;
const TOP_LEVEL = 100;

/** Which of the available offers are shown at the day's nth login. */
const windowOf = (login: number): [from: number, to: number] =>
  login === 1 ? [0, 3] : [Math.max(0, 2 * login - 2), 2 * login];

export class HallPopQueueControl {
  /** How to open an activity. Without `force`, only if it is offered now. */
  getDialogInfo(id: number, level: number, force = false): PopUpInfo | null {
    const offer = OFFERS[id];
    if (!offer || (offer.isHidden() && !force)) return null;
    if (offer.seen) user.dayFirstShowState[offer.seen] = 1;
    const { path, options = null } = offer.open() ?? {};
    return path ? { path, level, options } : null;
  }

  /** Runs once, after the first login since the program's start. */
  async checkInHallShow(dayLoginTimes: number): Promise<void> {
    // New players see no offers until they have claimed their first reward, so that they can follow the guide.
    if (farm.player?.tasks?.getFirstTaskState() || (farm.player?.tasks && !user.isCompeleteFirstTask)) return;
    this.showRedPacket();
    this.loginShow(dayLoginTimes);
    const { dayFirstShowState } = user;
    if (dayFirstShowState.qun === 0 && ModData.communicationDt.isShow) {
      popQueueIns.appendOffer(apc.CommunicationGroupDialog, 1);
      dayFirstShowState.qun = 1;
    }
    popQueueIns.tryOpenPopUpNoWaits();
  }

  /** Shows the red packet of the link with which the game was opened. */
  private showRedPacket(): void {
    if (!SwitchControl.skyShareRedLoginClick) return;
    SwitchControl.skyShareRedLoginClick = false;
    if (SwitchControl.skyShareRed < 2) popQueueIns.appendOffer(apc.SkyRedPacketDialog, TOP_LEVEL + 1);
  }

  loginShow(dayLoginTimes: number): void {
    const ids = [
      ...LOGIN_OFFERS,
      ...(user.pamt > 0 ? BUYER_OFFERS : []),
      ...(isChannel(ChannelType.WechatGame) ? [GAME_CIRCLE] : []),
    ];
    const offered = ids.map((id, index) => this.getDialogInfo(id, TOP_LEVEL - index)).filter((info) => info !== null);
    if (dayLoginTimes < 1) return;
    for (const { path, level, options } of offered.slice(...windowOf(dayLoginTimes))) {
      popQueueIns.appendOffer(path, level, options);
    }
  }

  /** Runs on each return from a game: shows an unlocked red packet, and counts the returns of the day. */
  async changeShowQuene(): Promise<void> {
    if (SwitchControl.isReviewed) return;
    this.showRedPacket();
    user.changeToHallTimes++;
    user.dayChangeToHallTimes = user.getDayChangeToHallTimes() + 1;
    user.setDayChangeToHallTimes();
  }
}

apc.defineVar('HallPopQueueControl', HallPopQueueControl);
