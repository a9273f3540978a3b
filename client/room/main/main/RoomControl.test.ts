// The card room from its opening on, hand after hand, against the real server.

import { isDeepStrictEqual } from 'node:util';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test, vi } from 'vitest';
import { engine, type Node, SpriteAtlas, SpriteFrame, Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { SkinInfo } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { pool as listeners } from '#client/framework/event/listener.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame, standIn } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { TestRoom } from '#client/room/testing.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import '#client/room/index.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Stage } from '#engine/testing.ts';
import { Scene } from '#protocol/numbers.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { model } from '../tableinfo/RData.ts';
import { RoomControl } from './RoomControl.ts';

const picture = (): SpriteFrame => new SpriteFrame(new Texture(null, 1, 1));

/** An open card room with its server. */
class OpenRoom {
  private constructor(
    readonly stage: Stage,
    readonly room: TestRoom,
    readonly view: RoomControl,
  ) {}

  static async open(gameType = 10): Promise<OpenRoom> {
    const stage = await openGame();
    const loading = res.load(R.common.intoRes(SpriteAtlas, 'poker/Poker'));
    await stage.run(0.1);
    const { value: atlas } = await loading;
    const room = await TestRoom.open({ gameType });
    model.pokerAtlas = atlas!;
    vi.spyOn(model, 'quitRoom').mockResolvedValue();
    const opening = ui.open(RoomControl);
    await stage.run(0.3);
    return new OpenRoom(stage, room, (await opening) as RoomControl);
  }

  /** Lets time pass for the server and the screen. */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > 0.01; left -= 0.1) {
      await this.room.net.run(0.1);
      engine.step(0.1);
    }
  }

  until(event: string): Promise<void> {
    return this.room.follow(event, () => engine.step(0.1));
  }

  /** Starts the next hand, as the result panel does. */
  goOn(): void {
    model.isNextGame = 1;
    events.emit('HIDE_REMEBER');
    model.nextGameClear();
    TabelState.setMainStatus(GameState.EnterMatch);
    events.emit('GO_NEXT');
  }

  find(name: string): Node {
    const seek = (node: Node): Node | null =>
      node.name === name ? node : node.children.reduce<Node | null>((found, child) => found ?? seek(child), null);
    return seek(this.view.node)!;
  }

  async close(): Promise<void> {
    ui.close(this.view);
    audio.stopAll();
    await this.run(6);
  }
}

test('counts the seconds of matchmaking, and shows each area when it is needed', async () => {
  const table = await OpenRoom.open();
  const tips = table.find('node_matchTips');
  expect(tips.active).toBe(true);
  expect(table.stage.texts()).toContain('取消匹配');
  const shown = (): string[] =>
    ['poker_my', 'nd_snatch', 'nd_double', 'node_matchTips', 'btn_cancelRoom'].filter(
      (name) => table.find(name).active,
    );
  await table.until('S2C_START_GAME');
  engine.step(0.1);
  expect(shown()).toEqual(['poker_my']);
  await table.until('S2C_FIRST_OUTCARDS');
  expect(shown()).toEqual(['poker_my']);
  await table.until('S2C_END_GAME');
  expect(shown()).toEqual([]);
  await table.close();
});

test('keeps looking for players after a lost seat, and returns to the lobby after a lost hand', async () => {
  const table = await OpenRoom.open();
  const { game: state } = apc;
  const tells = (): void => {
    state.STATE = 0;
    events.emit('S2C_ROOM_ID', { rid: 0, state: 0 });
  };
  const ask = vi.spyOn(socketSend, 'nextMatch');
  tells();
  await table.run(0.1);
  expect([ask.mock.calls.length, vi.mocked(model.quitRoom).mock.calls.length]).toEqual([1, 0]);
  await table.until('S2C_FIRST_OUTCARDS');
  tells();
  expect([ask.mock.calls.length, vi.mocked(model.quitRoom).mock.calls.length]).toEqual([1, 1]);
  await table.close();
});

