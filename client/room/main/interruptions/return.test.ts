// After an interruption, the player sees the same as without it: the whole table, node by node, at each stage.

import { expect, test, vi } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import '#client/room/index.ts';
import { GamePattern } from '#protocol/cards.ts';
import { dayOf, startOfDay, SteppedClock } from '../../../../server/clock.ts';
import { LEADS, stack, type Stack } from '../../../../server/tables/testing.ts';
import { CountPoker } from '../handpoker/CountPoker.ts';
import { ResultPanelChange } from '../result/ResultPanelChange.ts';
import { model } from '../tableinfo/RData.ts';
import {
  STAGES,
  BLOOD,
  FRIENDS,
  GAMES,
  BIDS,
  INTERRUPTIONS,
  RESTART,
  RESTART_AND_RELOAD,
  type Interruption,
  seen,
  clock,
  buttons,
  Table,
  type Play,
  leaveOneCoin,
  MOMENTS,
  IN_A_HAND,
  AFTER_A_HAND,
} from './testing.ts';

const cases = GAMES.flatMap((gameType, game) =>
  STAGES.filter(([event]) => gameType !== BLOOD || !BIDS.includes(event)).map(
    ([event, times], i) => [gameType, event, times, INTERRUPTIONS[(game + i) % INTERRUPTIONS.length]!] as const,
  ),
);

/** How far clocks may differ: a reconnect takes time, and so does the turn of a card. */
const TOLERANCE_SECONDS = 3;

test.each(cases)('game %i, %s times %i: shows the same table after %s', async (gameType, event, times, how) => {
  const table = await Table.open(gameType);
  for (let i = 0; i < times; i++) await table.until(event);
  const time = clock();
  const before = await table.look();
  await table.comeBack(how);
  // The clock for doubling waits until the cards have turned.
  expect(time && Math.abs(clock() - time)).toBeLessThanOrEqual(TOLERANCE_SECONDS);
  expect(await table.look()).toEqual(before);
});

test.each<[string, number, string, Stack?]>([
  ['the first lead', 10, 'S2C_FIRST_OUTCARDS', LEADS],
  ['the draw of a wild figure', 20, 'S2C_WHO_FIRST'],
])('shows the same as a reloaded page half a minute after %s', async (_, gameType, event, cards) => {
  const table = await Table.open(gameType);
  const { net } = table.room;
  if (cards) stack(net.server, GamePattern.CLASSIC, cards);
  await table.until(event);
  await table.run(1);
  net.down = true;
  net.cut();
  await net.run(30);
  net.down = false;
  await table.comeBack('a reconnect');
  const shown = await table.look();
  await table.comeBack('a reload');
  expect(shown).toEqual(await table.look());
});

test.each([
  ['S2C_WHO_FIRST', 'bid', 'NoSnatch'],
  ['S2C_OVER_JDZ', 'double', 'nodouble_node'],
])(
  'after %s, asks again for a choice that was lost with the connection, in the time left',
  async (event, kind, button) => {
    const table = await Table.open(10);
    const { net } = table.room;
    await table.until(event);
    while (table.room.advice?.kind !== kind || !(button in buttons())) await table.run(0.1);
    await table.run(1);
    const time = clock();
    net.down = true;
    net.cut();
    table.stage.tap(buttons()[button]!);
    await table.run(3);
    expect(buttons()).not.toHaveProperty(button);
    net.down = false;
    await table.comeBack('a reconnect');
    expect(buttons()).toHaveProperty(button);
    expect(Math.abs(time - 3 - clock())).toBeLessThan(TOLERANCE_SECONDS);
  },
);

test.each([...INTERRUPTIONS, RESTART_AND_RELOAD] as const)('shows the end of a missed hand after %s', async (how) => {
  const table = await Table.open(10);
  await table.until('S2C_FIRST_OUTCARDS');
  const { net } = table.room;
  const present = table.room.table;
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.down = false;
  await table.comeBack(how);
  await table.run(6);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  const shown = Object.keys(seen());
  expect(shown.filter((path) => /nd_row.*figure/.test(path))).toHaveLength(3);
  expect(shown.filter((path) => path.includes('nd_autoTips'))).toEqual([]);
  const counts = ui.stage.getComponentsInChildren(CountPoker).map(({ nCount }) => nCount);
  // The fourth seat is empty.
  expect(counts.slice(0, 2)).toEqual(model.resultInfo.seats.slice(1).map(({ cards }) => cards.length));
  expect(model.quitRoom).not.toHaveBeenCalled();
});

