// A new dialog that sells something needs no code of its own for lost connections.

import { expect, test } from 'vitest';
import { assets, bind, Node, prefab } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { DialogFrame, TextButton } from '#client/kit/index.ts';
import { ask, claim } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { award, countOf } from '../../server/goods.ts';
import { TestActivity } from './testing.ts';

const [COUPONS, DIAMONDS] = [2, 5];
const FIVE_COUNTERS = 1040;

class StallDialog extends UIDialog {
  static override PrefabRoute = { bundle: 'test', path: 'Stall' };
  declare extra: () => Promise<object>;
  @bind(Node) btn_buy!: Node;

  override onInit(): void {
    onTap(this.btn_buy, () => this.buy(), this);
  }
  private async buy(): Promise<void> {
    if (await ask(this, this.extra)) this.onClickClose();
  }
}

test.each<[string, price: number, buy: () => Promise<object>]>([
  [
    'over the socket',
    DIAMONDS,
    () => claim('exchange', ['C2S_EXCHANGE_INFO', 'S2C_EXCHANGE_INFO'], { id: FIVE_COUNTERS, count: 1 }),
  ],
  ['over the web API', COUPONS, () => httpSend.getExchangeReward(1, 1)],
])('a purchase of %s in a new dialog completes once after a reconnect', async (_, currency, buy) => {
  const game = await TestActivity.prepare();
  const stall = prefab(() => (
    <node name="StallDialog">
      <StallDialog />
      <DialogFrame title="小摊">
        <TextButton name="btn_buy" text="购买" />
      </DialogFrame>
    </node>
  ));
  assets.setUp({}, { test: async () => ({ default: { './Stall.tsx': stall } }) });
  const owned = (): number => game.server((player) => countOf(player, currency));
  game.server((player) => award(player, [{ id: currency, num: 10_000 }]));
  const before = owned();
  const dialog = await game.open(StallDialog, buy);
  const { net } = game.lobby.room;
  net.latency = 500;
  await game.tap(dialog.btn_buy, 0.7);
  const price = before - owned();
  expect(price).toBeGreaterThan(0);
  net.down = true;
  net.cut();
  await game.run(60);
  game.lobby.stage.tap(dialog.btn_buy);
  expect([dialog.isValid, waits.isShown]).toEqual([true, true]);
  net.down = false;
  await game.lobby.room.reconnect();
  await game.run(8);
  expect([dialog.isValid, waits.isShown, before - owned()]).toEqual([false, false, price]);
});