test.each<[string, () => void]>([
  ['lobby', () => void model.quitRoom()],
  ['farm', () => void model.toManor()],
])('does not seat a player who is leaving for the %s when the connection returns', async (_, leave) => {
  const table = await OpenRoom.open();
  vi.mocked(model.quitRoom).mockRestore();
  const loading = new Promise<never>(() => {});
  vi.spyOn(model, 'toHall').mockReturnValue(loading);
  vi.spyOn(moduleDispatcher, 'toManor').mockReturnValue(loading);
  const ask = vi.spyOn(socketSend, 'nextMatch');
  leave();
  apc.game.STATE = 0;
  events.emit('S2C_ROOM_ID', { rid: 0, state: 0 });
  await table.run(0.8);
  expect(ask).not.toHaveBeenCalled();
  await table.close();
});

test('leaves a player alone who has just moved to the farm when the connection returns', async () => {
  const table = await OpenRoom.open();
  TabelState.setMainStatus(GameState.None);
  const quits = [Scene.Farm, Scene.Room].map((SCENE) => {
    Object.assign(apc.game, { SCENE, STATE: 0 });
    events.emit('S2C_ROOM_ID', { rid: 0, state: 0 });
    return vi.mocked(model.quitRoom).mock.calls.length;
  });
  expect(quits).toEqual([0, 1]);
  await table.close();
});

test.each<[string, { isLeaving?: boolean; reply?: object }, number]>([
  ['does not seat a player who leaves before the next round', { isLeaving: true }, 0],
  ['seats a waiting player once for the next round', { reply: { errCode: 0 } }, 1],
  ['asks for the next round again until the connection is back', {}, 2],
])('stamina challenge: %s', async (_, { isLeaving = false, reply = null }, matches) => {
  const table = await OpenRoom.open();
  TabelState.setMainStatus(GameState.None);
  const ask = vi.spyOn(socketSend, 'nextMatch').mockResolvedValue({ errCode: 0 } as never);
  ask.mockResolvedValueOnce(reply as never);
  events.emit('NEXT_ROUND');
  await table.run(1);
  model.blcokEventQuitRoom = isLeaving;
  await table.run(1);
  expect(ask).toHaveBeenCalledTimes(matches);
  model.blcokEventQuitRoom = false;
  await table.close();
});

test('shows the title won in the last hand before the next one begins', async () => {
  const table = await OpenRoom.open();
  vi.spyOn(table.view.uiCrl, 'showResultPanel').mockResolvedValue();
  await table.until('S2C_END_GAME');
  user.titleLevel = 12;
  const asked = vi.spyOn(ModLoadAsset, 'getTitleName');
  table.goOn();
  expect(asked.mock.calls.map(([level]) => level)).toEqual([12]);
  await table.close();
});

test('returns from a replay to the result without repeating the offers', async () => {
  const table = await OpenRoom.open();
  standIn('FindBeanDialog', UIDialog);
  const offer = vi.spyOn(RoomPayData, 'getInit').mockResolvedValue({ code: 0 } as never);
  const result = vi.spyOn(table.view.uiCrl, 'showResultPanel').mockResolvedValue();
  await table.until('S2C_END_GAME');
  model.bounsReward.triRech = true;
  await table.run(3);
  events.emit('REP_OVERPLAY');
  await table.run(3);
  expect([offer.mock.calls.length, result.mock.calls.length]).toEqual([1, 2]);
  await table.close();
});

test('shows the lucky box only after the replay, whose open hands need its place', async () => {
  const table = await OpenRoom.open();
  vi.spyOn(table.view.uiCrl, 'showResultPanel').mockResolvedValue();
  await table.until('S2C_END_GAME');
  model.Luckybox.isShow = 1;
  model.isReplaying = true;
  await table.run(6);
  expect(table.find('btn_luckyBox').active).toBe(false);
  model.isReplaying = false;
  events.emit('REP_OVERPLAY');
  await table.run(3);
  expect(table.find('btn_luckyBox').active).toBe(true);
  await table.close();
});

