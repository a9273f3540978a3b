import { expect, test } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { MedalKindItem } from '#client/hall/medal/MedalKindItem.ts';
import { NewMedalWallDialog } from '#client/hall/medal/NewMedalWallDialog.ts';
import { TestActivity } from '../testing.ts';
import { PersonalNewDialog } from './PersonalNewDialog.ts';
import { UserInfoPersonPage } from './UserInfoPersonPage.ts';

test('hides the tip of a medal when its row shows another kind', async () => {
  const game = await TestActivity.prepare();
  const dialog = await game.open(PersonalNewDialog, { uid: user.uid });
  const page = dialog.node.getComponentsInChildren(UserInfoPersonPage)[0]!;
  page.onSwitch(null, '2');
  await game.run(1);
  const { list } = page.node.getComponentsInChildren(NewMedalWallDialog)[0]!;
  const tips = () => list.content.getComponentsInChildren(MedalKindItem).filter(({ nd_tip }) => nd_tip.active);
  await game.tap(list.content.getComponentsInChildren(MedalKindItem)[0]!.nd_medals[0]!);
  expect(tips()).toHaveLength(1);
  list.scrollTo(list.numItems - 1);
  await game.run(0.5);
  expect(tips()).toEqual([]);
});
