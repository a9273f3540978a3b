// The lobby in tests: its real screens on a stage, a player of the real server in it.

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
/** Seconds: a short absence, one in which requests are given up, and until everything is up to date again. */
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

  /** After the login (1), or back from a game (2). */
  async open(comInScene = 1, seconds = 1.5): Promise<Hall> {
    void ui.open(Hall, { comInScene });
    await this.run(seconds);
    return (this.hall = ui.get(Hall)!);
  }

  /** Time passes for the screens, the network and the server together. */
  async run(seconds: number): Promise<void> {
    for (let passed = 0; passed < seconds; passed += STEP) {
      this.room.net.clock.advance(STEP * 1000);
      await this.stage.run(STEP);
    }
  }

  /** A closed lid, for days: the line is lost, and back a moment later. */
  async sleep(days: number): Promise<void> {
    const { clock } = this.room.net;
    clock.advance(days * 24 * 3_600_000);
    await this.room.reconnect();
    hearServerTime(clock.now() / 1000);
    await this.run(4);
  }

  /** Something happens to the line or to the server: what was asked for just now is answered late, twice or never. */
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

  /** The line is good again, and everything that was under way has ended. */
  async clearUp(): Promise<void> {
    this.room.net.latency = 0;
    await this.run(CLEAR);
    // As whoever taps 重试.
    if (!mainSocket.isOnline) await this.room.reconnect();
    await this.run(SHORT);
  }
}
