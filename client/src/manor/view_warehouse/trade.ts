import { toast } from '#client/framework/toast/toast-module.ts';
import { claim } from '../../net/ask.ts';

const SELL = 1;
const BUY = 2;

/** Returns the error code, 0 for success, or undefined without a reply. */
async function trade(handleType: number, items: readonly { id: number; cnt: number }[]): Promise<number | undefined> {
  const names = ['C2S_BUY_ITEM', 'S2C_BUY_ITEM'] as const;
  const done = await claim('manage', names, { handleType, items: [...items] });
  if (done.ok) return 0;
  if (done.code === undefined) toast.show(done.err);
  return done.code;
}

/** Sells for paper money. Error code 1: refused. */
export const sellGood = (id: number, cnt: number): Promise<number | undefined> => trade(SELL, [{ id, cnt }]);

/** Buys for gold bars. Error codes: 1 for no room, 2 for too little money. */
export const buyGoods = (goods: readonly { id: number; cnt: number }[]): Promise<number | undefined> =>
  trade(BUY, goods);
