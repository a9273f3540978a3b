import { expect, test } from 'vitest';
import { DailyGiftPageBox } from '#client/activity/dailyGift/DailyGiftPageBox.ts';
import { TestActivity } from '#client/activity/testing.ts';
import { R } from '#client/core/common/reference/R.ts';
import { LuckyTurnplateDialog } from './LuckyTurnplateDialog.ts';

test('a tap on the middle of the wheel turns it, like the button', async () => {
  const game = await TestActivity.prepare();
  const path = R['activity-assets'].turnplateDialog.prefab.luckyTurnPlateDialog;
  const box = await game.open(DailyGiftPageBox, { bundleName: 'activity-assets', path, index: 1 });
  await game.run(1);
  const page = box.node.getComponentInChildren(LuckyTurnplateDialog)!;
  for (const [button, left] of [
    [page.btn_hub, '4'],
    [page.btn_draw, '3'],
  ] as const) {
    await game.tap(button);
    await game.run(8);
    expect(await game.rewards()).toHaveLength(1);
    expect(page.lbl_count.string).toBe(left);
  }
});
