// Measures the card rules: whole hands played by bots, and the slowest list of hints.

import { deckOf } from '#client/room/util/mon/deck.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Random, Table } from './rules/positions.ts';
import { PATTERNS, position, randomFrom, shuffled, tableOf } from './rules/positions.ts';

const HANDS = 1000;
const WARM_UP_HANDS = 200;
const POSITIONS = 100_000;

const NAMES = new Map<number, string>([
  [GamePattern.CLASSIC, 'classic'],
  [GamePattern.FOUR, 'four-player'],
  [GamePattern.CONTINUE_BOMB, 'continuous-bomb'],
  [GamePattern.WILD, 'one-wild'],
  [GamePattern.WILD_SKYFLOOR, 'sky-and-floor'],
]);

/** All players play the first hint until one hand is empty. */
function playHand({ rules, gamePattern }: Table, random: Random): void {
  const { cards, largestHand } = deckOf(gamePattern);
  const deck = shuffled(cards, random);
  const players = gamePattern === GamePattern.FOUR ? 4 : 3;
  const others = (cards.length - largestHand) / (players - 1);
  const hands = Array.from({ length: players }, (_, i) => deck.splice(0, i === 0 ? largestHand : others));
  let last = 0;
  let best = 0;
  for (let turn = 0; hands[best]!.length > 0; turn = (turn + 1) % players) {
    if (turn === best) last = 0;
    const hint = rules.getAllHintCards(hands[turn]!, last, last === 0)[0];
    if (!hint) continue;
    for (const card of hint[0]) hands[turn]!.splice(hands[turn]!.indexOf(card), 1);
    last = hint[1];
    best = turn;
  }
}

/** Processor time, so that other programs on the machine don't count. */
const seconds = (): number => process.cpuUsage().user / 1e6;

for (const gamePattern of PATTERNS) {
  const random = randomFrom(1);
  for (let i = 0; i < WARM_UP_HANDS; i++) playHand(tableOf(gamePattern, random), random);
  const began = seconds();
  for (let i = 0; i < HANDS; i++) playHand(tableOf(gamePattern, random), random);
  console.log(`${NAMES.get(gamePattern)} hands a second: ${Math.round(HANDS / (seconds() - began))}`);
}

const random = randomFrom(2);
let slowest = { milliseconds: 0, where: '' };
for (let i = 0; i < POSITIONS; i++) {
  const table = tableOf(PATTERNS[i % PATTERNS.length]!, random);
  const { hand, last } = position(table, random);
  const toBeat = last.length > 0 ? table.rules.getFeature([...last]) : 0;
  const time = (): number => {
    const began = performance.now();
    table.rules.getAllHintCards(hand, toBeat, toBeat === 0);
    return performance.now() - began;
  };
  // Measured again, as another program may have caused the delay.
  if (time() <= slowest.milliseconds) continue;
  const milliseconds = Math.min(...Array.from({ length: 5 }, time));
  if (milliseconds <= slowest.milliseconds) continue;
  const where = `${NAMES.get(table.gamePattern)} game, wild figures ${table.wildInfo.join()}, hand ${hand.join()}`;
  slowest = { milliseconds, where: `${where}, to beat ${toBeat}` };
}
console.log(`slowest hint list in ms: ${slowest.milliseconds.toFixed(2)}`);
console.log(`slowest hint list: ${slowest.where}`);
