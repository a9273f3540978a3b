import { expect, test, vi } from 'vitest';
import type { Node } from '#engine';
import { ui } from '#client/framework/ui/ui-root.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Deed, done } from '../../../../server/farm/deeds.ts';
import { KnowledgeID } from '../../generated/KnowledgeConfigTable/KnowledgeID.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { AbilityInfoUI, AbilityItem } from './AbilityInfoUI.ts';
import { ChangeNameDialog } from './ChangeNameDialog.ts';
import { ExpAcquisitionDialog } from './ExpAcquisitionDialog.ts';
import { HeadReplaceDialog } from './HeadReplaceDialog.ts';
import { KnowledgeLevelDialog } from './KnowledgeLevelDialog.ts';
import { ManorRoleDialog } from './ManorRoleDialog.ts';
import { ManorRoleEarningsPage } from './ManorRoleEarningsPage.ts';
import { ManorRoleEarningsSpeedDialog } from './ManorRoleEarningsSpeedDialog.ts';
import { ManorRoleInfoPage } from './ManorRoleInfoPage.ts';
import { speedUpPrice } from './speedUpPrice.ts';
import { TitleUpgradeDialog } from './TitleUpgradeDialog.ts';
import { WarmTipsDialog } from './WarmTipsDialog.ts';

test('the player renames the farm and changes the avatar', async () => {
  const farm = await TestFarm.open({ bag: { 10003: 60 } });
  void skipManager.skip(SkipID.ManorRoleDialog);
  await farm.run(1);
  const tap = async (button: Node): Promise<void> => {
    farm.stage.tap(button);
    await farm.run(1);
  };
  const page = ui.get(ManorRoleDialog)!.node.getComponentInChildren(ManorRoleInfoPage)!;
  await tap(page.btn_changeManor);
  const naming = ui.get(ChangeNameDialog)!;
  naming.eb_input.string = '清 风';
  await tap(naming.btn_pay);
  expect(ui.get(WarmTipsDialog)).toBeNull();
  naming.eb_input.string = '清风里';
  await tap(naming.btn_pay);
  await tap(ui.get(WarmTipsDialog)!.btn_sure);
  expect(ui.getDialogs()).toEqual([ui.get(ManorRoleDialog)]);
  expect(page.lbl_manorName.string).toBe('清风里');

  const face = (): number => farm.server.run(() => farm.player.data('face').id);
  const before = face();
  await tap(page.btn_replace);
  const faces = ui.get(HeadReplaceDialog)!;
  await tap(faces.list.content.children[1]!);
  await tap(faces.btn_sure);
  expect(ui.get(HeadReplaceDialog)).toBeNull();
  expect(face()).not.toBe(before);
});

test('a watched video stays valid until a name is accepted', async () => {
  const farm = await TestFarm.open();
  const show = vi
    .spyOn(AdExtensions, 'showVideo')
    .mockImplementation((_, options) => options!.listener!.onFinish!(true, 2));
  void ui.waitsOpen(ChangeNameDialog);
  await farm.run(1);
  const naming = ui.get(ChangeNameDialog)!;
  for (const name of ['官方', '清风里']) {
    naming.eb_input.string = name;
    farm.stage.tap(naming.btn_watch);
    await farm.run(1);
  }
  expect([show.mock.calls.length, ui.get(ChangeNameDialog)]).toEqual([1, null]);
  expect(farm.server.run(() => farm.player.data('farm').name)).toBe('清风里');
});

test('income keeps growing after a reconnect, and the free speed-up returns the next day', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Gold]: 100 } });
  void skipManager.skip(SkipID.ManorRoleDialog, { index: 1 });
  await farm.run(1);
  const page = ui.get(ManorRoleDialog)!.node.getComponentInChildren(ManorRoleEarningsPage)!;
  farm.net.cut();
  await farm.run(10);
  const before = page.lbl_reward.string;
  await farm.run(61);
  expect(page.lbl_reward.string).not.toBe(before);

  const hasten = async (): Promise<ManorRoleEarningsSpeedDialog> => {
    farm.stage.tap(page.btn_accelerate);
    await farm.run(1);
    return ui.get(ManorRoleEarningsSpeedDialog)!;
  };
  farm.stage.tap((await hasten()).btn_free);
  await farm.run(1);
  ui.close(ui.getDialogs().at(-1)!);
  await farm.run(1);
  const dialog = await hasten();
  expect(dialog.btn_free.active).toBe(false);
  await farm.sleep(1);
  expect(dialog.btn_free.active).toBe(true);
});

test('shows the price after the free speed-up without waiting for the server', async () => {
  const { net } = await TestFarm.open();
  const player = apc.manorPlayer!;
  const price = (): number => speedUpPrice(player.manorHarvestInfo!, 1);
  await net.wait(player.commandHarvestInfo());
  expect(price()).toBe(0);
  await net.wait(player.commandHarvestReward(2, 1));
  expect(price()).toBe(5);
});

test('books raise the knowledge, and the new level is shown', async () => {
  const farm = await TestFarm.open({ bag: { [WarehouseID.Book]: 30 } });
  void skipManager.skip(SkipID.ManorRoleDialog, { index: 2 });
  await farm.run(1);
  const page = ui.get(ManorRoleDialog)!.node.getComponentInChildren(AbilityInfoUI)!;
  const [first] = page.sv_ability.content.children;
  const row = first!.getComponent(AbilityItem)!;
  farm.stage.tap(row.btn_add);
  await farm.run(1);
  const books = ui.get(ExpAcquisitionDialog)!;
  farm.stage.tap(books.btn_top);
  farm.stage.tap(books.btn_sure);
  await farm.run(1);
  expect(farm.stage.texts()).toContain('恭喜您成功将农业知识提升至2级');
  ui.closeAs(KnowledgeLevelDialog);
  await farm.run(1);
  expect(ui.get(TitleUpgradeDialog)).not.toBeNull();
  expect([row.lbl_exp.string, row.lbl_effectNum.string]).toEqual(['1500/5000', '-5%']);
  expect(apc.manorPlayer!.warehouse.get(WarehouseID.Book).count).toBe(0);
});

test('shows a level of knowledge earned by work after the open dialogs', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => {
    farm.player.data('knowledge')[KnowledgeID.FarmKnowledge] = 999;
  });
  void skipManager.skip(SkipID.WarehouseDialog);
  await farm.run(1);
  farm.server.run(() => done(farm.player, Deed.Plant, 11001));
  await farm.run(1);
  expect(ui.get(KnowledgeLevelDialog)).toBeNull();
  ui.closeAllDialog();
  await farm.run(1.5);
  expect(farm.stage.texts()).toContain('恭喜您成功将农业知识提升至2级');
  ui.closeAs(KnowledgeLevelDialog);
  await farm.run(1.5);
  expect(ui.get(TitleUpgradeDialog)).not.toBeNull();
});
