// The card room as it opens and goes on from hand to hand, against the real server.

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

/** The room is open, and its server plays. */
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

  /** As the result of a hand does it. */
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

test('counts the seconds until players are found, and shows each area in its time', async () => {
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

test('who loses his place while players are looked for keeps looking; a lost hand leads to the lobby', async () => {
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
])('who is on his way to the %s as his line comes back is not seated once more', async (_, leave) => {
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

test('who has just come to the farm as his line comes back stays there', async () => {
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
  ['leaves before the next round of the challenge has begun is seated no more', { isLeaving: true }, 0],
  ['waits for the next round of the challenge is seated once', { reply: { errCode: 0 } }, 1],
  ['loses his line as the next round of the challenge begins is looked for until it is back', {}, 2],
])('who %s', async (_, { isLeaving = false, reply = null }, matches) => {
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

test('between two hands the player already has the title that the last one brought', async () => {
  const table = await OpenRoom.open();
  vi.spyOn(table.view.uiCrl, 'showResultPanel').mockResolvedValue();
  await table.until('S2C_END_GAME');
  user.titleLevel = 12;
  const asked = vi.spyOn(ModLoadAsset, 'getTitleName');
  table.goOn();
  expect(asked.mock.calls.map(([level]) => level)).toEqual([12]);
  await table.close();
});

test('a replay leads back to the result, and offers nothing again', async () => {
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

test('the lucky box waits for the end of a replay, whose open hands lie in its place', async () => {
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

test('pictures that arrive late never land on the next player of a seat', async () => {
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

/** What the table says, and which parts of it are up. The clocks go on. */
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

test.each([10, 20, 30, 40, 50])('a cut leaves the room as it stood: game %i', async (gameType) => {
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

/** Bytes, after everything that can go has gone. */
function heldMemory(): number {
  setFlagsFromString('--expose-gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed;
}

/** More hands when asked for; they also tell how much memory is held. */
const HANDS = Number(process.env.HANDS ?? 3);

test('hand after hand leaves nothing behind', async () => {
  // Some things wait for a moment of their own before they move.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const table = await OpenRoom.open();
  const left = (): object => ({ ...table.stage.counts(), listeners: listeners.size - listeners.surplus });
  const seen: object[] = [];
  // Something that came late may stand there once. What is left behind grows with every hand and never comes to rest.
  const isAtRest = (): boolean => isDeepStrictEqual(seen.at(-1), seen.at(1 - HANDS));
  for (let hand = 0; hand < HANDS || (hand < 3 * HANDS && !isAtRest()); hand++) {
    // What the test itself keeps.
    table.room.listen();
    vi.clearAllMocks();
    await table.until('S2C_END_GAME');
    await table.run(6);
    table.goOn();
    await table.run(0.5);
    // Whoever wins often enough gets the prize of a title.
    for (const dialog of ui.getDialogs()) ui.close(dialog);
    await table.run(0.1);
    seen.push(left());
    if (hand % 20 === 19) console.info(hand + 1, left(), `${(heldMemory() / 2 ** 20).toFixed(1)} MB`);
  }
  // The first hand also fills the pools.
  expect(seen.at(-1)).toEqual(seen.at(1 - HANDS));
  await table.close();
});
