// Whoever comes back to a hand sees what he would see had he stayed: the whole table, node by node, at each stage.

import { expect, test, vi } from 'vitest';
import { engine, type Node, RichText, SpriteAtlas } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import '#client/room/index.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import type { Stage } from '#engine/testing.ts';
import { GamePattern } from '#protocol/cards.ts';
import { HandOffer, Scene } from '#protocol/numbers.ts';
import { dayOf, startOfDay, SteppedClock } from '../../../server/clock.ts';
import type { FriendTable } from '../../../server/friendRooms/FriendTable.ts';
import { Guest } from '../../../server/guest.ts';
import { give } from '../../../server/purse.ts';
import { seasonAt } from '../../../server/seasons/season.ts';
import { hasMissedEnd } from '../../../server/tables/missed.ts';
import { LEADS, LOSES, stack, type Stack, tableOf, WINS } from '../../../server/tables/testing.ts';
import { BounsAddDialog } from '../activity/bouns/BounsAddDialog.ts';
import { BounsDialog } from '../activity/bouns/BounsDialog.ts';
import { roomClassics } from '../newMain/core/RoomClassics.ts';
import { GameRankDialog } from '../openRoom/records/GameRankDialog.ts';
import { GameRecordDialog } from '../openRoom/records/GameRecordDialog.ts';
import { TestRoom } from '../testing.ts';
import { CountPoker } from './handpoker/CountPoker.ts';
import { RoomControl } from './main/RoomControl.ts';
import { rpData } from './replay/ReplayInfo.ts';
import { closeResult, goNext } from './result/nextGame.ts';
import { ResultPanelChange } from './result/ResultPanelChange.ts';
import { ResultTitleScore } from './result/title/ResultTitleScore.ts';
import { BloodPatternData } from './tableinfo/BloodPatternData.ts';
import { RData, model } from './tableinfo/RData.ts';
import { ClockSetTime } from './ui/ClockSetTime.ts';

/** Event and how often it comes. */
const STAGES = [
  ['S2C_START_GAME', 1],
  ['S2C_WHO_FIRST', 1],
  ['S2C_JDZ', 1],
  ['S2C_OVER_JDZ', 1],
  ['S2C_MULTIPLE', 2],
  ['S2C_FIRST_OUTCARDS', 1],
  ['S2C_CARDS_OUT', 2],
  ['S2C_CARDS_OUT', 8],
] as const;
const BLOOD = 30;
const CHALLENGE = 60;
const FRIENDS = 100;
const GAMES = [1, 10, 20, BLOOD, 40, 50, CHALLENGE, 70, FRIENDS];
/** Nobody bids for the landlord there. */
const BIDS: readonly string[] = ['S2C_JDZ', 'S2C_OVER_JDZ'];
const MISHAPS = ['a reload', 'a cut', 'a login on a second device'] as const;
const NEW_START = 'a new start of the server';
const NEW_START_AND_PAGE = 'a new start of the server and a reload';
type Mishap = (typeof MISHAPS)[number] | typeof NEW_START | typeof NEW_START_AND_PAGE;
const cases = GAMES.flatMap((gameType, game) =>
  STAGES.filter(([event]) => gameType !== BLOOD || !BIDS.includes(event)).map(
    ([event, times], i) => [gameType, event, times, MISHAPS[(game + i) % MISHAPS.length]!] as const,
  ),
);

/** What a page notes when a dialog or a replay ends. */
const NOTES = ['seenEnd'] as const;

/** Seconds after which nothing on the table moves any more. */
const REST = 8;
const FAINT = 5;
/** Seconds that a return takes, and the turn of a card. */
const MOMENT = 3;

/** Falls at random. */
const CONFETTI = /^scrap_/;

/** Every picture and text that can be seen, with its place. Clocks show that they run. */
function seen(node: Node = ui.stage, path = '', into: Record<string, string> = {}): Record<string, string> {
  if (!node.active || node.opacity < FAINT || node.scaleX === 0) return into;
  const text = node.label?.enabled ? node.label.string : node.getComponent(RichText)?.string;
  const picture = node.sprite?.enabled && node.sprite.spriteFrame?.name;
  if (text || (picture && !CONFETTI.test(picture))) {
    const { x, y } = node.toWorld();
    let key = path;
    for (let twin = 2; key in into; twin++) key = `${path} ${twin}`;
    into[key] = /[/](clock|node_matchTips)[/]|_time$|time_label|Think$/.test(path)
      ? 'runs'
      : `${text || picture} at ${Math.round(x)}, ${Math.round(y)}`;
  }
  for (const child of node.children) seen(child, `${path}/${child.name}`, into);
  return into;
}

