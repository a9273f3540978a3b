// Loads the lobby's data from the web API and stores it in the models.

import { farm } from '#client/core/data/farm.ts';
import { takeTotals } from '#client/core/data/purse.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user as player } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { answerOf } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { HallData } from '#protocol/webApi.ts';

const TRIES = 8;
/** Delay in milliseconds before the third try. It doubles with each further one. */
const FIRST_RETRY_MS = 100;
const MAX_RETRY_MS = 2000;

/** Loads the data with a few retries. Null if there was no reply or `isWanted` became false. */
export async function fetchHallInfo(isWanted: () => boolean): Promise<HallData | null> {
  for (let tries = 0; tries < TRIES; tries++) {
    if (tries > 1) await utils.sleep(Math.min(MAX_RETRY_MS, FIRST_RETRY_MS * 2 ** (tries - 2)));
    if (!isWanted()) return null;
    const { value } = answerOf(await httpSend.getHallInfo());
    if (value) return isWanted() ? value : null;
  }
  return null;
}

const flag = (isOn: boolean): number => (isOn ? 1 : 0);

export function applyHallInfo({ user, redPoint, ac, season, shuffle, horseLamp, moreGame }: HallData): void {
  takeTotals({ coin: Number(user.chip), fuquan: Number(user.redpacket), bloodCoin: Number(user.xlcoin) });
  const [grade, grade_sub, star] = user.grade;
  Object.assign(player.grade, { grade, grade_sub, star });
  player.uvip = user.vip.vlevel;
  player.uvipExpire = serverNow() + user.vip.end * 1000;
  player.broadcastNotice = horseLamp;
  player.moreGame = moreGame;
  Object.assign(player.popControl, ac.popControl);
  SwitchControl.freeVipSwitch = ac.inspectVip;
  SwitchControl.springWelfare = ac.springWelfare ?? SwitchControl.springWelfare;
  ModData.seasonInfo = { ...season, reward: Object.values(season.reward).reverse() };
  if (shuffle) ModData.xipaiData = { freeCount: shuffle.surplusTimes, price: shuffle.price };
  applyRedPoints(redPoint, ac.combine);
}

/** Loads the data again at midnight, when there are new rewards. */
async function refresh(): Promise<void> {
  const info = await fetchHallInfo(() => true);
  if (info) applyHallInfo(info);
}
events.on('NEW_DAY', () => void refresh());

function applyRedPoints(redPoint: HallData['redPoint'], synTips: number): void {
  const { laiziTaskCount, luckyTrun, newSign, hallWelfare, mail, regSign, vipReward, invert, ripeFields } = redPoint;
  const [returnGift, returnGiftLeft] = redPoint.recurrence;
  const newFirstPay = flag(redPoint.firstPayNew === 1);
  Object.assign(player.redPointStatus, {
    laiziTaskCount,
    turnplate: luckyTrun,
    dailySign: newSign,
    dateTask: flag(Boolean(redPoint.task)),
    hallWelfare,
    mail,
    regSign,
    vipReward,
    synTips,
    bounsLottery: flag(redPoint.bounsLottery > 0),
    returnGift,
    firstPay: flag(redPoint.firstPay === 1),
    invert,
    newFirstPay,
    ripeFields,
  });
  player.returnGiftTime = returnGiftLeft + serverNow() / 1000;
  // Returning players who have left the game open get the gift without a new login.
  SwitchControl.returnGift = flag(returnGiftLeft > 0);
  const redPoints = farm.player?.manorRedPointStatus;
  if (redPoints) redPoints.firstChargeRed = newFirstPay;
}
