// Makes up missed sign-ins, for diamonds or, a few times a month, for a video.

import { canPay } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { hasVideos, isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { watchVideo } from '#client/src/common/watchVideo.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { dateNumber } from '#protocol/calendar.ts';
import { DailyGiftDialogNew } from '../dailyGift/DailyGiftDialogNew.ts';
import { SignState, today } from './month.ts';

declare global {
  interface HubEvents {
    /** The player goes to the shop. */
    LEAVE_SIGN_IN: [];
  }
}

export interface MissedDay {
  day: number;
  signState: SignState;
}

enum Way {
  Video = 2,
  Diamonds,
}

const DAILY_SIGN = 1;
/** Whether missed days can be made up for videos at all, not only for diamonds. */
export const takesVideos = (): boolean => hasVideos() && !isThisPfid([ChannelType.Steam]);

export const hasVideosLeft = ([left = 0]: readonly number[]): boolean => left > 0 && takesVideos();

function isOpen({ signState }: MissedDay): boolean {
  if (signState !== SignState.Signed) return true;
  toast.show('已完成签到，请勿重复操作');
  return false;
}

/** The date in the current month. */
function dateOf({ day }: MissedDay): number {
  const { year, month } = today();
  return dateNumber({ year, month, day });
}

async function ask(way: Way, date: number): Promise<boolean> {
  const reply = await socketSend.getVizAManorFillCheckIn(way, date);
  if (!reply) {
    toast.show('数据请求错误');
    return false;
  }
  BiReportMgr.reportEvent(BiReportName.reportName.signIn_fill_sign_click);
  ManorRewardDialog.showUI({ propInfo: reply.reward, target: 'dailySign' });
  return true;
}

/** `signed`: the day was signed in already. `failed`: any other reason. */
export type Outcome = 'done' | 'signed' | 'failed';

/** `onLeave` runs when the player goes to the shop. */
export async function makeUpForDiamonds(day: MissedDay, price: number, onLeave: () => void): Promise<Outcome> {
  if (!isOpen(day)) return 'signed';
  if (!canPay(price)) {
    askForDiamonds(() => {
      onLeave();
      closeSignIn();
    });
    return 'failed';
  }
  return (await ask(Way.Diamonds, dateOf(day))) ? 'done' : 'failed';
}

export async function makeUpByVideo(day: MissedDay, [left = 0]: readonly number[]): Promise<Outcome> {
  if (!isOpen(day)) return 'signed';
  if (left <= 0) {
    toast.show('免费补签次数已用完');
    return 'failed';
  }
  // The month may change during the video.
  const date = dateOf(day);
  const way = await watchVideo();
  if (way === null || !(await ask(Way.Video, date))) return 'failed';
  void dotDateTaskDo(way, DAILY_SIGN);
  // If the month has changed, the lists already show the next one.
  return date === dateOf(day) ? 'done' : 'signed';
}

/** Closes a dialog at the end of the month, because missed days can't be made up later. */
export function closeWithMonth(dialog: UIDialog): void {
  const { month } = today();
  onNewDay(dialog, () => today().month !== month && ui.close(dialog));
}

/** Closes the sign-in dialogs, which would cover the shop. */
function closeSignIn(): void {
  events.emit('LEAVE_SIGN_IN');
  ui.closeAs(DailyGiftDialogNew);
}
