import { expect, test } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { award } from '../../../server/goods.ts';
import { TestActivity } from '../testing.ts';
import { ChangeSexDialog } from './ChangeSexDialog.ts';

const GENDER_CARD = 1001;

test('a gender card only changes its own account, not the next one on the device', async () => {
  const game = await TestActivity.prepare();
  game.server((player) => {
    award(player, [{ id: GENDER_CARD, num: 1 }]);
    player.data('profile').sex = 1;
    player.data('farm').sex = 0;
  });
  user.usex = 1;
  storage.set('sexStorage', '1');
  const dialog = await game.open(ChangeSexDialog);
  await game.tap(dialog.btn_sure);
  expect([user.usex, storage.get('sexStorage'), game.owns(GENDER_CARD)]).toEqual([0, '', 0]);
});
