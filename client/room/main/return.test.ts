// After an interruption, the player sees the same as without it: the whole table, node by node, at each stage.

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

/** Stages of a hand: an event, and how often it has come. */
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
/** The blood game has no bidding. */
const BIDS: readonly string[] = ['S2C_JDZ', 'S2C_OVER_JDZ'];
const INTERRUPTIONS = ['a reload', 'a reconnect', 'a login on a second device'] as const;
const RESTART = 'a server restart';
const RESTART_AND_RELOAD = 'a server restart and a reload';
type Interruption = (typeof INTERRUPTIONS)[number] | typeof RESTART | typeof RESTART_AND_RELOAD;
const cases = GAMES.flatMap((gameType, game) =>
  STAGES.filter(([event]) => gameType !== BLOOD || !BIDS.includes(event)).map(
    ([event, times], i) => [gameType, event, times, INTERRUPTIONS[(game + i) % INTERRUPTIONS.length]!] as const,
  ),
);

/** Storage keys that a page writes when a dialog or a replay ends. */
const NOTES = ['seenEnd'] as const;

/** Time after which nothing on the table moves any more. */
const REST_SECONDS = 8;
const FAINT = 5;
/** How far clocks may differ: a reconnect takes time, and so does the turn of a card. */
const TOLERANCE_SECONDS = 3;

/** Pieces that fall at random. */
const CONFETTI = /^scrap_/;

/** Every visible picture and text, with its place. Of clocks it only tells that they run. */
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

/** Seconds on the table's clock; 0 without one. */
const clock = (): number => Math.max(0, ...ui.stage.getComponentsInChildren(ClockSetTime).map(timeOf));
const timeOf = ({ node, TimeLabel }: ClockSetTime): number => (node.activeInHierarchy ? Number(TimeLabel.string) : 0);

/** All active nodes on the table, by name. */
function buttons(node: Node = ui.stage, into: Record<string, Node> = {}): Record<string, Node> {
  if (!node.active) return into;
  into[node.name] = node;
  for (const child of node.children) buttons(child, into);
  return into;
}

/** Resets the client to the state of a page that has just loaded. */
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

