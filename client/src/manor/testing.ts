// Runs the farm's real screens in tests, with a player on the real server:
//
//   const farm = await TestFarm.open({ exp: 5000 });
//   farm.stage.tap(farm.view(BuildingID.Farmland));
//   await farm.run(1);

import { onTestFinished } from 'vitest';
import type { Node } from '#engine';
import { farm as live } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestLobby } from '#client/hall/testing.ts';
import type { Stage } from '#engine/testing.ts';
import { type FarmOptions, settle } from '../../../server/farm/testing.ts';
import type { Player } from '../../../server/player.ts';
import { loadConfigTables } from '../config/bootTables.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import '../net/lostOrders.ts';
import type { TestNet } from '../net/testing.ts';
import './core/index.ts';
import { Manor } from './core/Manor.ts';
import './index.ts';
import type { ManorMapItem } from './core/map/src/ManorMapItem.ts';
import { ManorPlayer } from './core/player/ManorPlayer.ts';

function newManor(): void {
  const manor = new Manor();
  manor.player = new ManorPlayer(true);
  manor.loginInit();
  manor.player.init();
}

function forgetManor(): void {
  live.manor!.player!.destroy();
  live.manor!.destroy();
}

export class TestFarm {
  private constructor(private readonly lobby: TestLobby) {}

  static async open(options?: FarmOptions): Promise<TestFarm> {
    const farm = new TestFarm(await TestLobby.prepare());
    await farm.run(0.1);
    const tables = loadConfigTables();
    await farm.run(0.1);
    await tables;
    newManor();
    onTestFinished(forgetManor);
    farm.server.run(() => settle(farm.player, options));
    await farm.enter();
    return farm;
  }

  private async enter(): Promise<void> {
    const entering = moduleDispatcher.toManor();
    await this.run(4);
    await entering;
    // Close conversations and guides that open on entry.
    for (let i = 0; i < 3; i++) {
      await this.run(1);
      ui.closeAllDialog();
    }
  }

  /** Like a page reload: the client's state is created anew from the server's data. */
  async reload(): Promise<void> {
    const leaving = live.manor!.exit();
    await this.run(2);
    await leaving;
    forgetManor();
    newManor();
    await this.enter();
  }

  /** Drops the connection and reconnects at once. */
  reconnect(): Promise<void> {
    return this.lobby.room.reconnect();
  }

  /** The device sleeps for some days. */
  sleep(days: number): Promise<void> {
    return this.lobby.sleep(days);
  }

  /** Loses the reply to this tap or request: the connection drops, and comes back after 30 seconds. */
  async loseAnswer(tap: Node | (() => unknown)): Promise<void> {
    loginData.createPcc();
    this.net.latency = 500;
    if (typeof tap === 'function') void tap();
    else this.stage.tap(tap);
    await this.run(0.6);
    this.net.frozen = true;
    await this.run(30);
    this.net.frozen = false;
    await this.run(20);
  }

  strike(random: () => number): Promise<void> {
    return this.lobby.strike(random);
  }
  clearUp(): Promise<void> {
    return this.lobby.clearUp();
  }

  get stage(): Stage {
    return this.lobby.stage;
  }
  get net(): TestNet {
    return this.lobby.room.net;
  }
  get server() {
    return this.net.server;
  }
  /** The server's record of the player. */
  get player(): Player {
    return this.server.player(user.uid!);
  }

  run(seconds: number): Promise<void> {
    return this.lobby.run(seconds);
  }

  item(type: number, index = 0): ManorMapItem {
    return apc.manorMap!.getItemsByType(type)[index]!;
  }

  /** Moves the camera to the item. */
  async look(type: number, index = 0): Promise<void> {
    apc.manorMap!.view!.camera!.controller.moveToByIso(this.item(type, index).isoRect.center, 0);
    await this.run(0.5);
  }

  /** The node that takes taps for the item. */
  view(type: number, index = 0): Node {
    const view = this.item(type, index).viewRoot;
    if (!view) throw new Error(`${type} has no view`);
    return view.node;
  }
}
