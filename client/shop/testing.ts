// For tests of purchases: the lobby with a shop.

import { onTestFinished, vi } from 'vitest';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestLobby } from '#client/hall/testing.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { rowsOf } from '../../server/configs.ts';
import { award, type Good } from '../../server/goods.ts';
import type { Player } from '../../server/player.ts';
import './ShopControl.ts';

export class TestShop {
  /** The messages that were shown to the player. */
  readonly said: unknown[] = [];

  private constructor(readonly lobby: TestLobby) {
    vi.spyOn(toast, 'show').mockImplementation((text) => void this.said.push(text));
  }

  static async open(goods: Good[] = []): Promise<TestShop> {
    warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
    onTestFinished(() => warehouseConfigTable.datas.clear());
    const shop = new TestShop(await TestLobby.prepare());
    await shop.change((player) => award(player, goods));
    forceUpdateMoney();
    return shop;
  }

  /** Changes the player's account on the server. */
  async change<T>(act: (player: Player) => T): Promise<T> {
    const { net, uid } = this.lobby.room;
    const answer = net.server.run(() => act(net.server.player(uid)));
    await this.lobby.run(0.2);
    return answer;
  }

  async days(count: number): Promise<void> {
    this.lobby.room.net.clock.advance(count * 24 * 3600 * 1000);
    await this.lobby.run(0.1);
  }

  /** Confirms the open question, and waits until the purchase is done. */
  async agree(): Promise<void> {
    await this.lobby.run(0.6);
    this.lobby.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
    await this.lobby.run(4);
  }
}
