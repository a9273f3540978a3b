import { beforeEach, describe, expect, test } from 'vitest';
import { engine, Node, PageView, ScrollView } from '../index.ts';
import { openStage } from '../testing.ts';
import type { Stage } from '../testing.ts';
import { touches } from '../touch.ts';
import { ScrollAxis } from './scroll-axis.ts';

let stage: Stage;
let log: string[];
const taken = (): string => log.splice(0).join(', ');

beforeEach(async () => {
  stage = await openStage();
  log = [];
});

const ENDS = ['top', 'bottom', 'left', 'right'];

/** A view of 200 by 200 with content of the given size. It logs all of its events except "scrolling". */
function scroll(name: string, width: number, height: number, parent = stage.canvas, type = ScrollView): ScrollView {
  const [node, content] = [new Node(name), new Node('content')];
  node.setSize(200, 200);
  content.setSize(width, height);
  node.addChild(content);
  const view = node.addComponent(type, { horizontal: width > 200, vertical: height > 200 });
  for (const type of [
    'scroll-began',
    'scroll-ended',
    ...ENDS.flatMap((end) => [`scroll-to-${end}`, `bounce-${end}`]),
  ]) {
    node.on(type, () => log.push(`${name} ${type}`));
  }
  parent.addChild(node);
  return view;
}

const button = (parent: Node): Node => {
  const node = new Node('button');
  node.setSize(100, 100);
  for (const type of ['touch-start', 'touch-end', 'touch-cancel']) node.on(type, () => log.push(type));
  parent.addChild(node);
  return node;
};

const offset = (view: ScrollView): number[] => Object.values(view.getOffset()).map((value) => Math.round(value));

describe('fingers', () => {
  test('a drag scrolls the content and cancels the touch of the child below, a tap does not', () => {
    const view = scroll('list', 200, 1000);
    const child = button(view.content);
    view.scrollToOffset({ x: 0, y: 400 });
    stage.tap(child);
    expect(taken()).toBe('touch-start, touch-end');
    stage.drag(child, { x: 20, y: 150 });
    expect(taken()).toBe('touch-start, touch-cancel, list scroll-began, list scroll-ended');
    expect(offset(view)).toEqual([0, 550]);
  });

  test('a flick glides until it stops or is touched, which is no tap', () => {
    const view = scroll('list', 200, 9000);
    const child = button(view.content);
    child.y = 4400;
    stage.drag(view, { x: 0, y: 90 }, true);
    const start = offset(view)[1]!;
    engine.step(0.2);
    expect(offset(view)[1]!).toBeGreaterThan(start + 50);
    taken();
    stage.tap(view);
    expect(taken()).toBe('list scroll-ended');
    stage.drag(view, { x: 0, y: 90 }, true);
    engine.step(5);
    expect(taken()).toBe('list scroll-began, list scroll-ended');
  });

  test('content resists being pulled beyond its end, and springs back', () => {
    const view = scroll('list', 200, 1000);
    touches.down(1, { x: 640, y: 360 });
    touches.move(1, { x: 640, y: 260 });
    const first = -offset(view)[1]!;
    touches.move(1, { x: 640, y: 160 });
    const second = -offset(view)[1]!;
    expect([first > 30 && first < 60, second - first < first]).toEqual([true, true]);
    touches.up(1, { x: 640, y: 160 });
    expect(taken()).toBe('list scroll-began, list bounce-top');
    engine.step(1);
    expect([taken(), offset(view)]).toEqual(['list scroll-ended', [0, 0]]);
  });
});