test('never shows a late picture on the next player of a seat', async () => {
  const table = await OpenRoom.open();
  const box = roomClassics.helper.player.view!.comp_playerItem[1]!;
  const arrive: ((picture: SpriteFrame) => void)[] = [];
  vi.spyOn(ModLoadAsset, 'loadGather').mockImplementation(() => new Promise((done) => arrive.push(done)));
  const dress = (uid: number, borderId: number): void => {
    model.Seat[1]!.userInfo.uid = uid;
    model.skinInfo = [Object.assign(new SkinInfo(), { uid, borderId })];
    box.runInit();
  };
  dress(7, 111);
  dress(8, 113);
  dress(9, 0);
  const shown = (): unknown[] => [box.nd_border.active, box.nd_border.sprite!.spriteFrame];
  const [first, second] = [picture(), picture()];
  arrive[1]!(second);
  arrive[0]!(first);
  await table.run(0.1);
  expect(shown()).toEqual([false, null]);
  dress(8, 113);
  arrive[2]!(second);
  await table.run(0.1);
  expect(shown()).toEqual([true, second]);
  await table.close();
});

/** Texts and visible parts of the table, without the clocks, which keep running. */
const seen = (table: OpenRoom): object => {
  const boxes = roomClassics.helper.player.view!.comp_playerItem;
  return {
    boxes: boxes.map((box) => [
      box.lbl_name.string,
      box.lbl_beanCount.string,
      box.nd_layer_landlord.active,
      box.nd_layer_double.children.map(({ active }) => active),
      box.nd_alertLight.active,
      box.nd_autoTips.active,
      box.nd_bloodRank.active,
    ]),
    areas: ['poker_my', 'nd_snatch', 'nd_double', 'comp_canoutArea', 'comp_cannotoutArea', 'node_matchTips'].map(
      (name) => table.find(name).active,
    ),
    stake: [table.find('Antes_Label').label!.string, table.find('Multiple_Label').label!.string],
  };
};

test.each([10, 20, 30, 40, 50])('looks the same after a reconnect: game %i', async (gameType) => {
  const table = await OpenRoom.open(gameType);
  await table.until('S2C_FIRST_OUTCARDS');
  let cuts = 0;
  await table.room.follow('S2C_END_GAME', async () => {
    const { table: live, uid } = table.room;
    if (!live.isPlaying(live.seatOf(uid))) return;
    engine.step(2.5);
    const before = seen(table);
    const moves = live.hand!.moves.length;
    await table.room.reconnect();
    engine.step(2.5);
    if (live.hand?.moves.length === moves) expect(seen(table)).toEqual(before);
    cuts++;
  });
  expect(cuts).toBeGreaterThan(3);
  await table.close();
});

/** Memory in use after a garbage collection, in bytes. */
function heldMemory(): number {
  setFlagsFromString('--expose-gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed;
}

/** The environment variable `HANDS` sets another number. Every 20 hands, the memory in use is logged. */
const HANDS = Number(process.env.HANDS ?? 3);

test('frees everything after each hand', async () => {
  // Some animations begin after a random delay.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const table = await OpenRoom.open();
  const left = (): object => ({ ...table.stage.counts(), listeners: listeners.size - listeners.surplus });
  const seen: object[] = [];
  // An object that came late may be counted once. A leak grows with every hand, so that the counts never settle.
  const isAtRest = (): boolean => isDeepStrictEqual(seen.at(-1), seen.at(1 - HANDS));
  for (let hand = 0; hand < HANDS || (hand < 3 * HANDS && !isAtRest()); hand++) {
    // Drops the events that the test itself has collected.
    table.room.listen();
    vi.clearAllMocks();
    await table.until('S2C_END_GAME');
    await table.run(6);
    table.goOn();
    await table.run(0.5);
    // After enough wins, the prize of a title opens a dialog.
    for (const dialog of ui.getDialogs()) ui.close(dialog);
    await table.run(0.1);
    seen.push(left());
    if (hand % 20 === 19) console.info(hand + 1, left(), `${(heldMemory() / 2 ** 20).toFixed(1)} MB`);
  }
  // The first hand does not count: it also fills the object pools.
  expect(seen.at(-1)).toEqual(seen.at(1 - HANDS));
  await table.close();
});