/** What the clock on the table says, in seconds; 0 without one. */
const clock = (): number => Math.max(0, ...ui.stage.getComponentsInChildren(ClockSetTime).map(timeOf));
const timeOf = ({ node, TimeLabel }: ClockSetTime): number => (node.activeInHierarchy ? Number(TimeLabel.string) : 0);

/** What can be tapped on the table, by name. */
function buttons(node: Node = ui.stage, into: Record<string, Node> = {}): Record<string, Node> {
  if (!node.active) return into;
  into[node.name] = node;
  for (const child of node.children) buttons(child, into);
  return into;
}

/** As in a page that has just loaded. */
function forgetAll(): void {
  const { pokerAtlas } = model;
  model.clearAll();
  rpData.clearAll();
  BloodPatternData.resetAll();
  TabelState.resetMainStatus();
  const { Luckybox, propInfo, ...others } = new RData();
  Object.assign(model, others, { Luckybox, propInfo, pokerAtlas });
  mainSocket['lastPush'] = 0;
}

const enterMatch = (gameType: number, clock?: SteppedClock): Promise<TestRoom> =>
  TestRoom.open({
    ...(gameType === CHALLENGE ? { isChallenge: true } : { gameType }),
    seed: 3,
    ...(clock && { clock }),
  });

/** With computer players, and a card counter for everybody. */
async function openFriendRoom(hands: number, clock?: SteppedClock): Promise<TestRoom> {
  const room = await TestRoom.lobby(3, clock);
  const { net, uid } = room;
  await net.wait(
    socketSend.createFriendRoom({ gameType: FRIENDS, pCount: hands, multiple: 1, topMultiple: 32, recordCard: 1 }),
  );
  await net.run(0.5);
  model.inRoom = true;
  net.server.run(() => room.table.prepare(net.server.player(uid), true));
  return room;
}

class Table {
  private constructor(
    readonly stage: Stage,
    readonly room: TestRoom,
  ) {}

  static async open(gameType: number, hands = 12, clock?: SteppedClock): Promise<Table> {
    const stage = await openGame();
    // On a device of his own.
    storage.clear();
    const loading = res.load(R.common.intoRes(SpriteAtlas, 'poker/Poker'));
    await stage.run(0.1);
    const room = await (gameType === FRIENDS ? openFriendRoom(hands, clock) : enterMatch(gameType, clock));
    vi.spyOn(model, 'quitRoom').mockResolvedValue();
    model.pokerAtlas = (await loading).value!;
    const table = new Table(stage, room);
    await table.openRoom();
    return table;
  }

  private async openRoom(): Promise<void> {
    game.SCENE = Scene.Room;
    const opening = ui.open(RoomControl);
    await this.run(0.5);
    await opening;
  }

  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > 0.01; left -= 0.1) {
      await this.room.net.run(0.1);
      await this.stage.run(0.1);
    }
  }

  /** Only the screen goes on. */
  async look(): Promise<Record<string, string>> {
    await this.stage.run(REST);
    return seen();
  }

  until(event: string): Promise<void> {
    return this.room.follow(event, () => engine.step(0.1));
  }

  async comeBack(how: Mishap): Promise<void> {
    const isNewPage = how !== 'a cut' && how !== NEW_START;
    if (how === NEW_START || how === NEW_START_AND_PAGE) this.room.net.restart();
    if (isNewPage) {
      const read = NOTES.map((note) => [note, storage.get(note)] as const);
      ui.closeAs(UIDialog);
      ui.closeAs(RoomControl);
      await this.stage.run(0.1);
      // A page that loads anew had no time to note that a dialog closes.
      for (const [note, before] of read) storage.set(note, before);
      forgetAll();
      this.room.net.cut();
      if (how === 'a login on a second device') storage.clear();
      await this.room.net.wait(login.ins.phpLogin({ connect: 0 }));
    }
    await this.room.reconnect();
    if (isNewPage) await this.openRoom();
  }
}