describe('a horizontal view in a list in a page view', () => {
  const build = (): [page: ScrollView, list: ScrollView, strip: ScrollView] => {
    const page = scroll('page', 1000, 200);
    const list = scroll('list', 200, 1000, page.content);
    list.node.x = -400;
    const strip = scroll('strip', 500, 200, list.content);
    strip.node.y = 400;
    return [page, list, strip];
  };

  test.each([
    ['sideways moves the strip', { x: -100, y: 10 }, [0, 0, 100]],
    ['up moves the list', { x: 10, y: 100 }, [0, 100, 0]],
    ['sideways at the strip’s end moves the page', { x: -100, y: 10 }, [100, 0, 300], 300],
  ])('%s', (_, by, expected, start = 0) => {
    const [page, list, strip] = build();
    strip.scrollToOffset({ x: start, y: 0 });
    stage.drag(strip, by);
    engine.step(1);
    expect([offset(page)[0], offset(list)[1], offset(strip)[0]]).toEqual(expected);
  });

  test('the wheel scrolls the list, or the horizontal view if there is none', () => {
    const [page, list, strip] = build();
    const at = strip.node.toWorld();
    touches.wheel(-50, at);
    touches.wheel(0, at, -100);
    engine.step(0.2);
    expect([offset(page)[0], offset(list)[1], offset(strip)[0]]).toEqual([0, 50, 100]);
    const alone = scroll('alone', 500, 200);
    touches.wheel(-100, alone.node.toWorld());
    engine.step(0.2);
    expect(offset(alone)).toEqual([100, 0]);
  });
});

describe('scrolling by code', () => {
  test('scrolls to offsets, percentages and ends, at once or over time', () => {
    const view = scroll('list', 200, 1200);
    view.scrollToPercentVertical(0.8);
    expect([offset(view), taken()]).toEqual([[0, 200], '']);
    view.scrollToBottom(0.5);
    engine.step(0.25);
    expect(offset(view)[1]).toBeGreaterThan(500);
    engine.step(0.25);
    expect([offset(view), taken()]).toEqual([[0, 1000], 'list scroll-began, list scroll-to-bottom, list scroll-ended']);
    view.scrollToOffset({ x: 50, y: -50 }, -1);
    expect([offset(view), taken()]).toEqual([[0, 0], 'list scroll-to-top']);
  });

  test('keeps the offset of growing content, and the end of shrinking content', () => {
    const view = scroll('list', 200, 1000);
    view.scrollToOffset({ x: 0, y: 300 });
    view.content.height = 2000;
    engine.frame(0.1);
    expect(offset(view)).toEqual([0, 300]);
    view.content.height = 400;
    engine.frame(0.1);
    expect([offset(view), taken()]).toEqual([[0, 200], '']);
  });

  test('scrolls with the mouse wheel', () => {
    const view = scroll('list', 200, 1000);
    const at = { x: 640, y: 360 };
    touches.wheel(-100, at);
    touches.wheel(-100, at);
    engine.step(0.2);
    expect(offset(view)).toEqual([0, 200]);
  });
});

test.each([
  ['pushed to the next page', -60, true, 1],
  ['pulled over the middle', -120, false, 1],
  ['pulled too little', -80, false, 0],
  ['pushed beyond the first', 60, true, 0],
])('a page view %s', (_, x, flick, page) => {
  const view = scroll('pages', 600, 200, stage.canvas, PageView) as PageView;
  [-200, 0, 200].forEach((place) => {
    const node = new Node();
    node.setSize(200, 200);
    node.x = place;
    view.content.addChild(node);
  });
  stage.drag(view, { x, y: 0 }, flick);
  engine.step(0.5);
  expect([view.pageIndex, offset(view)]).toEqual([page, [page * 200, 0]]);
  view.scrollToPage(2, 0.1);
  engine.step(0.1);
  expect(offset(view)).toEqual([400, 0]);
});

test('glides the same way at any frame rate, and stops within its ends', () => {
  const ends = [1 / 60, 1 / 7, 0.25].map((dt) => {
    const axis = new ScrollAxis();
    axis.offset = 500;
    axis.speed = 3000;
    for (let t = 0; t < 0.5 - 1e-9; t += dt) axis.step(Math.min(dt, 0.5 - t), 1000);
    const middle = axis.offset;
    for (let i = 0; i < 20; i++) axis.step(0.25, 1000);
    expect([axis.offset, axis.speed]).toEqual([1000, 0]);
    return Math.round(middle);
  });
  expect(new Set(ends).size).toBe(1);
  expect(ends[0]).toBeGreaterThan(1000);
});
