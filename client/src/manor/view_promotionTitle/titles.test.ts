import { expect, test } from 'vitest';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { UserInfoPersonPage } from '#client/activity/personalDialog/UserInfoPersonPage.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { ManorPromotionPgItem } from './ManorPromotionPgItem.ts';
import { ManorPromotionTitleDialog } from './ManorPromotionTitleDialog.ts';

test('a promotion gives its rewards and shows the requirements of the next title', async () => {
  const farm = await TestFarm.open({ exp: 2000, bag: { [WarehouseID.Reputation]: 10 } });
  const { roleTitle } = apc.manorPlayer!;
  void skipManager.skip(SkipID.ManorPromotionTitleDialog, { isNested: true });
  await farm.run(1);
  const dialog = ui.get(ManorPromotionTitleDialog)!;
  const page = () => dialog.comp_pageList.getItemByListId(dialog._curPageIdx - 1)!;
  const tap = async (...path: string[]): Promise<void> => {
    farm.stage.tap(page().find(path.join('/'))!);
    await farm.run(1);
  };
  expect([dialog.btn_skipPageLeft.active, dialog.btn_promotion.active, roleTitle.isPromotion]).toEqual([
    false,
    false,
    true,
  ]);
  const waysToMore = () =>
    page()
      .getComponentsInChildren(ManorPromotionPgItem)
      .map(({ btn_add }) => btn_add.active);
  expect(waysToMore()).toEqual([false, false]); // the requirements are met
  farm.net.latency = 300;
  farm.stage.tap(page().find('btn_upPromotion')!);
  await farm.run(0.4);
  farm.net.latency = 0;
  await farm.reconnect(); // the new title arrives before the repeated reply
  await farm.run(4);
  expect([roleTitle.getNowPromotionName(), roleTitle.isPromotion, roleTitle.isDayReward]).toEqual([
    '庄园新秀',
    false,
    true,
  ]);
  await tap('nd_dayReward', 'btn_get');
  ui.closeAs(ManorRewardDialog);
  await farm.run(1);
  expect(page().find('nd_dayReward/btn_getVideo')!.active).toBe(true);
  await farm.sleep(1);
  expect(page().find('nd_dayReward/btn_get')!.active).toBe(true);

  farm.stage.tap(dialog.btn_skipPageRight);
  await farm.run(1);
  expect(farm.stage.texts()).toContain('庄园精英I可领取');
  expect(waysToMore()).toContain(true);
  await tap('btn_upPromotion');
  expect([roleTitle.curPromotionID, dialog._curPageIdx]).toEqual([1, 2]);
});

test('the title on the profile opens the titles and closes the profile', async () => {
  const farm = await TestFarm.open({ exp: 20_000 });
  SwitchControl.varsionShield = 0;
  void ui.waitsOpen(PersonalNewDialog, { uid: user.uid });
  await farm.run(2);
  const profile = ui.get(PersonalNewDialog)!.node.getComponentInChildren(UserInfoPersonPage)!;
  profile.onSwitch(null, '1');
  farm.stage.tap(profile.nd_farm.nd_title);
  await farm.run(2);
  expect(ui.getDialogs()).toEqual([expect.any(ManorPromotionTitleDialog)]);
});
