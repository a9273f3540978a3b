import { expect, test } from 'vitest';
import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestActivity } from '../testing.ts';
import { VipPage } from './VipPage.ts';

async function openPage() {
  const game = await TestActivity.prepare();
  const { value } = await res.load(R['activity-assets'].vipPage.vipPage);
  const page = instantiate(value!).getComponent(VipPage)!;
  ui.stage.addChild(page.node);
  page.onOpen();
  await game.run(1);
  return { game, page };
}

test('a share starts the trial, which runs for three days with daily rewards', async () => {
  const { game, page } = await openPage();
  expect(page.txt_surplusTime.string).toBe('体验VIP剩余时间:');
  await game.tap(page.btn_getReward, 2);
  expect(page.nd_dateArr.slice(0, 2).map(({ string }) => string)).toEqual(['2', '23']);
  const beans = game.owns(50);
  await game.tap(page.btn_getReward, 2);
  expect([game.owns(50) > beans, page.btn_getReward.active]).toEqual([true, false]);
});

test('shows the daily reward even if the page closed before the reply', async () => {
  const { game, page } = await openPage();
  await game.tap(page.btn_getReward, 2);
  game.lobby.room.net.latency = 1000;
  await game.tap(page.btn_getReward, 0.3);
  page.node.destroy();
  await game.run(4);
  expect((await game.rewards())[0]).toMatchObject({ num: 500_000 });
});