test.each(cases)('game %i, %s times %i: the same table after %s', async (gameType, event, times, how) => {
  const table = await Table.open(gameType);
  for (let i = 0; i < times; i++) await table.until(event);
  const time = clock();
  const before = await table.look();
  await table.comeBack(how);
  // The clock of the doubling waits for the cards to turn.
  expect(time && Math.abs(clock() - time)).toBeLessThanOrEqual(MOMENT);
  expect(await table.look()).toEqual(before);
});

test.each<[string, number, string, Stack?]>([
  ['his lead', 10, 'S2C_FIRST_OUTCARDS', LEADS],
  ['the draw of a wild figure', 20, 'S2C_WHO_FIRST'],
])('who is back half a minute after %s sees what a new page shows', async (_, gameType, event, cards) => {
  const table = await Table.open(gameType);
  const { net } = table.room;
  if (cards) stack(net.server, GamePattern.CLASSIC, cards);
  await table.until(event);
  await table.run(1);
  net.down = true;
  net.cut();
  await net.run(30);
  net.down = false;
  await table.comeBack('a cut');
  const shown = await table.look();
  await table.comeBack('a reload');
  expect(shown).toEqual(await table.look());
});

test.each([
  ['S2C_WHO_FIRST', 'bid', 'NoSnatch'],
  ['S2C_OVER_JDZ', 'double', 'nodouble_node'],
])(
  'after %s, a choice lost with the line is asked for again, in the time that is left',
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
    await table.comeBack('a cut');
    expect(buttons()).toHaveProperty(button);
    expect(Math.abs(time - 3 - clock())).toBeLessThan(MOMENT);
  },
);

test.each([...MISHAPS, NEW_START_AND_PAGE] as const)(
  'the end of a hand that was missed is told after %s',
  async (how) => {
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
  },
);

test('who was cut off during the deal, and missed the hand, finds a clean table', async () => {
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
  await table.comeBack('a cut');
  expect(buttons()).not.toHaveProperty('btn_openDeal');
  expect(buttons()['Multiple_Label']!.label!.string).toBe(String(model.resultInfo.seats[0]!.multiple));
});

/** Cuts the line while the server can't know whether the end of the hand was heard. */
async function cutAtTheEnd(): Promise<Table> {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await table.until('S2C_END_GAME');
  net.down = true;
  net.cut();
  await table.run(4);
  expect(net.server.run(() => hasMissedEnd(net.server.player(uid)))).toBe(true);
  return table;
}

const watchAgain = (): void => {
  model.beginReplay();
  events.emit('S2C_PLAYBACK_INFO');
};

