import { afterEach, expect, test, vi } from 'vitest';
import { director, EditBox, engine, sys } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { view } from '#client/framework/view/View.ts';
import '#client/core/data/SystemData.ts';
import { openStage } from '#engine/testing.ts';
import { Stage } from './Stage.ts';

afterEach(() => vi.unstubAllGlobals());

test('starts with a test account and suggests it again next time', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const boot = vi.fn();
  vi.stubGlobal('customBoot', boot);
  const stage = await openStage();
  await res.loadBundle({ bundleName: 'RLogin' });
  await director.loadScene('start');
  engine.frame(0);
  const { nd_bg, nd_stagebackGround, btn_enter, edit_account } = Stage.instance!;
  expect([Stage.in, Stage.loaded, apc.sys.sceenType]).toEqual([true, false, 1]);
  // No default name is offered, since two phones with the same name would share an account.
  stage.tap(btn_enter);
  expect([edit_account.string, EditBox.current, Stage.loaded]).toEqual(['', edit_account, false]);
  await stage.run(1);
  edit_account.string = 'random';
  stage.tap(btn_enter);
  expect([Stage.loaded, btn_enter.activeInHierarchy, nd_stagebackGround.isValid]).toEqual([true, false, false]);
  expect([sys.storage.get('TEST_QQ'), game.TEST_QQ]).toEqual(['random', expect.stringMatching(/^\d+$/)]);
  expect(boot).toHaveBeenCalledTimes(1);
  events.emit('HIDE_STAGE_BG');
  expect(nd_bg.active).toBe(false);
  events.emit('SHOW_STAGE_BG');
  expect(nd_bg.active).toBe(true);
  sys.storage.remove('TEST_QQ');
  view.adapter.unCanvasResizeEvent();
});
