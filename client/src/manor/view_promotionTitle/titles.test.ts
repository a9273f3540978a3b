import { expect, test } from 'vitest';
import { apc } from '#client/framework/apc.ts';
import { WarehouseID } from '../../generated/WarehouseConfigTable/WarehouseID.ts';
import { SkipID } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { UserInfoPersonPage } from '#client/activity/personalDialog/UserInfoPersonPage.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { ManorPromotionTitleDialog } from './ManorPromotionTitleDialog.ts';

test('a farmer rises to his first title, takes its rewards and sees what the next one asks for', async () => {
  const farm = await TestFarm.open({ exp: 2000, bag: { [WarehouseID.Reputation]: 10 } });
  const { roleTitle } = apc.manorPlayer!;
  void apc.skipManager.skip(SkipID.ManorPromotionTitleDialog, { isNested: true });
  await farm.run(1);
  const dialog = apc.ui.get(ManorPromotionTitleDialog)!;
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
  await tap('btn_upPromotion');
  expect([roleTitle.getNowPromotionName(), roleTitle.isPromotion, roleTitle.isDayReward]).toEqual([
    '庄园新秀',
    false,
    true,
  ]);
  await tap('nd_dayReward', 'btn_get');
  apc.ui.closeAs(apc.manorRewardDialog);
  await farm.run(1);
  expect(page().find('nd_dayReward/btn_getVideo')!.active).toBe(true);

  farm.stage.tap(dialog.btn_skipPageRight);
  await farm.run(1);
  expect(farm.stage.texts()).toContain('庄园精英I可领取');
  await tap('btn_upPromotion');
  expect([roleTitle.curPromotionID, dialog._curPageIdx]).toEqual([1, 2]);
}, 60_000);

test('the title on the profile leads here, and the profile makes room', async () => {
  const farm = await TestFarm.open({ exp: 20_000 });
  SwitchControl.varsionShield = 0;
  void apc.ui.waitsOpen(apc.PersonalNewDialog, { uid: apc.user.uid });
  await farm.run(2);
  const profile = apc.ui.get(apc.PersonalNewDialog)!.node.getComponentInChildren(UserInfoPersonPage)!;
  profile.onSwitch(null, '1');
  farm.stage.tap(profile.nd_farm.nd_title);
  await farm.run(2);
  expect(apc.ui.getDialogs()).toEqual([expect.any(ManorPromotionTitleDialog)]);
}, 60_000);
