// Functions that the payments of all hosts share.

import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { tipsUI } from '../../../../common/mod/TipsDialog.ts';
import { httpSend } from '../../../../net/http/HttpSend.ts';
import { ErrorReport } from '../../../report/ErrorReport.ts';

const MADE = 1;
const ALLOWED = 1005;

/** The first two elements are the result, the third is the order. */
export type OrderList<Order> = readonly [code: number, text: string, order: Order];

/** Null if the reply contains no order. */
export function orderListOf<Order>({ dt }: HttpReply): OrderList<Order> | null {
  if (!Array.isArray(dt.res)) return null;
  const [code, text = '', order] = dt.res as [unknown, string | undefined, Order];
  return [Number(code), text, order];
}

export function refused(text: unknown, otherData: string): null {
  toast.show(typeof text === 'string' && text ? text : '订单异常');
  const payOrigin = ErrorReport.origin.wxmini;
  void ErrorReport.sendErrorDot({ portType: 2, moduleType: 2, errCode: '', payOrigin, otherData });
  return null;
}

/** The order in a reply. Without one, the player is told why. */
export function orderOf<Order>({ code, dt }: HttpReply, noAnswer = '', noOrder = ''): Order | null {
  if (code !== SUCCESS) toast.show(noAnswer);
  else if (dt.status !== MADE) toast.show(dt.msg);
  else if (dt.res) return dt.res as Order;
  else toast.show(noOrder);
  return null;
}

/** Asks the server whether a minor may pay this amount, and shows the reason if not. */
export async function mayPay(ask: () => Promise<HttpReply>): Promise<boolean> {
  const { code, dt } = await ask();
  if (code !== SUCCESS) return false;
  if (dt.res?.code === ALLOWED) return true;
  const btnData = { sureActive: true, closeActive: false, sureBtnX: 0, sureBtnText: 'sure' } as const;
  tipsUI.show({ txt: dt.res?.message, needSureClose: true, btnData });
  return false;
}

/** Adults may pay any amount, minors up to their limit. */
export async function payRestrictionsByAge(amount: number): Promise<boolean> {
  return user.grow !== 0 || mayPay(() => httpSend.getPayLimit(String(amount)));
}