test('clears the table after a hand that was missed from the deal on', async () => {
  const table = await Table.open(10);
  const { net } = table.room;
  await table.until('S2C_START_GAME');
  await table.run(1);
  expect(buttons()).toHaveProperty('btn_openDeal');
  const present = table.room.table;
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.down = false;
  await table.comeBack('a reconnect');
  expect(buttons()).not.toHaveProperty('btn_openDeal');
  expect(buttons()['Multiple_Label']!.label!.string).toBe(String(model.resultInfo.seats[0]!.multiple));
});

test.each(
  MOMENTS.flatMap(([moment, ...how]) =>
    [
      ...INTERRUPTIONS,
      ...(IN_A_HAND.test(moment) ? [] : ([RESTART] as const)),
      ...(AFTER_A_HAND.test(moment) ? ([RESTART_AND_RELOAD] as const) : []),
    ].map((interruption): [string, Interruption, number, RegExp, Play, Play?] => [moment, interruption, ...how]),
  ),
)('restores %s after %s', async (_, interruption, gameType, nodes, come, again) => {
  const table = await Table.open(gameType);
  await come(table);
  const look = async () => Object.entries(await table.look()).filter(([path]) => nodes.test(path));
  const before = await look();
  await table.comeBack(interruption);
  const isNewPage = interruption !== 'a reconnect' && interruption !== RESTART;
  const goesOn = again && interruption === 'a reload';
  if ((again && !goesOn) || /ResultPanel|Dialog/.test(nodes.source)) await table.run(8);
  if (again && isNewPage) await again(table);
  expect(before).not.toEqual([]);
  expect(await look()).toEqual(before);
});

/** Everything that a hand can change. */
const owned = ({ room }: Table): unknown =>
  room.net.server.run(() => {
    const player = room.net.server.player(room.uid);
    return structuredClone([player.data('purse'), player.data('title'), player.data('career').games]);
  });

/** Each game with another stage of the hand. */
const turns = GAMES.map((gameType, i) => {
  const stages = STAGES.filter(([event]) => gameType !== BLOOD || !BIDS.includes(event));
  return [gameType, ...stages[i % stages.length]!] as const;
});

const reach =
  (event: string, times: number): Play =>
  async (table) => {
    for (let i = 0; i < times; i++) await table.until(event);
  };

test.each<readonly [number, string, number]>([
  ...turns.filter(([gameType]) => gameType !== FRIENDS),
  [BLOOD, 'S2C_BANKRUPTCY', 1],
])('game %i, %s times %i: a server restart costs nothing and leads to the lobby', async (gameType, event, times) => {
  const table = await Table.open(gameType);
  if (event === 'S2C_BANKRUPTCY') leaveOneCoin(table);
  const before = owned(table);
  await reach(event, times)(table);
  await table.comeBack(RESTART);
  await table.run(1);
  expect(owned(table)).toEqual(before);
  expect(model.quitRoom).toHaveBeenCalledOnce();
});

/** A stage of a hand, which is played to its end, or another moment and what follows it. */
const AT_MIDNIGHT: [moment: string, gameType: number, come: Play, goOn: Play][] = [
  ...turns.map(([gameType, event, times]): (typeof AT_MIDNIGHT)[number] => [
    `${event} times ${times}`,
    gameType,
    reach(event, times),
    (table) => table.until('S2C_END_GAME'),
  ]),
  ...MOMENTS.map(([moment, gameType, , come]): (typeof AT_MIDNIGHT)[number] => [
    moment,
    gameType,
    come,
    (table) => table.run(5),
  ]),
];

test.each(AT_MIDNIGHT)('ends the same when midnight passes: %s, game %i', async (_, gameType, come, goOn) => {
  const play = async (clock: SteppedClock): Promise<[moment: number, end: unknown]> => {
    const table = await Table.open(gameType, 12, clock);
    await come(table);
    const moment = clock.now();
    await goOn(table);
    return [moment, [await table.look(), owned(table)]];
  };
  const noon = new SteppedClock();
  const start = noon.now();
  const [moment, end] = await play(noon);
  vi.restoreAllMocks();
  const [, other] = await play(new SteppedClock(start + startOfDay(dayOf(moment) + 1) - moment));
  expect(other).toEqual(end);
});
