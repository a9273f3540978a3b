// The safe box: beans that can't be lost at the tables. Members put them in by hand, or for a while have their winnings
// stored automatically.

import { SafeBoxAction, SafeBoxCode } from '#protocol/numbers.ts';
import { isMember } from '../calls/membership.ts';
import { DAY_MS } from '../clock.ts';
import { spend } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { give, take } from '../purse.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';

declare global {
  interface AccountSections {
    /** `store`: until when winnings are stored automatically, in milliseconds. */
    safeBox: { beans: number; store: number };
  }
}

const PRICE = 20;
const WEEK_MS = 7 * DAY_MS;
/** Updates the money bar at once, without an animation. */
const SHOWN_AT_ONCE = 11;

const OPERATIONS: Readonly<Record<number, (player: Player, amount: number) => number>> = {
  [SafeBoxAction.Deposit](player, amount) {
    if (!isMember(player)) return SafeBoxCode.MembersOnly;
    if (!take(player, { beans: amount }, { code: SHOWN_AT_ONCE })) return SafeBoxCode.TooLittle;
    player.data('safeBox').beans += amount;
    return SafeBoxCode.Done;
  },
  [SafeBoxAction.Withdraw](player, amount) {
    const box = player.data('safeBox');
    if (box.beans < amount) return SafeBoxCode.TooLittle;
    box.beans -= amount;
    give(player, { beans: amount }, { code: SHOWN_AT_ONCE });
    return SafeBoxCode.Done;
  },
  [SafeBoxAction.Buy](player) {
    if (!isMember(player)) return SafeBoxCode.MembersOnly;
    const now = player.server.clock.now();
    const box = player.data('safeBox');
    if (box.store > now || !spend(player, [{ id: DIAMONDS, num: PRICE }])) return SafeBoxCode.TooLittle;
    box.store = now + WEEK_MS;
    return SafeBoxCode.Done;
  },
};

function handle(player: Player, type: number, amount: number): number {
  if (type !== SafeBoxAction.Buy) {
    if (!Number.isSafeInteger(amount) || amount <= 0) return SafeBoxCode.TooLittle;
    if (matchmakers.get(player.server)!.isAtStake(player, 'beans')) return SafeBoxCode.NotNow;
  }
  return OPERATIONS[type]?.(player, amount) ?? SafeBoxCode.TooLittle;
}

const safeBox: Module = (server) => {
  server.on('common', {
    C2S_SHOW_SAFEBOX(player) {
      const { beans, store } = player.data('safeBox');
      return say('common', 'S2C_SHOW_SAFEBOX', {
        money: player.data('purse').beans,
        safeBoxMoney: beans,
        autoSavePrice: PRICE,
        autoSafeSaveTime: Math.floor(store / 1000),
      });
    },
    C2S_HANDLE_SAFEBOX(player, { type, changeMoney }) {
      return say('common', 'S2C_HANDLE_SAFEBOX', { code: handle(player, type, changeMoney), type, changeMoney });
    },
  });

  server.happened.on('played', (player, { change }) => {
    const { store } = player.data('safeBox');
    if (change > 0 && store > server.clock.now()) server.after(0, () => storeWinnings(player, change));
  });
};
export default safeBox;

/** Runs after the result screen was sent, as that shows the whole win. */
function storeWinnings(player: Player, won: number): void {
  const beans = Math.min(won, player.data('purse').beans);
  if (take(player, { beans }, { code: SHOWN_AT_ONCE })) player.data('safeBox').beans += beans;
}
