import { beforeEach, expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestActivity } from '../testing.ts';
import { DialogType, RewardDialog2, type RewardOptions, RewardUI } from './RewardDialog2.ts';

let game: TestActivity;
beforeEach(async () => {
  game = await TestActivity.prepare();
});

const shown = (): string[] =>
  ui
    .get(RewardDialog2)!
    .rewardItemList.filter(({ node }) => node.active)
    .map((cell) => cell.ltxt_rewardCount.string || cell.lbl_useCount.string);

test.each([
  [1, [1]],
  [5, [5]],
  [6, [5, 1]],
  [12, [5, 5, 2]],
])('shows %d rewards, five to a page', async (count, pages) => {
  let closed = 0;
  const rewardList = Array.from({ length: count }, (_, i) => ({ id: 50, num: i === 0 ? 12_000 : '一袋' }));
  const options: RewardOptions = {
    type: DialogType.COMMON,
    data: { title: '首充奖励', rewardList },
    callBack: { callBack: () => closed++ },
  };
  RewardUI.show(options);
  await game.run(1);
  expect(shown()[0]).toBe('x1.2万');
  for (const size of pages) {
    expect(shown()).toHaveLength(size);
    await game.tap(ui.get(RewardDialog2)!.btn_multipleGet);
  }
  expect([ui.get(RewardDialog2), closed]).toEqual([null, pages.length]);
});
