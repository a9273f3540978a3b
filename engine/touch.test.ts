import { beforeEach, describe, expect, test, vi } from 'vitest';
import { BlockInput, input, Mask, Node } from './index.ts';
import type { TouchEvent } from './index.ts';
import { openStage } from './testing.ts';
import type { Stage } from './testing.ts';
import { isWithinReach, touches } from './touch.ts';

let stage: Stage;
let log: string[];
const taken = (): string => log.splice(0).join(', ');

beforeEach(async () => {
  stage = await openStage();
  log = [];
});

const TYPES = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'] as const;

/** A square in the middle of its parent that logs its touch events. */
function square(name: string, size: number, parent = stage.canvas, x = 0): Node {
  const node = new Node(name);
  node.setSize(size, size);
  node.x = x;
  parent.addChild(node);
  return node;
}
function hear(node: Node, capture = false): Node {
  for (const type of TYPES) {
    node.on(type, () => log.push(`${node.name}${capture ? '^' : ''} ${type.slice(6)}`), undefined, capture);
  }
  return node;
}
const ear = (name: string, size: number, parent?: Node, x?: number): Node => hear(square(name, size, parent, x));

/** World points are counted from the lower left corner, these from the middle. */
const at = (x: number, y = 0): { x: number; y: number } => ({ x: 640 + x, y: 360 + y });
function touch(x: number): string {
  touches.down(1, at(x));
  touches.up(1, at(x));
  return taken();
}

describe('a touch goes to', () => {
  test.each<[string, () => void, string]>([
    ['the topmost', () => [ear('low', 100), ear('high', 100)], 'high start, high end'],
    ['the one with the higher z', () => [(ear('low', 100).zIndex = 1), ear('high', 100)], 'low start, low end'],
    [
      'a child, then its parent',
      () => ear('child', 50, ear('parent', 10)),
      'child start, parent start, child end, parent end',
    ],
    ['one below a node without listeners', () => [ear('low', 100), square('picture', 100)], 'low start, low end'],
    [
      'one below a node that is missed',
      () => [ear('low', 100), ear('high', 100, stage.canvas, 80)],
      'low start, low end',
    ],
    ['not a hidden one', () => [ear('low', 100), (ear('high', 100).active = false)], 'low start, low end'],
    ['also an invisible one', () => [ear('low', 100), (ear('high', 100).opacity = 0)], 'high start, high end'],
    ['nobody without size', () => ear('low', 0), ''],
    [
      'both, if the upper one lets it pass',
      () => [ear('low', 100), (ear('high', 100).swallowTouches = false)],
      'high start, low start, high end, low end',
    ],
    [
      'a parent once, if its child lets it pass',
      () => (ear('child', 50, ear('parent', 100)).swallowTouches = false),
      'child start, parent start, child end, parent end',
    ],
    ['nobody below a blocker', () => [ear('low', 100), square('block', 100).addComponent(BlockInput)], ''],
    [
      'the child of a blocker',
      () => ear('child', 50, square('block', 100).addComponent(BlockInput).node),
      'child start, child end',
    ],
    [
      'nobody outside a mask',
      () => (ear('child', 100, square('mask', 20).addComponent(Mask).node, 30).parent!.x = -30),
      '',
    ],
    [
      'one in the hole of a mask',
      () => [ear('low', 100), hear(square('mask', 20).addComponent(Mask, { inverted: true }).node)],
      'low start, low end',
    ],
    [
      'the lower one, through a passable parent',
      () => [ear('low', 100), (ear('child', 50, ear('high', 100)).parent!.isPassable = true)],
      'low start, low end',
    ],
    [
      'a small button beside it',
      () => [ear('low', 100), (ear('small', 20, stage.canvas, 25).grip = 50)],
      'small start, small end',
    ],
    [
      'the button itself, not a small one beside it',
      () => [(ear('low', 40).grip = 50), (ear('small', 20, stage.canvas, 25).grip = 50)],
      'low start, low end',
    ],
    [
      'the nearer of two small buttons',
      () => [(ear('near', 20, stage.canvas, -15).grip = 50), (ear('far', 20, stage.canvas, 25).grip = 50)],
      'near start, near end',
    ],
    [
      'something beside a small button',
      () => [ear('beside', 20), (ear('small', 20, stage.canvas, 25).grip = 50)],
      'beside start, beside end',
    ],
    [
      'nobody, if the small button beside it is covered',
      () => [(ear('small', 20, stage.canvas, 25).grip = 50), square('block', 100).addComponent(BlockInput)],
      '',
    ],
    ['nobody, if it is silenced', () => [ear('low', 100), ear('high', 100).pauseTouches()], ''],
    [
      'nobody, if it is silenced with its parent',
      () => [ear('low', 100), ear('child', 50, ear('high', 100)).parent!.pauseTouches(true)],
      '',
    ],
  ])('%s', (_, build, expected) => {
    build();
    expect(touch(5)).toBe(expected);
  });
});

