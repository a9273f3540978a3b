import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { SkipID } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { HeadReplaceDialog } from './HeadReplaceDialog.ts';
import { ManorRoleDialog } from './ManorRoleDialog.ts';
import { ManorRoleInfoPage } from './ManorRoleInfoPage.ts';
import { WarmTipsDialog } from './WarmTipsDialog.ts';

test('the farmer gives his farm a new name and himself a new face', async () => {
  const farm = await TestFarm.open({ bag: { 10003: 60 } });
  void apc.skipManager.skip(SkipID.ManorRoleDialog);
  await farm.run(1);
  const tap = async (button: Node): Promise<void> => {
    farm.stage.tap(button);
    await farm.run(1);
  };
  const page = apc.ui.get(ManorRoleDialog)!.node.getComponentInChildren(ManorRoleInfoPage)!;
  await tap(page.btn_changeManor);
  const naming = apc.ui.get(apc.ChangeNameDialog!)!;
  naming.eb_input.string = '清 风';
  await tap(naming.btn_pay);
  expect(apc.ui.get(WarmTipsDialog)).toBeNull();
  naming.eb_input.string = '清风里';
  await tap(naming.btn_pay);
  await tap(apc.ui.get(WarmTipsDialog)!.btn_sure);
  expect(apc.ui.getDialogs()).toEqual([apc.ui.get(ManorRoleDialog)]);
  expect(page.lbl_manorName.string).toBe('清风里');

  await tap(page.btn_replace);
  const faces = apc.ui.get(HeadReplaceDialog)!;
  await tap(faces.list.content.children[1]!);
  await tap(faces.btn_sure);
  expect(apc.ui.get(HeadReplaceDialog)).toBeNull();
  expect(farm.server.run(() => farm.player.data('face').id)).not.toBe(0);
}, 60_000);
