import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { TestActivity } from '../testing.ts';
import { Rules_Dialog } from './Rules_Dialog.ts';

test.each([
  ['the rules of the service stand in place of its own', '每天五次', '每天五次'],
  ['without any it keeps its own', '', '观看视频'],
])('centres %s', async (_, text, begin) => {
  const game = await TestActivity.prepare();
  const dialog = await game.open(Rules_Dialog, { actType: 'freeFuQuan', text });
  const rules = dialog.nd_rules.getChildByName('freeFuQuan')!.children[0]!;
  const label = rules.find('view/content')!.children[0] as Node;
  expect(label.label!.string).toContain(begin);
  const { y, height } = label.getBoundingBoxToWorld();
  expect(y + height / 2).toBeCloseTo(dialog.nd_rules.getBoundingBoxToWorld().y - 10, 0);
});
