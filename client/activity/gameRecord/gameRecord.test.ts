import { expect, test } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestShop } from '#client/shop/testing.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { PersonalNewDialog } from '../personalDialog/PersonalNewDialog.ts';
import { PrivilegeCenterDialog } from '../privilegeCenterDialog/PrivilegeCenterDialog.ts';
import { GamePlayReocrdPage } from './GamePlayReocrdPage.ts';

test('shows the records as soon as the player has bought a member card', async () => {
  const shop = await TestShop.open();
  const { stage } = shop.lobby;
  SwitchControl.varsionShield = 0;
  void ui.open(PersonalNewDialog, { uid: user.uid, index: 1, recordMode: 1 });
  await shop.lobby.run(1);
  const page = ui.get(PersonalNewDialog)!.node.getComponentsInChildren(GamePlayReocrdPage)[0]!;
  const seen = () => [page.nd_payTips.active, page.lbl_empty.active];
  expect(seen()).toEqual([true, false]);
  stage.tap(page.btn_pay);
  await shop.lobby.run(1);
  stage.tap(ui.get(PrivilegeCenterDialog)!.privilegeArr[0]!.btn_buy);
  await shop.agree();
  await shop.lobby.run(2);
  expect(seen()).toEqual([false, true]);
});
