// Moments of a hand and around it, and the interruptions after which players come back to them.

import { vi } from 'vitest';
import { engine, type Node, RichText, SpriteAtlas } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import '#client/room/index.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import type { Stage } from '#engine/testing.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { SteppedClock } from '../../../../server/clock.ts';
import { Guest } from '../../../../server/guest.ts';
import { LOSES, stack, WINS } from '../../../../server/tables/testing.ts';
import { GameRecordDialog } from '../../openRoom/records/GameRecordDialog.ts';
import { TestRoom } from '../../testing.ts';
import { RoomControl } from '../main/RoomControl.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { RData, model } from '../tableinfo/RData.ts';
import { ClockSetTime } from '../ui/ClockSetTime.ts';

/** Stages of a hand: an event, and how often it has come. */
export const STAGES = [
  ['S2C_START_GAME', 1],
  ['S2C_WHO_FIRST', 1],
  ['S2C_JDZ', 1],
  ['S2C_OVER_JDZ', 1],
  ['S2C_MULTIPLE', 2],
  ['S2C_FIRST_OUTCARDS', 1],
  ['S2C_CARDS_OUT', 2],
  ['S2C_CARDS_OUT', 8],
] as const;
export const BLOOD = 30;
export const CHALLENGE = 60;
export const FRIENDS = 100;
export const GAMES = [1, 10, 20, BLOOD, 40, 50, CHALLENGE, 70, FRIENDS];
/** The blood game has no bidding. */
export const BIDS: readonly string[] = ['S2C_JDZ', 'S2C_OVER_JDZ'];
export const INTERRUPTIONS = ['a reload', 'a reconnect', 'a login on a second device'] as const;
export const RESTART = 'a server restart';
export const RESTART_AND_RELOAD = 'a server restart and a reload';
export type Interruption = (typeof INTERRUPTIONS)[number] | typeof RESTART | typeof RESTART_AND_RELOAD;

/** Storage keys that a page writes when a dialog or a replay ends. */
const NOTES = ['seenEnd'] as const;

/** Time after which nothing on the table moves any more. */
const REST_SECONDS = 8;
const FAINT = 5;

/** Pieces that fall at random. */
const CONFETTI = /^scrap_/;

/** Every visible picture and text, with its place. Of clocks it only tells that they run. */
export function seen(node: Node = ui.stage, path = '', into: Record<string, string> = {}): Record<string, string> {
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
export const clock = (): number => Math.max(0, ...ui.stage.getComponentsInChildren(ClockSetTime).map(timeOf));
const timeOf = ({ node, TimeLabel }: ClockSetTime): number => (node.activeInHierarchy ? Number(TimeLabel.string) : 0);

/** All active nodes on the table, by name. */
export function buttons(node: Node = ui.stage, into: Record<string, Node> = {}): Record<string, Node> {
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

export class Table {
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

export type Play = (table: Table) => Promise<void>;

/**
 * Leaves out what may differ after a reload: the guide, which shows once; the button to the jars, which depends on the
 * lobby's data; the card that saves a streak, and the doll that makes room for it.
 */
const RESULT = /ResultPanel(?!.*(node_guide|btn_winBean|comp_resultConWinCrl|nd_doll))/;
export const readResult: Play = async (table) => {
  await table.until('S2C_END_GAME');
  await table.run(8);
};

/** The first play that the player has to pay for brings bankruptcy. */
export const leaveOneCoin = ({ room: { net, uid } }: Table): void =>
  net.server.run(() => void (net.server.player(uid).data('purse').bloodCoins = 1));

export const VOTE = /nd_vote|dissoluRoom/i;

/** Bids and loses the hand with this number of beans. Then waits for the result, or the offer before it. */
export const lose =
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
export const MOMENTS: [moment: string, gameType: number, nodes: RegExp, come: Play, again?: Play][] = [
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
export const IN_A_HAND = /bankrupt|end the series/;
export const AFTER_A_HAND = /result|heart|lost beans|payments|prizes/;

export const comeTo = (name: string): Play => MOMENTS.find(([moment]) => moment.includes(name))![3];
