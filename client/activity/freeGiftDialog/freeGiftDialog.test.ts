import { expect, test } from 'vitest';
import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { TestActivity } from '../testing.ts';
import { freeGiftDialog } from './freeGiftDialog.ts';

test('shows the reward of a video even if the page closes before the bar has moved', async () => {
  const game = await TestActivity.prepare();
  const { value } = await res.load(R['activity-assets'].freeGiftDialog.prefeb.freeGiftDialog);
  const page = instantiate(value!).getComponent(freeGiftDialog)!;
  ui.stage.addChild(page.node);
  void page.initData(true);
  await game.run(1);
  game.server((player) => void (player.data('freeGift').rate = page.data!.reward[0]!.rate - 1));
  await game.tap(page.btn_get, 0.2);
  page.node.destroy();
  await game.run(2);
  expect((await game.rewards())[0]).toMatchObject({ id: WarehouseID.Bean });
});