test.each<[string, Mishap, () => void]>([
  ['reads the result', 'a cut', () => {}],
  ['reads the result', NEW_START, () => {}],
  ['has closed the result', 'a cut', closeResult],
  ['has closed the result', NEW_START, closeResult],
  ['watches the hand again', 'a cut', watchAgain],
  ['watches the hand again', NEW_START, watchAgain],
])('who %s is not told of the same end after %s, and stays', async (_, mishap, act) => {
  const table = await cutAtTheEnd();
  act();
  await table.run(0.5);
  const state = () => [
    ui.stage.getComponentsInChildren(ResultPanelChange),
    TabelState.getMainStatus(),
    model.isReplay,
    ['btn_startgame', 'btn_lookcard', 'btn_cancelRoom'].filter((name) => name in buttons()),
  ];
  const before = state();
  table.room.listen();
  table.room.net.down = false;
  await table.comeBack(mishap);
  await table.run(2);
  expect(state()).toEqual(before);
  expect(model.quitRoom).not.toHaveBeenCalled();
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test('who has gone on without a line looks for players when it is back, and finds them', async () => {
  const table = await cutAtTheEnd();
  goNext();
  table.room.listen();
  table.room.net.down = false;
  await table.comeBack('a cut');
  expect([model.getNowCountInSeat(), 'btn_cancelRoom' in buttons()]).toEqual([1, true]);
  await table.until('S2C_START_GAME');
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test.each<[string, string, () => void]>([
  ['goes on', 'btn_next', () => {}],
  ['has closed the result and goes on', 'btn_startgame', closeResult],
])('who %s as his line goes, and is back after that hand, hears how it ended', async (_, button, act) => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  net.server.run(() => give(net.server.player(uid), { beans: 1_000_000 }));
  await readResult(table);
  act();
  await table.run(0.5);
  net.latency = 200;
  table.stage.tap(buttons()[button]!);
  // The server has heard him, and its answer is on the way.
  await net.run(0.3);
  Object.assign(net, { frozen: true, latency: 0 });
  const missed = table.room.table;
  while (missed.state.phase !== 'after') await net.run(1);
  net.frozen = false;
  table.room.listen();
  while (!mainSocket.isOnline) await table.comeBack('a cut');
  await table.run(4);
  expect([table.room.names.includes('S2C_END_GAME'), TabelState.getMainStatus()]).toEqual([true, GameState.GameOver]);
  // Nobody looks for players any more.
  expect(Object.keys(buttons())).not.toContain('node_matchTips');
});

test('who taps again and again without a line asks for one hand when it is back', async () => {
  const table = await cutAtTheEnd();
  closeResult();
  const sent = vi.spyOn(apc.mainSocket!, 'encodeData');
  for (let i = 0; i < 5; i++) {
    await table.run(1.2);
    table.stage.tap(buttons().btn_startgame!);
  }
  table.room.net.down = false;
  await table.comeBack('a cut');
  await table.until('S2C_START_GAME');
  expect(sent.mock.calls.filter(([request]) => String(request).includes('MATCH'))).toHaveLength(1);
});

test.each([...MISHAPS, NEW_START] as const)(
  'after the last card of friends and %s everybody and the ranking are there',
  async (mishap) => {
    const table = await Table.open(FRIENDS, 1);
    await table.until('S2C_END_GAME');
    await table.comeBack(mishap);
    await table.run(8);
    expect(Object.keys(seen()).filter((path) => /pre_playerItem.*lbl_name/.test(path))).toHaveLength(3);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRecordDialog);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  },
);

test('who reads the ranking of a series reads it again after a cut, and not once he has closed it', async () => {
  const table = await Table.open(FRIENDS, 1);
  await table.until('S2C_END_GAME');
  for (const mishap of [null, 'a cut', 'a cut'] as const) {
    if (mishap) await table.comeBack(mishap);
    await table.run(6);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  }
  ui.closeAs(GameRankDialog);
  for (const mishap of [null, 'a cut'] as const) {
    if (mishap) await table.comeBack(mishap);
    await table.run(4);
    expect([Object.keys(buttons()).includes('btn_prepare'), ui.getDialogs()]).toEqual([true, []]);
  }
});

/** A vote has ended the series, and the player reads how it stood. */
async function readStanding(): Promise<Table> {
  const table = await Table.open(FRIENDS);
  await comeTo('between two hands')(table);
  void socketSend.voteCloseRoom(0);
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  return table;
}

test('who reads how a series stood when a vote ended it goes on reading after a cut', async () => {
  const table = await readStanding();
  await table.comeBack('a cut');
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  expect(model.quitRoom).not.toHaveBeenCalled();
  ui.closeAs(GameRankDialog);
  await table.run(0.5);
  expect(model.quitRoom).toHaveBeenCalledOnce();
});

test('whose login ends while he reads how a series stood is not led into the lobby', async () => {
  const table = await readStanding();
  for (const layer of [RoomControl, GameRankDialog]) {
    ui.closeAs(layer);
    await table.run(0.5);
  }
  expect(model.quitRoom).not.toHaveBeenCalled();
});

test('a hand of friends that ended while the line was cut in the own turn leaves as little behind as a reload', async () => {
  const table = await Table.open(FRIENDS);
  const { net, table: present } = table.room;
  await table.until('S2C_FIRST_OUTCARDS');
  while (table.room.advice?.kind !== 'play') await table.run(0.1);
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.down = false;
  await table.comeBack('a cut');
  const shown = await table.look();
  await table.comeBack('a reload');
  expect(await table.look()).toEqual(shown);
});

test('who is back when his friends play the next hand sees nothing of the one that he left', async () => {
  const table = await Table.open(FRIENDS);
  const { net } = table.room;
  const present = table.room.table as FriendTable;
  await table.until('S2C_FIRST_OUTCARDS');
  const [, friend] = roomClassics.helper.player.view!.comp_playerItem;
  model.Seat[1]!.handPoker.total = 2;
  friend!.updateAlertLight();
  expect(friend!.nd_alertLight.active).toBe(true);
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.server.run(() => present['start']()); // the others didn't wait
  net.down = false;
  await table.comeBack('a cut');
  expect(model.curPlayCount).toBe(1);
  expect(model.Seat[1]!.handPoker.total).toBe(17);
  expect(friend!.nd_alertLight.active).toBe(false);
  await table.run(1);
  expect(Object.keys(buttons())).not.toContain('btn_prepare');
});

type Play = (table: Table) => Promise<void>;

/**
 * Without a guide, which comes once, the way to the jars, which depends on what the lobby has told, and the card that keeps
 * a streak, with the doll that makes room for it.
 */
const RESULT = /ResultPanel(?!.*(node_guide|btn_winBean|comp_resultConWinCrl|nd_doll))/;
const readResult: Play = async (table) => {
  await table.until('S2C_END_GAME');
  await table.run(8);
};

/** The first play that he has to pay for makes him bankrupt. */
const leaveOneCoin = ({ room: { net, uid } }: Table): void =>
  net.server.run(() => void (net.server.player(uid).data('purse').bloodCoins = 1));

const VOTE = /nd_vote|dissoluRoom/i;

/** Grabs in vain, loses much, with so many beans, and reads the result or what comes before it. */
const lose =
  (beans?: number): Play =>
  async (table) => {
    const { net, uid } = table.room;
    stack(net.server, GamePattern.CLASSIC, LOSES);
    net.server.run(() => {
      const player = net.server.player(uid);
      player.data('title').streak = 3;
      // Newcomers are offered no packs.
      player.data('profile').created = 0;
    });
    for (let bids = 0; bids < 2; bids++) await table.until('S2C_JDZ');
    table.room.act({ kind: 'bid', yes: true });
    await table.until('S2C_FIRST_OUTCARDS');
    if (beans) net.server.run(() => void (net.server.player(uid).data('purse').beans = beans));
    await readResult(table);
  };

/** Eight seconds into the replay, where it pauses. A page that loads anew goes on with it by itself. */
const watchHand: Play = async (table) => {
  if ('btn_replay' in buttons()) table.stage.tap(buttons().btn_replay!);
  await table.run(8);
  table.stage.tap(buttons().btnPause!);
};

/**
 * What lies before, between and after the cards, and the nodes in which somebody who comes back sees that. `again` is what
 * a new page has to be asked for once more.
 */
const MOMENTS: [moment: string, gameType: number, nodes: RegExp, come: Play, again?: Play][] = [
  ['players are looked for', 10, /cancelRoom/, () => Promise.resolve()],
  ['players are looked for in a round', CHALLENGE, /cancelRoom/, () => Promise.resolve()],
  [
    'a player of the blood game decides whether to go on',
    BLOOD,
    /./,
    async (table) => {
      leaveOneCoin(table);
      await table.until('S2C_BANKRUPTCY');
    },
  ],
  [
    'the last heart may come back',
    CHALLENGE,
    /ResultPanel_tl.*btn_(?!know|winBean)/,
    async (table) => {
      const { server } = table.room.net;
      const round = server.run(() => server.player(table.room.uid).data('challenge').round!);
      Object.assign(round, { hearts: 1, losses: 1 });
      stack(server, GamePattern.CLASSIC, LOSES);
      await table.until('S2C_END_GAME');
      await table.run(8);
    },
  ],
  ['a result is read', 10, RESULT, readResult],
  ['a ranked result is read', 1, RESULT, readResult],
  [
    'a result is read whose reward was taken',
    10,
    RESULT,
    async (table) => {
      await readResult(table);
      await table.room.net.wait(socketSend.getProp(model.resultInfo.propType, model.gametype));
    },
  ],
  [
    'a result is read whose streak was saved',
    10,
    RESULT,
    async (table) => {
      await lose()(table);
      table.stage.tap(buttons().btn_conWinUse!);
      await table.run(1);
    },
  ],
  ['lost beans are offered back', 10, /bounsDialog/, lose(30_000)],
  [
    'a heart has come back',
    CHALLENGE,
    /ResultPanel_tl.*(btn_(?!know|winBean)|heart|label_lose)/,
    async (table) => {
      await comeTo('the last heart')(table);
      await table.room.net.wait(socketSend.requestBuyRevive());
      await table.run(1);
    },
  ],
  ['a result of the challenge is read', CHALLENGE, RESULT, readResult],
  ['the payments and places of a blood game are read', BLOOD, /bloodEnd|water/i, readResult],
  [
    'the prizes of a new title are shown',
    10,
    /RewardDialog(?!.*nd_stars)/,
    async (table) => {
      const { net, uid } = table.room;
      stack(net.server, GamePattern.CLASSIC, WINS);
      net.server.run(() => Object.assign(net.server.player(uid).data('title'), { imprint: 1, score: 44 }));
      await readResult(table);
    },
  ],
  [
    'a hand is watched again',
    10,
    /./,
    async (table) => {
      await readResult(table);
      await watchHand(table);
    },
    watchHand,
  ],
  [
    'friends are asked whether to end the series',
    FRIENDS,
    VOTE,
    async (table) => {
      const { room } = table;
      const friend = new Guest(room.net.server, 'friend');
      friend.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode: room.table.number, gameType: FRIENDS });
      friend.send('common', 'C2S_VIZ_PREPARE', { type: 1, gameType: FRIENDS });
      await table.until('S2C_START_GAME');
      friend.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
      await table.until('S2C_VOTE_CLOSE_ROOM');
    },
  ],
  [
    'friends are between two hands',
    FRIENDS,
    /friendPrepare|lbl_name|lbl_beanCount/,
    async (table) => {
      await table.until('S2C_END_GAME');
      await table.run(8);
      ui.closeAs(GameRecordDialog);
    },
  ],
];

