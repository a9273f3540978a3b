import { expect, test, vi } from 'vitest';
import { toast } from '#client/framework/toast/toast-module.ts';
import { TestActivity } from '../testing.ts';
import { PrivilegeCenterDialog } from './PrivilegeCenterDialog.ts';

test('offers an expired member card again, silently after a reconnect', async () => {
  const game = await TestActivity.prepare();
  game.server((player) => {
    player.data('membership').cards[0] = { end: player.server.clock.now() + 5000, day: 0 };
  });
  const dialog = await game.open(PrivilegeCenterDialog);
  const card = dialog.privilegeArr[0]!;
  const seen = () => [card.btn_get.active, card.lbl_time.node.parent!.active, card.price.string];
  expect(seen()).toEqual([true, true, '6元']);
  const said = vi.spyOn(toast, 'show');
  const { net } = game.lobby.room;
  net.frozen = true;
  await game.run(30);
  expect(said.mock.calls.filter(([text]) => text)).toEqual([]);
  net.frozen = false;
  await game.run(20);
  expect(seen()).toEqual([false, false, '6元购买']);
});
