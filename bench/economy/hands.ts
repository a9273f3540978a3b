// Simulates an evening at the card tables.

import type { Message } from '#protocol/messages.ts';
import { matchmakers } from '../../server/tables/matchmakers.ts';
import { adviceFor, sendAct } from '../../server/tables/testing.ts';
import type { Life } from './Life.ts';

/** How often the player looks at the table, in milliseconds. */
const LOOK_EVERY_MS = 500;
const END = /S2C_END_[A-Z]+_GAME$/;
type Result = Message<'happy', 'S2C_END_HAPPY_GAME'>;

/** The buttons that lead to a table. */
export type Game = 'ranked' | 'stamina' | 'classic' | 'wild' | 'four' | 'blood' | 'skyFloorWild' | 'bombs';
const QUICK: readonly Game[] = ['classic', 'wild', 'four', 'blood', 'skyFloorWild', 'bombs'];

/** False if the player is refused. */
function sitDown(life: Life, game: Game): boolean {
  life.ask('common', 'C2S_HALL_INFO', {}, 'S2C_HALL_INFO');
  if (game === 'ranked') life.send('common', 'C2S_RANK_MATCH', {});
  else if (game === 'stamina') {
    const type = life.last('common', 'S2C_QUICK_ALL_INFO')!.qAllInfo[0]!.gType;
    if (life.look('challenge').round?.hearts === 0) life.send('energy', 'C2S_CONFIRM_CHALLENGE', {});
    if (!life.look('challenge').round) life.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType: type });
    life.send('energy', 'C2S_EY_MATCH_REQUEST', { gameType: type });
  } else life.send('common', 'C2S_QUICK_START', { type: QUICK.indexOf(game) });
  return life.last('common', 'S2C_ENTER_MATCH')?.errCode === 0;
}

/** Uses the help for players who are refused for lack of money. False if none is left today. */
function getBack(life: Life, game: Game): boolean {
  if (game === 'stamina' || game === 'ranked') return false;
  if (game === 'blood') return life.as('blood coins', () => life.call('vizShop exchangeXlCoin', 30, 1) === null);
  const video = life.as('beans for a video', () =>
    life.ask('common', 'C2S_ADD_REWARD', { type: 1, isVideo: 1 }, 'S2C_ADD_REWARD'),
  );
  if (video?.code === 0) return true;
  return life.as(
    'bankruptcy aid',
    () => life.ask('common', 'C2S_BANKRUPT_INFO', {}, 'S2C_BANKRUPT_INFO')?.errCode === 0,
  );
}

/** Plays one hand like a careful player. Null if there is no table for the player. */
export function playHand(life: Life, game: Game): { result: Result; bet: number } | null {
  return life.as('hands', () => {
    while (!sitDown(life, game)) if (!getBack(life, game)) return null;
    const { bet } = matchmakers.get(life.server)!.tableOf(life.player)!.room;
    for (;;) {
      const end = life.heard.find(({ name }) => END.test(name));
      if (end) return { result: end.data as Result, bet };
      const act = adviceFor(life.server, life.uid);
      if (act) sendAct(life, act);
      life.pass(LOOK_EVERY_MS);
    }
  });
}

const VIDEO = 1;
const TITLE_BACK = 7;

/** Takes the offers on the result screen. */
export function takeOffers(life: Life, { propType, changeCoin }: Result): void {
  const claim = (source: string, type: number) =>
    life.as(source, () => life.ask('common', 'C2S_GET_PROP', { type }, 'S2C_GET_PROP'));
  if (changeCoin < 0) {
    life.as('title score back', () =>
      life.ask('common', 'C2S_ADD_REWARD', { type: TITLE_BACK, isVideo: VIDEO }, 'S2C_ADD_REWARD'),
    );
    claim('lost beans back', propType);
  } else {
    claim('a win doubled', propType);
    life.as('wheel of a win', () => life.ask('common', 'C2S_DO_WIN_LOTTERY', { type: VIDEO }, 'S2C_DO_WIN_LOTTERY'));
  }
  life.as('lucky box', () => {
    const box = life.ask('common', 'C2S_SHOW_LUCKY_REWARD', {}, 'S2C_SHOW_LUCKY_REWARD');
    if (box?.code === 0) life.ask('common', 'C2S_GET_LUCKY_REWARD', {}, 'S2C_GET_LUCKY_REWARD');
  });
  life.as('box for ten hands', () => life.ask('common', 'C2S_EXTRA_ADD_REWARD', {}, 'S2C_EXTRA_ADD_REWARD'));
}
