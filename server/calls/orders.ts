// Payments: an order is created when the player picks a product, and delivered once when the client reports it as paid.

import { paidToday } from '../activities/ladders.ts';
import { dayOf } from '../clock.ts';
import { rankOf, tellRank } from '../noble/index.ts';
import { nameOf, type Sale } from '../orders.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { STATUS_LOGGED_OUT } from '../web.ts';

interface Order {
  sn: string;
  goods: number;
  isPaid: boolean;
  day?: number;
  subject?: number;
}

declare global {
  interface AccountSections {
    /** `made`: counts the orders. The latest orders are kept to recognise duplicate payment reports. */
    payments: { yuan: number; made: number; orders: Order[] };
  }
}

const KEPT_ORDERS = 20;
const MADE = 1;
const REFUSED = 0;
const DELIVERED = 2;

const refusal = (msg: string) => ({ status: REFUSED, msg });
const GONE = refusal('商品已下架');

/** Daily spending limit in yuan, as stated in the game's notices. */
const DAILY_LIMIT_YUAN = 2000;
/** How many seconds the player can read why a paid order was refused. */
const NOTICE_SECONDS = 10;
/** The refusal for a player above the daily limit. It says so only for this price, as a cheaper purchase may still fit. */
function excessOf(player: Player, { price }: Sale): string | undefined {
  const left = DAILY_LIMIT_YUAN - paidToday(player);
  if (price <= left) return undefined;
  return left > 0
    ? `每日充值上限为${DAILY_LIMIT_YUAN}元，今日还可充值${left}元`
    : `今日充值已达${DAILY_LIMIT_YUAN}元上限，请明天再来`;
}

const orders: Module = (server) => {
  server.keep('payments', () => ({ yuan: 0, made: 0, orders: [] }));
  server.greet('common', 'S2C_PHP_RECHARGE_INFO', paid);

  server.web.onPlain({
    payorder({ player, body }) {
      if (!player) return STATUS_LOGGED_OUT;
      const goods = Number(Array.isArray(body.param) ? body.param[0] : undefined);
      const sale = server.catalogue.get(goods);
      if (!sale) return GONE;
      const day = dayOf(server.clock.now());
      const refused = sale.refusal?.(player, day);
      if (refused) return refusal(refused.message);
      const excess = excessOf(player, sale);
      if (excess) return refusal(excess);
      const payments = player.data('payments');
      const sn = `${player.uid}-${++payments.made}`;
      const order: Order = { sn, goods, isPaid: false, day };
      if (sale.subject) order.subject = sale.subject(player);
      payments.orders = [...payments.orders, order].slice(-KEPT_ORDERS);
      return { status: MADE, msg: '', data: { sn, amount: sale.price, goodsName: nameOf(sale, player) } };
    },

    getorderStatus({ player, body }) {
      if (!player) return STATUS_LOGGED_OUT;
      const [sn] = Array.isArray(body.param) ? body.param : [];
      const order = player.data('payments').orders.find((one) => one.sn === sn);
      const sale = order && server.catalogue.get(order.goods);
      if (!sale) return GONE;
      if (order.isPaid) return { status: DELIVERED, msg: '' };
      const { day = dayOf(server.clock.now()), subject } = order;
      // Two orders were made for something that is sold once, and this is the second one.
      const refused = sale.refusal?.(player, day, subject);
      if (refused) return refusal(refused.message);
      // Several orders may have been made below the daily limit. No real money has moved yet.
      const excess = excessOf(player, sale);
      if (excess) {
        player.push('common', 'S2C_NOTICE', { content: excess, time: NOTICE_SECONDS });
        return refusal(excess);
      }
      order.isPaid = true;
      sale.deliver(player, day, subject);
      const { nobleLv } = rankOf(player);
      player.data('payments').yuan += sale.price;
      tellRank(player, nobleLv);
      player.push('common', 'S2C_PHP_RECHARGE_INFO', paid(player));
      server.happened.tell('paid', player, { yuan: sale.price, day });
      return { status: DELIVERED, msg: '' };
    },
  });

  server.web.on({
    'VizWx.getUserInfo': () => null,
    granted: (player, [id]) => (server.hasGranted(player, id) || server.web.hasGranted(player, id) ? 1 : 0),
  });
};
export default orders;

const paid = (player: Player): { rechargeVal: number } => ({ rechargeVal: player.data('payments').yuan });
