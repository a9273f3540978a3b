import { expect, test } from 'vitest';
import { openGame } from '#client/framework/testing.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import '#client/room/index.ts';
import { TestRoom } from '#client/room/testing.ts';
import { model } from '../tableinfo/RData.ts';
import { PromotedHall } from './PromotedHall.ts';

const IS_TOP = '您的头衔已达上限。';
const IS_KEPT = '触发头衔保护，侍郎以下不掉头衔等级。';

test.each([
  ['a new title', [4, 5], [3, 0], 0, ['头衔晋升！', '+1']],
  ['one more imprint', [4, 4], [1, 2], 0, ['印记增加！', '+1']],
  ['the highest title', [39, 39], [9, 9], 0, [IS_TOP]],
  ['one imprint less', [20, 20], [2, 1], 0, ['印记减少', '-1']],
  ['no imprint to lose', [1, 1], [0, 0], 0, ['本轮结束']],
  ['a protected title', [4, 4], [1, 0], 1, [IS_KEPT]],
  ['a title that a card protects', [20, 20], [0, 0], 1, ['头衔降段保护卡已自动生效，保留当前头衔。']],
  ['a lower title', [20, 19], [0, 4], 0, ['头衔下降', '-2']],
])('ends a round of the challenge with %s', async (_, level, imprint, isProtect, told) => {
  const stage = await openGame();
  await TestRoom.open({ gameType: 10, seed: 1 });
  model.energyTitleInfo = { level, imprint, needImprint: [5, 5], isProtect };
  const opening = ui.open(PromotedHall);
  const seen = new Set<string>();
  for (let left = 4; left > 0; left -= 0.2) {
    await stage.run(0.2);
    for (const text of stage.texts()) seen.add(text);
  }
  await opening;
  const words = [...seen].filter((text) => /^[+-]\d|！$|印记减少|头衔下降|本轮结束|。$/.test(text));
  expect(words).toEqual(told);
  expect(seen).toContain('下一轮');
});
