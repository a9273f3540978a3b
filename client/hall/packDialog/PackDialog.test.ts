import { expect, onTestFinished, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { rowsOf } from '../../../server/configs.ts';
import { award } from '../../../server/goods.ts';
import { TestLobby } from '../testing.ts';
import { PackDialog } from './PackDialog.ts';

const [GIFT, GUARD] = [70, 79];

test('a card that goes to work stays chosen, so that the next tap uses no other', async () => {
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  onTestFinished(() => warehouseConfigTable.datas.clear());
  const lobby = await TestLobby.prepare();
  const { net, uid } = lobby.room;
  net.server.run(() =>
    award(
      net.server.player(uid),
      [GIFT, GUARD].map((id) => ({ id, num: 2 })),
    ),
  );
  void ui.open(PackDialog, GUARD);
  await lobby.run(1);
  const bag = ui.get(PackDialog)!;
  const names = [bag.lbl_name.string];
  // The second one has to wait for the first.
  for (let i = 0; i < 2; i++) {
    lobby.stage.tap(bag.btn_use);
    await lobby.run(1);
    names.push(bag.lbl_name.string);
  }
  expect(names).toEqual(Array(3).fill('头衔分保护卡'));
});
