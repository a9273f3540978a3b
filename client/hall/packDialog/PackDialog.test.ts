import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { rowsOf } from '../../../server/configs.ts';
import { award } from '../../../server/goods.ts';
import { PropUseDialog } from '../PropDialog/PropUseDialog.ts';
import { TestLobby } from '../testing.ts';
import { PackDialog } from './PackDialog.ts';

const [GIFT, GUARD] = [70, 79];

let lobby: TestLobby;
beforeEach(async () => {
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  lobby = await TestLobby.prepare();
});
afterEach(() => warehouseConfigTable.datas.clear());

async function openBag(chosen: number): Promise<PackDialog> {
  const { net, uid } = lobby.room;
  net.server.run(() =>
    award(
      net.server.player(uid),
      [GIFT, GUARD].map((id) => ({ id, num: 2 })),
    ),
  );
  void ui.open(PackDialog, chosen);
  await lobby.run(1);
  return ui.get(PackDialog)!;
}

test('keeps a used card selected, so that the next tap uses the same', async () => {
  const bag = await openBag(GUARD);
  const names = [bag.lbl_name.string];
  // The second card can only be used when the first has expired.
  for (let i = 0; i < 2; i++) {
    lobby.stage.tap(bag.btn_use);
    await lobby.run(1);
    names.push(bag.lbl_name.string);
  }
  expect(names).toEqual(Array(3).fill('头衔分保护卡'));
});

test.each([
  ['once', false],
  ['also when the dialog has closed before a slow answer', true],
])('shows the content of a box %s', async (_, closes) => {
  const showUI = vi.spyOn(ManorRewardDialog, 'showUI');
  const bag = await openBag(GIFT);
  lobby.stage.tap(bag.btn_use);
  await lobby.run(1);
  const dialog = ui.get(PropUseDialog)!;
  lobby.room.net.latency = 500;
  lobby.stage.tap(dialog.btn_sure);
  await lobby.run(0.3);
  if (closes) ui.close(dialog);
  await lobby.run(3);
  expect(showUI).toHaveBeenCalledOnce();
});
