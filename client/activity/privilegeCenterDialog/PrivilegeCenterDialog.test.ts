import { expect, test } from 'vitest';
import { TestActivity } from '../testing.ts';
import { PrivilegeCenterDialog } from './PrivilegeCenterDialog.ts';

test('a card that ends before the eyes of its owner is sold again', async () => {
  const game = await TestActivity.prepare();
  game.server((player) => {
    player.data('membership').cards[0] = { end: player.server.clock.now() + 5000, day: 0 };
  });
  const dialog = await game.open(PrivilegeCenterDialog);
  const card = dialog.privilegeArr[0]!;
  const seen = () => [card.btn_get.active, card.lbl_time.node.parent!.active, card.price.string];
  expect(seen()).toEqual([true, true, '6元']);
  await game.run(7);
  expect(seen()).toEqual([false, false, '6元购买']);
});