/** With bots, and a card counter for everybody. */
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
    // Each test begins on a new device.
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

  /** Only the screen advances, not the server. */
  async look(): Promise<Record<string, string>> {
    await this.stage.run(REST_SECONDS);
    return seen();
  }

  until(event: string): Promise<void> {
    return this.room.follow(event, () => engine.step(0.1));
  }

  async comeBack(how: Interruption): Promise<void> {
    const isNewPage = how !== 'a reconnect' && how !== RESTART;
    if (how === RESTART || how === RESTART_AND_RELOAD) this.room.net.restart();
    if (isNewPage) {
      const read = NOTES.map((note) => [note, storage.get(note)] as const);
      ui.closeAs(UIDialog);
      ui.closeAs(RoomControl);
      await this.stage.run(0.1);
      // The reloaded page had no time to note that a dialog closed.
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

/** Drops the connection when the server can't know whether the client received the end of the hand. */
async function disconnectAtTheEnd(): Promise<Table> {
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

test.each<[string, Interruption, () => void]>([
  ['reads the result', 'a reconnect', () => {}],
  ['reads the result', RESTART, () => {}],
  ['has closed the result', 'a reconnect', closeResult],
  ['has closed the result', RESTART, closeResult],
  ['watches the hand again', 'a reconnect', watchAgain],
  ['watches the hand again', RESTART, watchAgain],
])('does not repeat the end of the hand to a player who %s, after %s', async (_, interruption, act) => {
  const table = await disconnectAtTheEnd();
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
  await table.comeBack(interruption);
  await table.run(2);
  expect(state()).toEqual(before);
  expect(model.quitRoom).not.toHaveBeenCalled();
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test('requests the next hand after the reconnect when the player tapped for it offline', async () => {
  const table = await disconnectAtTheEnd();
  goNext();
  table.room.listen();
  table.room.net.down = false;
  await table.comeBack('a reconnect');
  expect([model.getNowCountInSeat(), 'btn_cancelRoom' in buttons()]).toEqual([1, true]);
  await table.until('S2C_START_GAME');
  expect(table.room.names).not.toContain('S2C_END_GAME');
});

test.each<[string, string, () => void]>([
  ['goes on', 'btn_next', () => {}],
  ['has closed the result and goes on', 'btn_startgame', closeResult],
])('shows the result of a missed hand to a player who %s as the connection drops', async (_, button, act) => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  net.server.run(() => give(net.server.player(uid), { beans: 1_000_000 }));
  await readResult(table);
  act();
  await table.run(0.5);
  net.latency = 200;
  table.stage.tap(buttons()[button]!);
  // The server has received the request, and its reply is on the way.
  await net.run(0.3);
  Object.assign(net, { frozen: true, latency: 0 });
  const missed = table.room.table;
  while (missed.state.phase !== 'after') await net.run(1);
  net.frozen = false;
  table.room.listen();
  while (!mainSocket.isOnline) await table.comeBack('a reconnect');
  await table.run(4);
  expect([table.room.names.includes('S2C_END_GAME'), TabelState.getMainStatus()]).toEqual([true, GameState.GameOver]);
  // Matchmaking has ended.
  expect(Object.keys(buttons())).not.toContain('node_matchTips');
});

test('requests one hand after the reconnect, however often the player tapped before', async () => {
  const table = await disconnectAtTheEnd();
  closeResult();
  const sent = vi.spyOn(apc.mainSocket!, 'encodeData');
  for (let i = 0; i < 5; i++) {
    await table.run(1.2);
    table.stage.tap(buttons().btn_startgame!);
  }
  table.room.net.down = false;
  await table.comeBack('a reconnect');
  await table.until('S2C_START_GAME');
  expect(sent.mock.calls.filter(([request]) => String(request).includes('MATCH'))).toHaveLength(1);
});

test.each([...INTERRUPTIONS, RESTART] as const)(
  'shows all friends and the ranking at the end of a series, after %s',
  async (interruption) => {
    const table = await Table.open(FRIENDS, 1);
    await table.until('S2C_END_GAME');
    await table.comeBack(interruption);
    await table.run(8);
    expect(Object.keys(seen()).filter((path) => /pre_playerItem.*lbl_name/.test(path))).toHaveLength(3);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRecordDialog);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  },
);

test('shows the ranking of a series again after a reconnect, until the player has closed it', async () => {
  const table = await Table.open(FRIENDS, 1);
  await table.until('S2C_END_GAME');
  for (const interruption of [null, 'a reconnect', 'a reconnect'] as const) {
    if (interruption) await table.comeBack(interruption);
    await table.run(6);
    ui.closeAs(GameRecordDialog);
    await table.run(2);
    expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  }
  ui.closeAs(GameRankDialog);
  for (const interruption of [null, 'a reconnect'] as const) {
    if (interruption) await table.comeBack(interruption);
    await table.run(4);
    expect([Object.keys(buttons()).includes('btn_prepare'), ui.getDialogs()]).toEqual([true, []]);
  }
});

/** A vote has ended the series, and the player reads the final ranking. */
async function readStanding(): Promise<Table> {
  const table = await Table.open(FRIENDS);
  await comeTo('between two hands')(table);
  void socketSend.voteCloseRoom(0);
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  return table;
}

test('keeps the final ranking after a vote open during a reconnect', async () => {
  const table = await readStanding();
  await table.comeBack('a reconnect');
  await table.run(3);
  expect(ui.getDialogs().at(-1)).toBeInstanceOf(GameRankDialog);
  expect(model.quitRoom).not.toHaveBeenCalled();
  ui.closeAs(GameRankDialog);
  await table.run(0.5);
  expect(model.quitRoom).toHaveBeenCalledOnce();
});

test('does not lead to the lobby when the session ends while the ranking is open', async () => {
  const table = await readStanding();
  for (const layer of [RoomControl, GameRankDialog]) {
    ui.closeAs(layer);
    await table.run(0.5);
  }
  expect(model.quitRoom).not.toHaveBeenCalled();
});

test('clears a missed hand of friends after a reconnect as a reload does', async () => {
  const table = await Table.open(FRIENDS);
  const { net, table: present } = table.room;
  await table.until('S2C_FIRST_OUTCARDS');
  while (table.room.advice?.kind !== 'play') await table.run(0.1);
  net.down = true;
  net.cut();
  while (present.state.phase === 'hand') await net.run(1);
  net.down = false;
  await table.comeBack('a reconnect');
  const shown = await table.look();
  await table.comeBack('a reload');
  expect(await table.look()).toEqual(shown);
});

test('shows nothing of a missed hand when the friends are already playing the next one', async () => {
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
  net.server.run(() => present['start']()); // the other friends start without this player
  net.down = false;
  await table.comeBack('a reconnect');
  expect(model.curPlayCount).toBe(1);
  expect(model.Seat[1]!.handPoker.total).toBe(17);
  expect(friend!.nd_alertLight.active).toBe(false);
  await table.run(1);
  expect(Object.keys(buttons())).not.toContain('btn_prepare');
});

type Play = (table: Table) => Promise<void>;

/**
 * Leaves out what may differ after a reload: the guide, which shows once; the button to the jars, which depends on the
 * lobby's data; the card that saves a streak, and the doll that makes room for it.
 */
const RESULT = /ResultPanel(?!.*(node_guide|btn_winBean|comp_resultConWinCrl|nd_doll))/;
const readResult: Play = async (table) => {
  await table.until('S2C_END_GAME');
  await table.run(8);
};

/** The first play that the player has to pay for brings bankruptcy. */
const leaveOneCoin = ({ room: { net, uid } }: Table): void =>
  net.server.run(() => void (net.server.player(uid).data('purse').bloodCoins = 1));

const VOTE = /nd_vote|dissoluRoom/i;

/** Bids in vain and loses much, with this number of beans. Then waits for the result, or the offer before it. */
const lose =
  (beans?: number): Play =>
  async (table) => {
    const { net, uid } = table.room;
    stack(net.server, GamePattern.CLASSIC, LOSES);
    net.server.run(() => {
      const player = net.server.player(uid);
      player.data('title').streak = 3;
      // New players are offered no packs.
      player.data('profile').created = 0;
    });
    for (let bids = 0; bids < 2; bids++) await table.until('S2C_JDZ');
    table.room.act({ kind: 'bid', yes: true });
    await table.until('S2C_FIRST_OUTCARDS');
    if (beans) net.server.run(() => void (net.server.player(uid).data('purse').beans = beans));
    await readResult(table);
  };

/** Pauses the replay after eight seconds. After a reload the replay continues by itself. */
const watchHand: Play = async (table) => {
  if ('btn_replay' in buttons()) table.stage.tap(buttons().btn_replay!);
  await table.run(8);
  table.stage.tap(buttons().btnPause!);
};

/**
 * Moments before, between and after the hands, with the nodes in which a returning player sees them. `again` is what has to
 * be repeated on a new page.
 */
const MOMENTS: [moment: string, gameType: number, nodes: RegExp, come: Play, again?: Play][] = [
  ['matchmaking', 10, /cancelRoom/, () => Promise.resolve()],
  ['matchmaking in the stamina challenge', CHALLENGE, /cancelRoom/, () => Promise.resolve()],
  [
    'the choice of a bankrupt player in the blood game',
    BLOOD,
    /./,
    async (table) => {
      leaveOneCoin(table);
      await table.until('S2C_BANKRUPTCY');
    },
  ],
  [
    'the offer of the last heart',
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
  ['a result', 10, RESULT, readResult],
  ['a ranked result', 1, RESULT, readResult],
  [
    'a result with a taken reward',
    10,
    RESULT,
    async (table) => {
      await readResult(table);
      await table.room.net.wait(socketSend.getProp(model.resultInfo.propType, model.gametype));
    },
  ],
  [
    'a result with a saved streak',
    10,
    RESULT,
    async (table) => {
      await lose()(table);
      table.stage.tap(buttons().btn_conWinUse!);
      await table.run(1);
    },
  ],
  ['the offer of lost beans', 10, /bounsDialog/, lose(30_000)],
  [
    'a result with a bought heart',
    CHALLENGE,
    /ResultPanel_tl.*(btn_(?!know|winBean)|heart|label_lose)/,
    async (table) => {
      await comeTo('the last heart')(table);
      await table.room.net.wait(socketSend.requestBuyRevive());
      await table.run(1);
    },
  ],
  ['a result of the stamina challenge', CHALLENGE, RESULT, readResult],
  ['the payments and places of a blood game', BLOOD, /bloodEnd|water/i, readResult],
  [
    'the prizes of a new title',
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
    'a replay',
    10,
    /./,
    async (table) => {
      await readResult(table);
      await watchHand(table);
    },
    watchHand,
  ],
  [
    'the vote to end the series',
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
    'the table of friends between two hands',
    FRIENDS,
    /friendPrepare|lbl_name|lbl_beanCount/,
    async (table) => {
      await table.until('S2C_END_GAME');
      await table.run(8);
      ui.closeAs(GameRecordDialog);
    },
  ],
];

/** Moments within a hand, which a server restart ends. */
const IN_A_HAND = /bankrupt|end the series/;
const AFTER_A_HAND = /result|heart|lost beans|payments|prizes/;

const comeTo = (name: string): Play => MOMENTS.find(([moment]) => moment.includes(name))![3];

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

test.each([
  ['btn_multipleGet', 2],
  ['btn_normalGet', 1],
])('keeps the prizes of a new title after a reload: %s grants them %i times, and no more', async (button, times) => {
  const table = await Table.open(10);
  const beans = () => table.room.net.server.run(() => table.room.net.server.player(table.room.uid).data('purse').beans);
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
});

test.each<[string, Interruption, Play]>([
  ['a repeated result', 'a reload', () => Promise.resolve()],
  [
    'a returned score',
    'a reconnect',
    async () => void ui.stage.getComponentsInChildren(ResultTitleScore)[0]!.getBackScore(),
  ],
])('keeps the title of the new season after %s from the old one', async (_, interruption, act) => {
  const { end } = seasonAt(new SteppedClock().now());
  const table = await Table.open(10, 12, new SteppedClock(end - 4 * 60_000));
  const { net, uid } = table.room;
  const title = () => net.server.run(() => ({ ...net.server.player(uid).data('title') }));
  net.server.run(() => Object.assign(net.server.player(uid).data('title'), { level: 20, imprint: 2, best: 20 }));
  await lose()(table);
  net.clock.advance(end - net.clock.now());
  await table.comeBack(interruption);
  await table.run(8);
  const before = title();
  await act(table);
  await table.run(5);
  const { level, imprint } = title();
  expect(ui.stage.getComponentsInChildren(ResultPanelChange)).toHaveLength(1);
  expect([user.titleLevel, user.titlePrint, before.level]).toEqual([level, imprint, level]);
  expect(level).toBeLessThan(20);
});

test('does not show a closed result again', async () => {
  const table = await Table.open(10);
  const { net, uid } = table.room;
  await readResult(table);
  closeResult();
  await table.run(1);
  expect(net.server.run(() => hasMissedEnd(net.server.player(uid)))).toBe(false);
});

test('offers to return large losses for free once, and again after a reload until the player has answered', async () => {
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

test('does not offer a second look at the bottom cards after a reload in the challenge', async () => {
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

test('ends all offers of the lost beans when a pack that was paid on an earlier page arrives', async () => {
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

test('returns beans earned with a video when the page reloads before the player has decided on sharing', async () => {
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

test('returns beans earned with a video after a reload when they were claimed without a connection', async () => {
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

test('returns beans earned with a video when the player goes on before a slow reply', async () => {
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

test('keeps the next hand uncovered when the player closes the offer and goes on before a slow reply', async () => {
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

test.each([2000, 3200])('lets a player leave who cancels matchmaking after %i ms without a reply', async (wait) => {
  const table = await Table.open(10);
  const { net } = table.room;
  vi.mocked(model.quitRoom).mockRestore();
  const leaving = vi.spyOn(model, 'toHall').mockReturnValue(new Promise(() => {})); // the lobby loads
  await readResult(table);
  net.latency = 3300;
  table.stage.tap(buttons().btn_next!);
  await table.run(0.1);
  net.latency = 20;
  await table.run(wait / 2000); // screen and network advance in turns
  table.stage.tap(buttons().btn_cancelRoom!);
  await table.run(4);
  expect([leaving.mock.calls.length, tableOf(net.server, table.room.uid)]).toEqual([1, undefined]);
});

test('continues the round with a bought heart, whatever the player taps before a slow reply', async () => {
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
])('asks friends who %s to get ready again after a server restart', async (_, come) => {
  const table = await Table.open(FRIENDS);
  await come(table);
  await table.comeBack(RESTART);
  const seen = await table.look();
  expect(Object.values(seen).join()).toContain('准备 at');
  expect(Object.keys(seen).filter((path) => VOTE.test(path))).toEqual([]);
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
