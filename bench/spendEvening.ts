// An evening of one player: cards, shop, bag, rankings and farm. HANDS sets the number of hands.

import { playHand } from '../e2e/hand.ts';
import type { Visitor } from '../e2e/visitor.ts';
import { addFields } from '../server/farm/testing.ts';
import { give } from '../server/purse.ts';
import type { GameServer } from '../server/server.ts';

const HANDS = Number(process.env.HANDS ?? 3);

/** Prefix for the names of steps that open a screen. */
export const OPENS = 'opens ';
/** Buttons in the lobby → the button that closes the screen. */
const SCREENS = { btn_shop: 'btn_quit', btn_bag: 'btn_close', btn_task: 'btn_close', 排行榜: 'btn_quit' };

/** Names the next step, taps, and waits until nothing moves any more. */
type Does = (step: string, ...taps: string[]) => Promise<void>;

/** Creates an account with a farm, and with enough beans for bad evenings. */
export async function makeFarmer(visitor: Visitor, server: GameServer): Promise<void> {
  await visitor.enter('otto');
  await visitor.reachLobby();
  const player = server.playersOnline.at(-1)!;
  server.run(() => {
    player.data('tasks').main = 40;
    addFields(player);
    give(player, { beans: 500_000 });
  });
  await visitor.leave();
}

async function playCards(visitor: Visitor, does: Does): Promise<void> {
  if (HANDS === 0) return;
  await does('sits down', '快速开始');
  for (let hand = 1; hand <= HANDS; hand++) {
    await does('plays');
    await playHand(visitor);
    await does('looks at the result');
    if (hand < HANDS) await does('plays on', 'btn_next');
  }
  await does('leaves the table', 'btn_quitRoom');
  // A dialog with a prize may have appeared and caught the tap.
  await visitor.find('btn_manor');
}

/** Starts on the meadow, as a long press on a building would lift it. */
async function pan({ page }: Visitor): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number): Promise<unknown> =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 60 }] });
  for (let i = 0; i < 3; i++) {
    await touch('touchStart', 320);
    for (let x = 300; x > 100; x -= 20) await touch('touchMove', x);
    await touch('touchEnd');
  }
  await devtools.detach();
}

async function tendFarm(visitor: Visitor, does: Does): Promise<void> {
  await does('goes to the farm', 'btn_manor');
  await visitor.find('btn_build');
  await does('pans the farm');
  await pan(visitor);
  await does(`${OPENS}the warehouse`, 'btn_wareHouse');
  await does('closes the warehouse', 'btn_close');
  await does('looks what to build', 'btn_build');
  await does('returns from the farm');
  await visitor.page.evaluate(() => void apc.manor!.exit());
  await visitor.reachLobby();
  await does('stands in the lobby');
}

export async function spendEvening(visitor: Visitor, does: Does): Promise<void> {
  await playCards(visitor, does);
  for (const [open, close] of Object.entries(SCREENS)) {
    await does(OPENS + open, open);
    await does(`closes ${open}`, close);
  }
  await tendFarm(visitor, does);
}
