// Rewards of a result panel, which the player gets for a video.

import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import {
  dotDateTaskDo,
  roomResultClickTypeDot,
  roomResultGetTypeDot,
} from '#client/src/common/mod/functions/reports.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { WITHOUT_SHARES } from '#client/src/framework/sdk/base/enums/type.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { logger } from '#engine/log.ts';
import { HandOffer } from '#protocol/numbers.ts';
import { BounsAddDialog } from '../../activity/bouns/BounsAddDialog.ts';
import { prizeText } from '../luckybox/prizeText.ts';
import { hasSeen, noteSeen } from '../main/seenEnd.ts';
import { rData } from '../tableinfo/RData.ts';

const log = logger('table');

const TASK_OF_NO_KIND = 1;

export const CARD_COUNTER = HandOffer.Counter;
export const NO_LOSS = HandOffer.LostBeans;
export const FIRST_LOOK = HandOffer.BottomCards;
/** The shop's page with all props. */
const ANY_PROP = 10;
export const LUCKY_DRAW_LABEL = '免费抽奖';
const SHARED_TO_GROUP = 7;

/** From this number on, the looks at the bottom cards are unlimited. */
export const UNCOUNTED = 1000;

export const isUsedUp = (): boolean => rData.lookCardCount === 0 && rData.resultInfo.propType === FIRST_LOOK;

/** What the button offers, and the text beside it. */
export function presentOffer() {
  const { resultInfo, lookCardCount, bounsReward } = rData;
  const { propType, btnPropInfo } = resultInfo;
  const offer = btnPropInfo[propType - 1] ?? btnPropInfo[0]!;
  const { changeCoin, reward } = bounsReward;
  const amount = propType === FIRST_LOOK ? lookCardCount : calcCoinUnit(reward.rewardTipsNum);
  // Only a part of a very large loss is returned.
  const isPart = propType === NO_LOSS && reward.rewardTipsNum > 0 && reward.rewardTipsNum < -changeCoin;
  const words = isPart ? `返还${amount}豆子` : offer.desc.replace('{ZWF}', String(amount));
  return { offer, words };
}

/** Offers whose text names the amount. */
export const WITH_AMOUNT: readonly number[] = [4, 5];

/** Replaces the prop by a free draw when one is due, and returns the text beside it; otherwise null. */
export function presentLuckyDraw(): string | null {
  const prize = rData.presentDraw();
  if (!prize) return null;
  markLuckyDraw(DrawStep.Shown);
  return prizeText(prize);
}

interface Wish {
  scene: string;
  /** Number of the daily task that it counts for. */
  task: number | null;
  onEarned(): void;
}

/**
 * Shows a video, reports each step, and runs `onEarned` when the player has watched it to the end. While the reply to one
 * video is pending, another would earn nothing.
 */
export function watchForReward({ scene, task, onEarned }: Wish): void {
  if (socketSend.awaitsProp) return;
  const { propType } = rData.resultInfo;
  BiReportMgr.reportVideo(scene, 2, '', ReportMode.next);
  const { _sharedot, _tvdot } = roomResultClickTypeDot(propType);
  const isLucky = rData.resultIsShowLuckybox;
  if (isLucky) markLuckyDraw(DrawStep.Tapped);
  const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
  AdExtensions.showVideo('normal', {
    ...(isLucky && _tvdot && { showDot: _tvdot }),
    shareData: { title, imageUrl, ...(isLucky && _sharedot && { shareDot: [_sharedot] }) },
    listener: {
      onFinish(isFinished, way) {
        if (!isFinished) return;
        BiReportMgr.reportVideo(scene, 4);
        roomResultGetTypeDot(propType, way);
        void dotDateTaskDo(way, task ?? TASK_OF_NO_KIND);
        onEarned();
      },
    },
  });
  BiReportMgr.reportVideo(scene, 3, '', ReportMode.next);
}

export enum DrawStep {
  Shown,
  Tapped,
  Got,
}

export function markLuckyDraw(step: DrawStep): void {
  try {
    DotFunction.resultPropPickDot(rData.Luckybox.endGameReward[0]!.type, step);
  } catch (error) {
    log.error('结算打点出现报错:', error);
  }
}

/** When today's free looks are used up, offers others for sale. The room sells them a few times a day. */
export async function offerPurchase(panel: { isValid: boolean }): Promise<void> {
  rData.wantProp(0);
  const reply = await socketSend.getExchangePropInRoom();
  if (!panel.isValid) return;
  if (!reply || rData.roomBuyPropArr.length === 0) toast.show('今日次数已用完');
  else void ui.waitsOpen(apc.RoomBuyPropDialog, { propType: 4, isNoCount: true });
}

/** Offers a prop that ran out during the hand. The table opens its shop when the server has sent the list. */
export function offerInvalidProp(): void {
  if (!rData.takeInvalidProp() || hasSeen('shop')) return;
  noteSeen('shop');
  rData.wantProp(ANY_PROP);
  void socketSend.getExchangePropInRoom();
}

/** Whether the player can share to a group on this host. */
export const knowsGroups = (): boolean => !game.ISAPP && !isThisPfid(WITHOUT_SHARES);

/** Whether a share to a group can multiply the returned beans. */
export function mayShareForMore(): boolean {
  const { reward, isShowNoLose } = rData.bounsReward;
  return reward.mReward > 0 && rData.resultInfo.propType === NO_LOSS && isShowNoLose && knowsGroups();
}

/** Claims the multiplied beans after that share. Returns false when nothing was granted. */
export async function claimMore(): Promise<boolean> {
  const reply = await socketSend.getProp(SHARED_TO_GROUP, rData.gametype);
  if (reply) ui.closeAs(BounsAddDialog);
  return reply !== null;
}

/** The reward button of ranked results and of those of the stamina challenge. */
export function claimReward(panel: { isValid: boolean }, scene: string, task: number | null): void {
  if (isUsedUp()) void offerPurchase(panel);
  else watchForReward({ scene, task, onEarned: takeReward });
}

function takeReward(): void {
  const { propType } = rData.resultInfo;
  const orgFun = (): unknown => socketSend.getProp(propType, rData.gametype);
  if (!mayShareForMore()) orgFun();
  else void ui.waitsOpen(BounsAddDialog, { orgFun, doubleFun: claimMore });
}
