// The card room as it opens and goes on from hand to hand, against the real server.
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { engine, type Node, SpriteAtlas } from '#engine';
import { expect, test, vi } from 'vitest';
import { R } from '#client/core/common/reference/R.ts';
import type { Stage } from '#client/engine/testing.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { pool as listeners } from '#client/framework/event/listener.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import { TestRoom } from '#client/room/testing.ts';
import '#client/room/index.ts';
import { GameState } from '../GameState.ts';
import { TabelState } from '../TabelState.ts';
import { rData } from '../tableinfo/RData.ts';
import { RoomControl } from './RoomControl.ts';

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
    rData.pokerAtlas = atlas!;
    vi.spyOn(rData, 'quitRoom').mockResolvedValue();
    const opening = apc.ui.open(RoomControl);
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
    rData.isNextGame = 1;
    events.emit('HIDE_REMEBER');
    rData.nextGameClear();
    TabelState.setMainStatus(GameState.EnterMatch);
    events.emit('GO_NEXT');
  }

  find(name: string): Node {
    const seek = (node: Node): Node | null =>
      node.name === name ? node : node.children.reduce<Node | null>((found, child) => found ?? seek(child), null);
    return seek(this.view.node)!;
  }

  async close(): Promise<void> {
    apc.ui.close(this.view);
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

/** Bytes, after everything that can go has gone. */
function heldMemory(): number {
  setFlagsFromString('--expose-gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed;
}

/** More hands when asked for; they also tell how much memory is held. */
const HANDS = Number(process.env.HANDS ?? 3);

test('hand after hand leaves nothing behind', async () => {
  const table = await OpenRoom.open();
  const left = (): object => ({ ...table.stage.counts(), listeners: listeners.size - listeners.surplus });
  const seen: object[] = [];
  for (let hand = 0; hand < HANDS; hand++) {
    // What the test itself keeps.
    table.room.listen();
    vi.clearAllMocks();
    table.room.net.journal.lines.length = 0;
    await table.until('S2C_END_GAME');
    await table.run(6);
    table.goOn();
    await table.run(0.5);
    seen.push(left());
    if (hand % 20 === 19) console.info(hand + 1, left(), `${(heldMemory() / 2 ** 20).toFixed(1)} MB`);
  }
  // The first hand also fills the pools.
  expect(seen.at(-1)).toEqual(seen[1]);
  await table.close();
});