/** Whose hand a new start of the server ends. */
const IN_A_HAND = /decides|end the series/;
const AFTER_A_HAND = /read|heart|lost beans|prizes/;

const comeTo = (name: string): Play => MOMENTS.find(([moment]) => moment.includes(name))![3];

test.each(
  MOMENTS.flatMap(([moment, ...how]) =>
    [
      ...MISHAPS,
      ...(IN_A_HAND.test(moment) ? [] : ([NEW_START] as const)),
      ...(AFTER_A_HAND.test(moment) ? ([NEW_START_AND_PAGE] as const) : []),
    ].map((mishap): [string, Mishap, number, RegExp, Play, Play?] => [moment, mishap, ...how]),
  ),
)('while %s: the same after %s', async (_, mishap, gameType, nodes, come, again) => {
  const table = await Table.open(gameType);
  await come(table);
  const look = async () => Object.entries(await table.look()).filter(([path]) => nodes.test(path));
  const before = await look();
  await table.comeBack(mishap);
  const isNewPage = mishap !== 'a cut' && mishap !== NEW_START;
  const goesOn = again && mishap === 'a reload';
  if ((again && !goesOn) || /ResultPanel|Dialog/.test(nodes.source)) await table.run(8);
  if (again && isNewPage) await again(table);
  expect(before).not.toEqual([]);
  expect(await look()).toEqual(before);
});

