// For tests of dialogs: opens them over the lobby, connected to the real server.

import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import '#client/room/util/registry.ts';
import { TestLobby } from '#client/hall/testing.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { loginData } from '#client/src/gameUi/login/data/LoginData.ts';
import '#client/src/manor/core/index.ts';
import '#client/src/net/lostOrders.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import type { RewardEntry } from '#client/src/manor/core/reward/rewardInfo.ts';
import { countOf } from '../../server/goods.ts';
import type { Player } from '../../server/player.ts';

export class TestActivity {
  private constructor(readonly lobby: TestLobby) {}

  static async prepare(): Promise<TestActivity> {
    const activity = new TestActivity(await TestLobby.prepare());
    SwitchControl.varsionShield = 0;
    loginData.createPcc();
    return activity;
  }

  async open<T extends UILayer>(type: LayerClass<T>, extra?: unknown): Promise<T> {
    void ui.open(type, extra);
    await this.run(1);
    return ui.get(type)!;
  }

  run(seconds: number): Promise<void> {
    return this.lobby.run(seconds);
  }

  async tap(node: Parameters<TestLobby['stage']['tap']>[0], seconds = 1): Promise<void> {
    this.lobby.stage.tap(node);
    await this.run(seconds);
  }

  /** Closes the reward dialog and returns the rewards that it showed. */
  async rewards(): Promise<RewardEntry[]> {
    const dialog = ui.get(ManorRewardDialog);
    if (!dialog) throw new Error('no reward');
    const { propInfo } = dialog.rewardInfo;
    dialog.hideSelf();
    await this.run(1);
    return propInfo;
  }

  /** How many of an item the player has on the server. */
  owns(item: number): number {
    return this.server((player) => countOf(player, item));
  }

  /** Changes or reads the player's account on the server, as one unit of work. */
  server<T>(work: (player: Player) => T): T {
    const { server } = this.lobby.room.net;
    return server.run(() => work(server.player(user.uid!)));
  }
}
