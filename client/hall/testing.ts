// For tests: the lobby with its real screens, and a player on the real server.

import { onTestFinished } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import '#client/activity/index.ts';
import { TestRoom } from '#client/room/testing.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import '#client/src/common/mod/ModFunction.ts';
import '#client/src/common/mod/TipsDialog.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { HallSystem } from '#client/src/system/HallSystem.ts';
import type { Stage } from '#engine/testing.ts';
import './index.ts';
import { Hall } from './main/Hall.ts';
import { hallData } from './main/HallData.ts';

const STEP = 0.05;
/**
 * Seconds: a short disconnect, one that is longer than the timeout of requests, and the time until everything is up to date
 * again.
 */
const [SHORT, LONG, CLEAR] = [3, 24, 25];

export class TestLobby {
  hall!: Hall;

  private constructor(
    readonly stage: Stage,
    readonly room: TestRoom,
  ) {}

  static async prepare(): Promise<TestLobby> {
    const stage = await openGame();
    const lobby = new TestLobby(stage, await TestRoom.lobby());
    onTestFinished(() => void (ModData.matchInfoObj = []));
    hallData.secondhallType = 0;
    SwitchControl.varsionShield = 1;
    HallSystem.getIns().onCreate();
    while (waits.defaultData.count > 0) waits.out();
    return lobby;
  }

  /** Opens the lobby. `comInScene`: 1 after the login, 2 after a game. */
  async open(comInScene = 1, seconds = 1.5): Promise<Hall> {
    void ui.open(Hall, { comInScene });
    await this.run(seconds);
    return (this.hall = ui.get(Hall)!);
  }

  /** Runs the screens, the network and the server for so many seconds. */
  async run(seconds: number): Promise<void> {
    for (let passed = 0; passed < seconds; passed += STEP) {
      this.room.net.clock.advance(STEP * 1000);
      await this.stage.run(STEP);
    }
  }

  /** Simulates a device that sleeps for days: the connection drops, and the client reconnects. */
  async sleep(days: number): Promise<void> {
    const { clock } = this.room.net;
    clock.advance(days * 24 * 3_600_000);
    await this.room.reconnect();
    hearServerTime(clock.now() / 1000);
    await this.run(4);
  }

  /** Simulates a random fault of the connection or the server: requests are answered late, twice or never. */
  async strike(random: () => number): Promise<void> {
    const { net } = this.room;
    const away = random() < 0.5 ? SHORT : LONG;
    const lose = async (how: 'down' | 'frozen'): Promise<void> => {
      net[how] = true;
      if (how === 'down') net.cut();
      await this.run(away);
      net[how] = false;
      net.cut();
    };
    const blows: readonly (() => unknown)[] = [
      () => net.cut(),
      () => net.restart(),
      () => this.sleep(1),
      () => lose('down'),
      () => lose('frozen'),
    ];
    await blows[Math.floor(random() * blows.length)]!();
  }

  /** Restores the connection, and waits until all requests have ended. */
  async clearUp(): Promise<void> {
    this.room.net.latency = 0;
    await this.run(CLEAR);
    // Like a tap on 重试.
    if (!mainSocket.isOnline) await this.room.reconnect();
    await this.run(SHORT);
  }
}