test.each([
  ['btn_multipleGet', 2],
  ['btn_normalGet', 1],
])(
  'the prizes of a new title still wait after a reload: %s brings them %i times, and no more',
  async (button, times) => {
    const table = await Table.open(10);
    const beans = () =>
      table.room.net.server.run(() => table.room.net.server.player(table.room.uid).data('purse').beans);
    await comeTo('new title')(table);
    const before = beans();
    await table.comeBack('a reload');
    await table.run(8);
    table.stage.tap(buttons()[button]!);
    await table.run(5);
    expect(beans() - before).toBe((times - 1) * 125_000);
    await table.comeBack('a reload');
    await table.run(8);
    expect(buttons()).not.toHaveProperty(button);
    expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  },
);

test.each<[string, Mishap, Play]>([
  ['a result that is told again', 'a reload', () => Promise.resolve()],
  [
    'a score that comes back',
    'a cut',
    async () => void ui.stage.getComponentsInChildren(ResultTitleScore)[0]!.getBackScore(),
  ],
])('%s after the end of its season leaves the title as it is now', async (_, mishap, act) => {
  const { end } = seasonAt(new SteppedClock().now());
  const table = await Table.open(10, 12, new SteppedClock(end - 4 * 60_000));
  const { net, uid } = table.room;
  const title = () => net.server.run(() => ({ ...net.server.player(uid).data('title') }));
  net.server.run(() => Object.assign(net.server.player(uid).data('title'), { level: 20, imprint: 2, best: 20 }));
  await lose()(table);
  net.clock.advance(end - net.clock.now());
  await table.comeBack(mishap);
  await table.run(8);
  const before = title();
  await act(table);
  await table.run(5);
  const { level, imprint } = title();
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  expect([user.titleLevel, user.titlePrint, before.level]).toEqual([level, imprint, level]);
  expect(level).toBeLessThan(20);
});

