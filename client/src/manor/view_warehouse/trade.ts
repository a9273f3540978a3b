import { toast } from '#client/framework/toast/toast-module.ts';
import { claim } from '../../net/ask.ts';

const SELL = 1;
const BUY = 2;

/** The server's answer, 0 when it is done; nothing when none came. */
async function trade(handleType: number, items: readonly { id: number; cnt: number }[]): Promise<number | undefined> {
  const names = ['C2S_BUY_ITEM', 'S2C_BUY_ITEM'] as const;
  const done = await claim('manage', names, { handleType, items: [...items] });
  if (done.ok) return 0;
  if (done.code === undefined) toast.show(done.err);
  return done.code;
}

/** For paper money. 1 refused. */
export const sellGood = (id: number, cnt: number): Promise<number | undefined> => trade(SELL, [{ id, cnt }]);

/** For gold bars. 1 there is no room, 2 something is short. */
export const buyGoods = (goods: readonly { id: number; cnt: number }[]): Promise<number | undefined> =>
  trade(BUY, goods);
