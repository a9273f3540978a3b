import { expect, test } from 'vitest';
import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';
import { TestActivity } from '../testing.ts';
import { preferentialDialog } from './preferentialDialog.ts';

test('updates the special props when their week ends', async () => {
  const game = await TestActivity.prepare();
  const { room, stage } = game.lobby;
  const { flyBox } = R['activity-assets'].preferentialDialog.prefab;
  const { value: box } = await room.net.wait(Promise.resolve(res.load(flyBox)));
  stage.canvas.addChild(instantiate(box!));
  await game.run(1);
  const dialog = await game.open(preferentialDialog, { index: 0 });
  await game.lobby.sleep(7);
  await game.run(2);
  expect([dialog.curSelect, dialog.tabs[0]!.node.active]).toEqual([0, true]);
});