test('a result that was closed does not come again', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await readResult(table);
  closeResult();
  await table.run(1);
  expect(net.server.run(() => hasMissedEnd(net.server.player(uid)))).toBe(false);
});

test('offers heavily lost beans back once, for nothing, and again after a reload until that is answered', async () => {
  const table = await Table.open(10);
  await lose(30_000)(table);
  const questions = () => ui.getDialogs().map(({ node }) => node.name);
  expect(questions()).toEqual(['bounsDialog']);
  await table.comeBack('a reload');
  await table.run(8);
  expect(questions()).toEqual(['bounsDialog']);
  table.stage.tap(buttons().btn_close!);
  await table.run(5);
  await table.comeBack('a reload');
  await table.run(8);
  expect(questions()).toEqual([]);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
});

test('a look that was taken beside a result of the challenge is not offered again after a reload', async () => {
  const table = await Table.open(CHALLENGE);
  await readResult(table);
  const offered = [];
  for (let i = 0; i < 2; i++) {
    offered.push('btn_func' in buttons());
    await table.room.net.wait(socketSend.getProp(HandOffer.BottomCards, model.gametype));
    await table.comeBack('a reload');
    await table.run(8);
  }
  expect(offered).toEqual([true, false]);
});

test('a pack that an earlier page has paid for ends all that offers the lost beans', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await lose(30_000)(table);
  await table.comeBack('a reload');
  await table.run(8);
  expect(ui.getDialogs().map(({ node }) => node.name)).toEqual(['bounsDialog']);
  net.server.run(() => {
    const player = net.server.player(uid);
    net.server.catalogue.get(3200)!.deliver(player, undefined, player.data('payOne').losses[0]);
  });
  await table.run(5);
  expect(ui.getDialogs().map(({ node }) => node.name)).toEqual([]);
  expect(model.resultInfo.propType).toBe(HandOffer.Draw);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
});

test('beans that a video has brought back come also when the page closes before the answer whether to share', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  stack(net.server, GamePattern.CLASSIC, LOSES);
  const beans = () => net.server.run(() => net.server.player(uid).data('purse').beans);
  await readResult(table);
  const before = beans();
  const lost = net.server.run(() => net.server.player(uid).data('offer').amount);
  void ui.waitsOpen(BounsAddDialog, { orgFun: () => {} });
  await table.run(1);
  await table.comeBack('a reload');
  await table.run(8);
  expect([lost > 0, beans() - before]).toEqual([true, lost]);
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  await table.comeBack('a reload');
  await table.run(8);
  expect(beans() - before).toBe(lost);
});

test('beans that a video has brought back come also after a reload when the connection is away as their dialog closes', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  const { net, uid } = table.room;
  const beans = () => net.server.run(() => net.server.player(uid).data('purse').beans);
  await lose()(table);
  const before = beans();
  const lost = net.server.run(() => net.server.player(uid).data('offer').amount);
  table.stage.tap(ui.get(BounsDialog)!.btn_get);
  await table.run(1);
  net.down = true;
  net.cut();
  table.stage.tap(ui.get(BounsAddDialog)!.btn_close);
  await table.run(25);
  expect(beans()).toBe(before);
  net.down = false;
  await table.comeBack('a reload');
  await table.run(8);
  expect([lost > 0, beans() - before]).toEqual([true, lost]);
});

test('lost beans that a video has brought back come also when the player goes on before a slow answer', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  const { net, uid } = table.room;
  const player = () => net.server.player(uid);
  const beans = () => net.server.run(() => player().data('purse').beans);
  net.server.run(() => Object.assign(player().data('title'), { level: 5, imprint: 1, score: 30 }));
  await lose(3_000_000)(table);
  const before = beans();
  const { amount, title } = net.server.run(() => player().data('offer'));
  net.latency = 2000;
  table.stage.tap(buttons().btn_getprop!);
  await net.run(0.3);
  table.stage.tap(buttons().btn_next!);
  await net.run(8);
  expect([title !== null, table.room.table.state.phase, beans() - before]).toEqual([true, 'hand', amount]);
});

