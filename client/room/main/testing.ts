// The card table on a screen, with the real server behind it.

import { onTestFinished, vi } from 'vitest';
import { engine, instantiate, type Node, SpriteAtlas } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import '#client/room/index.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import type { Stage } from '#engine/testing.ts';
import { Scene } from '#protocol/numbers.ts';
import type { Stack } from '../../../server/tables/testing.ts';
import { TestRoom } from '../testing.ts';
import { model } from './tableinfo/RData.ts';

function leave(): void {
  game.SCENE = Scene.Lobby;
  ModData.matchInfoObj = [];
  TabelState.resetMainStatus();
  model.clearAll();
}

export class TestTable {
  constructor(
    readonly room: TestRoom,
    readonly stage: Stage,
    readonly node: Node,
  ) {}

  static async open<T extends TestTable>(
    this: new (room: TestRoom, stage: Stage, node: Node) => T,
    gameType = 10,
    cards?: Stack,
  ): Promise<T> {
    const stage = await openGame();
    const loading = Promise.all([
      res.load(R['room-coreAssets'].prefab.newRoom),
      res.load(R.common.intoRes(SpriteAtlas, 'poker/Poker')),
    ]);
    await stage.run(0.1);
    const [{ value: newRoom }, { value: atlas }] = await loading;
    const room = await TestRoom.open({ gameType, ...(cards && { cards }) });
    onTestFinished(leave);
    // There is no lobby to return to.
    vi.spyOn(model, 'quitRoom').mockResolvedValue();
    model.pokerAtlas = atlas!;
    const table = new this(room, stage, instantiate(newRoom!));
    stage.canvas.addChild(table.node);
    await table.run(0.5);
    return table;
  }

  /** Advances the server and the screen. */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > 0.01; left -= 0.05) {
      await this.room.net.run(0.05);
      engine.step(0.05);
    }
  }

  /** Advances only the screen. */
  async settle(): Promise<void> {
    for (let passed = 0; passed < 2.6; passed += 0.1) {
      await vi.advanceTimersByTimeAsync(100);
      engine.step(0.1);
    }
  }

  /** Plays like a bot until this event. */
  until(event: string): Promise<void> {
    return this.room.follow(event, () => engine.step(0.1));
  }
}