test('touch events are captured from the scene down, then bubble up until stopped', () => {
  const parent = ear('parent', 100);
  const child = hear(hear(square('child', 50, parent)), true);
  hear(parent, true);
  hear(stage.canvas, true);
  child.on('touch-end', (event: TouchEvent) => event.stopPropagation());
  expect(touch(0)).toBe(
    'Canvas^ start, parent^ start, child^ start, child start, parent start, Canvas^ end, parent^ end, child^ end, child end',
  );
});

test('capture listeners also get touches that a blocker takes', () => {
  square('block', 100).addComponent(BlockInput);
  hear(stage.canvas, true);
  expect(touch(0)).toBe('Canvas^ start, Canvas^ end');
  expect(touch(300)).toBe('');
});

test('a finger keeps its first target, and gets touch-end only within its box', () => {
  const node = ear('a', 100);
  ear('b', 100, stage.canvas, 200);
  touches.down(1, at(0));
  touches.move(1, at(200));
  touches.up(1, at(200));
  expect(taken()).toBe('a start, a move, a cancel');

  touches.down(1, at(0));
  touches.cancel(1);
  expect(taken()).toBe('a start, a cancel');

  touches.down(1, at(0));
  node.active = false;
  touches.up(1, at(0));
  expect(taken()).toBe('a start');
});

test('parents get touch-end after the target was destroyed', () => {
  const child = ear('child', 50, ear('parent', 100));
  touches.down(1, at(0));
  taken();
  child.destroy();
  touches.up(1, at(0));
  expect(taken()).toBe('parent end');
});

test('tracks several fingers at once, each with its own target', () => {
  const map = ear('map', 400);
  ear('pad', 100, stage.canvas, 400);
  const seen: object[] = [];
  let kept: TouchEvent | null = null;
  map.on('touch-move', (event: TouchEvent) => {
    kept = event;
    seen.push(event.getTouches().map((finger) => [finger.id, finger.getDelta().x]));
  });
  touches.down(1, at(0));
  touches.down(2, at(400));
  touches.down(3, at(50));
  touches.move(1, at(10));
  touches.move(3, at(70));
  touches.move(3, at(70));
  touches.up(2, at(400));
  expect(taken()).toBe('map start, pad start, map start, map move, map move, pad end');
  expect(seen).toEqual([
    [[1, 10], [2, 0], [3, 0]],
    [[1, 0], [2, 0], [3, 20]],
  ]); // prettier-ignore
  touches.move(3, at(90));
  expect(kept!.getLocation()).toEqual(at(90));
  expect(kept!.getStartLocation()).toEqual(at(50));
});

test('ignores further fingers without multi-touch', () => {
  ear('a', 100);
  input.multiTouch = false;
  touches.down(1, at(0));
  touches.down(2, at(10));
  touches.up(2, at(10));
  touches.up(1, at(0));
  touches.down(2, at(0));
  expect(taken()).toBe('a start, a end, a start');
});

test('sends the mouse wheel to the nearest listener at or above the node', () => {
  const turned = vi.fn();
  ear('map', 400).on('mouse-wheel', ({ scrollY }: { scrollY: number }) => turned(scrollY));
  const dialog = square('dialog', 100).addComponent(BlockInput);
  touches.wheel(3, at(0));
  expect(turned).not.toHaveBeenCalled();
  dialog.enabled = false;
  touches.wheel(3, at(0));
  expect(turned).toHaveBeenCalledExactlyOnceWith(3);
});

test('reports a node as out of reach when something above it takes its touches', () => {
  const field = ear('field', 100);
  square('picture', 400);
  expect(isWithinReach(field)).toBe(true);
  const dialog = ear('dialog', 400);
  expect(isWithinReach(field)).toBe(false);
  dialog.active = false;
  expect(isWithinReach(field)).toBe(true);
});