test('who closes the question and goes on before a slow answer for his lost beans finds the next hand uncovered', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation((_, { listener } = {}) => listener?.onFinish?.(true, 0));
  const table = await Table.open(10);
  await lose()(table);
  model.bounsReward.reward.mReward = 0;
  const { btn_get, btn_close } = ui.get(BounsDialog)!;
  table.room.net.latency = 1500;
  table.stage.tap(btn_get);
  await table.run(0.3);
  table.stage.tap(btn_close);
  await table.run(0.3);
  table.stage.tap(buttons().btn_next!);
  await table.run(8);
  expect(table.room.names).toContain('S2C_ADD_REWARD');
  expect([table.room.table.state.phase, ui.stage.getComponentsInChildren(ResultPanelChange)]).toEqual(['hand', []]);
});

test.each([2000, 3200])(
  'who ends the search %i ms after it began, at a moment without answers, is left in peace',
  async (wait) => {
    const table = await Table.open(10);
    const { net } = table.room;
    vi.mocked(model.quitRoom).mockRestore();
    const leaving = vi.spyOn(model, 'toHall').mockReturnValue(new Promise(() => {})); // the lobby loads
    await readResult(table);
    net.latency = 3300;
    table.stage.tap(buttons().btn_next!);
    await table.run(0.1);
    net.latency = 20;
    await table.run(wait / 2000); // screen and network take turns
    table.stage.tap(buttons().btn_cancelRoom!);
    await table.run(4);
    expect([leaving.mock.calls.length, tableOf(net.server, table.room.uid)]).toEqual([1, undefined]);
  },
);

test('who pays for the last heart goes on with his round, whatever he taps before a slow answer', async () => {
  const table = await Table.open(CHALLENGE);
  const { net, uid } = table.room;
  const player = () => net.server.player(uid);
  net.server.run(() => give(player(), { diamonds: 100 }));
  await comeTo('the last heart')(table);
  ui.closeAs(UIDialog);
  await table.run(1);
  for (const button of ['btn_know', 'btn_revive']) {
    if (button in buttons()) table.stage.tap(buttons()[button]!);
    await table.run(1);
  }
  net.latency = 1500;
  const { btn_common_sure, btn_close } = ui.get(TipsDialog)!;
  table.stage.tap(btn_common_sure);
  await table.run(0.3);
  table.stage.tap(btn_close);
  await table.run(0.3);
  table.stage.tap(buttons().btn_nextgame!);
  await table.run(5);
  expect(net.server.run(() => player().data('challenge').round)).toMatchObject({ hearts: 1, revives: 1 });
});

test.each<[string, Play]>([
  ['play', (table) => table.until('S2C_FIRST_OUTCARDS')],
  ['are asked whether to end the series', comeTo('end the series')],
])('friends who %s get ready again after a new start of the server', async (_, come) => {
  const table = await Table.open(FRIENDS);
  await come(table);
  await table.comeBack(NEW_START);
  const seen = await table.look();
  expect(Object.values(seen).join()).toContain('准备 at');
  expect(Object.keys(seen).filter((path) => VOTE.test(path))).toEqual([]);
});

/** What a hand can change. */
const owned = ({ room }: Table): unknown =>
  room.net.server.run(() => {
    const player = room.net.server.player(room.uid);
    return structuredClone([player.data('purse'), player.data('title'), player.data('career').games]);
  });

/** Each game has its turn at another stage. */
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
])(
  'game %i, %s times %i: a new start of the server costs nothing, and the player hears of it',
  async (gameType, event, times) => {
    const table = await Table.open(gameType);
    if (event === 'S2C_BANKRUPTCY') leaveOneCoin(table);
    const before = owned(table);
    await reach(event, times)(table);
    await table.comeBack(NEW_START);
    await table.run(1);
    expect(owned(table)).toEqual(before);
    expect(model.quitRoom).toHaveBeenCalledOnce();
  },
);

/** A stage of a hand and its end, or another moment and what follows it. */
const NIGHTS: [moment: string, gameType: number, come: Play, goOn: Play][] = [
  ...turns.map(([gameType, event, times]): (typeof NIGHTS)[number] => [
    `${event} times ${times}`,
    gameType,
    reach(event, times),
    (table) => table.until('S2C_END_GAME'),
  ]),
  ...MOMENTS.map(([moment, gameType, , come]): (typeof NIGHTS)[number] => [
    moment,
    gameType,
    come,
    (table) => table.run(5),
  ]),
];

test.each(NIGHTS)('midnight changes nothing: %s, game %i', async (_, gameType, come, goOn) => {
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
