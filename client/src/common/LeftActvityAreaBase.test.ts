import { expect, test } from 'vitest';
import { Layout, Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { LeftActvityAreaBase } from './LeftActvityAreaBase.ts';

test('folds a column to its first buttons, and shows all of them when unfolded', async () => {
  const stage = await openStage();
  const root = new Node('column');
  const [area, toggle, shade] = ['nd_layoutArea', 'btn_openAndClose', 'nd_bg_black'].map((name) => {
    const node = new Node(name);
    root.addChild(node);
    return node;
  });
  area!.addComponent(Layout);
  const column = root.addComponent(LeftActvityAreaBase);
  stage.canvas.addChild(root);
  await stage.run(0.1);
  column._isAllOpen = false;
  column.openState = 0;
  column.btn_arr = Array.from({ length: 6 }, (_, i) => new Node(String(i)));
  column.btnCfg = Object.fromEntries(
    column.btn_arr.map((_, i) => [i, { actId: i, inArrIndex: i, clickCb() {}, showCondition: () => i !== 1 }]),
  );
  const shown = (): string => column.btn_arr.flatMap(({ active, name }) => (active ? name : [])).join('');
  column.initCfgBtnShow();
  expect([shown(), toggle!.active, shade!.active]).toEqual(['0234', true, false]);
  column.onClickBtnOpenAndClose();
  expect([shown(), toggle!.active, shade!.active]).toEqual(['02345', true, true]);
  column.onClickBtnOpenAndClose();
  expect(shown()).toBe('0234');
});
