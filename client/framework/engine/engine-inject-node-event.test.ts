import { expect, test } from 'vitest';
import { Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { inputAgency } from '../input/input-index.ts';
import { InputType } from '../input/input-type.ts';
import './engine-inject-node-event.ts';

test('calls touch listeners only while input is allowed, and removes each by its node, event and callback', async () => {
  const stage = await openStage();
  const told: string[] = [];
  const hear = (): void => void told.push('heard');
  const [first, second] = [0, 1].map((index) => {
    const node = new Node();
    node.setSize(10, 10);
    node.x = index * 50;
    stage.canvas.addChild(node);
    return node.onClick(hear).onTouchStart(hear, false, 3);
  }) as [Node, Node];
  const tap = (node: Node): number => {
    told.length = 0;
    stage.tap(node);
    return told.length;
  };
  expect(tap(first)).toBe(2);
  inputAgency.block.addGroup(3);
  expect(tap(first)).toBe(1);
  inputAgency.block.addType(InputType.Touch);
  expect(tap(first)).toBe(0);
  inputAgency.block.clear();
  first.offClick(hear);
  expect([tap(first), tap(second)]).toEqual([1, 2]);
  second.on('touch-end', hear, second);
  second.offClick();
  expect(tap(second)).toBe(1);
});
