import { beforeEach, describe, expect, test } from 'vitest';
import { display, engine, Layout, Node, tween, Widget } from './index.ts';
import { openStage } from './testing.ts';
import type { Stage } from './testing.ts';

let stage: Stage;
beforeEach(async () => {
  stage = await openStage();
});

const box = (width: number, height = width, anchor = 0.5): Node => {
  const node = new Node();
  node.setSize(width, height);
  node.setAnchor(anchor, anchor);
  return node;
};
const row = (...children: Node[]): Node => {
  const node = box(300, 200);
  for (const child of children) node.addChild(child);
  return node;
};
/** Lower left corners. */
const places = (node: Node): string =>
  node.children
    .map((child) => child.getBoundingBox())
    .map(({ x, y }) => `${x},${y}`)
    .join(' ');

describe('layout', () => {
  const padding = { left: 10, right: 10, top: 20, bottom: 20 };
  test.each<[string, Partial<Layout>, string, number[]]>([
    ['in a row', { type: 'horizontal', spacingX: 5, padding }, '-140,-50 -35,-25 20,-5', [300, 200]],
    ['in a column', { type: 'vertical', spacingY: 5, padding }, '-50,-20 -25,-75 -5,-90', [300, 200]],
    ['in a grid', { type: 'grid', spacingX: 150, spacingY: 5, padding }, '-140,-20 -140,-75 60,-35', [300, 200]],
    [
      'in a box that fits a row',
      { type: 'horizontal', padding, resize: 'container' },
      '-80,-50 20,-25 70,-5',
      [180, 200],
    ],
    [
      'in a box that fits a column',
      { type: 'vertical', padding, resize: 'container' },
      '-50,-20 -25,-70 -5,-80',
      [300, 200],
    ],
    ['in a box that fits a grid', { type: 'grid', padding, resize: 'container' }, '-140,-50 -40,0 10,40', [300, 140]],
  ])('%s, whatever the anchors', (_, props, expected, size) => {
    const node = row(box(100, 100, 0), box(50), box(10, 10, 1));
    const layout = node.addComponent(Layout, props);
    layout.updateLayout();
    const [first] = node.children;
    // A row doesn't change the children's y, nor a column their x.
    if (props.type === 'horizontal') node.children.forEach((child) => (child.y = (child.anchorY - 0.5) * child.height));
    if (props.type === 'vertical') node.children.forEach((child) => (child.x = (child.anchorX - 0.5) * child.width));
    expect(places(node)).toBe(expected);
    expect([node.width, node.height]).toEqual(size);
    expect(first!.width).toBe(100);
  });

  test('updates in the same frame, inner layouts first, without gaps for hidden children', () => {
    const inner = row(box(50), box(50));
    const outer = row(inner, box(100));
    outer.addComponent(Layout, { resize: 'container' });
    inner.addComponent(Layout, { resize: 'container' });
    stage.canvas.addChild(outer);
    engine.frame(0.1);
    expect(outer.width).toBe(200);
    inner.children[0]!.active = false;
    engine.frame(0.1);
    expect([inner.width, outer.width]).toEqual([50, 150]);
    inner.destroyAllChildren();
    inner.addChild(box(70));
    outer.getComponent(Layout)!.updateLayout();
    expect([inner.width, outer.width]).toEqual([70, 170]);
  });
});

describe('widget', () => {
  test.each<[string, Partial<Widget>, number[]]>([
    ['left and top', { left: 10, top: 20 }, [-140, 30, 100, 50]],
    ['right and bottom', { right: 10, bottom: 20 }, [40, -80, 100, 50]],
    ['stretched', { left: 10, right: 20, top: 0, bottom: 0 }, [-140, -100, 270, 200]],
    ['in the middle', { centerX: 5, centerY: 0 }, [-45, -25, 100, 50]],
    ['nothing', {}, [57, -35, 100, 50]],
  ])('%s', (_, props, [x, y, width, height]) => {
    const child = box(100, 50, 0);
    child.setPosition(57, -35);
    child.addComponent(Widget, props);
    stage.canvas.addChild(row(child));
    expect(child.getBoundingBox()).toEqual({ x, y, width, height });
  });

  test('aligns again when its parent or a distance changes, but does not disturb tweens', () => {
    const outer = box(10);
    const inner = box(100);
    outer.addComponent(Widget, { left: 0, right: 0, top: 0, bottom: 0 });
    const widget = inner.addComponent(Widget, { right: 0 });
    outer.addChild(inner);
    stage.canvas.addChild(outer);
    expect([outer.width, inner.x]).toEqual([1280, 590]);

    tween(inner).to(0.1, { x: 0 }).start();
    engine.frame(0.1);
    engine.frame(0.1);
    expect(inner.x).toBe(0);

    const insets = { left: 0, right: 0, top: 0, bottom: 0 };
    display.setFrame({ width: 640, height: 720, pixelRatio: 1, insets });
    engine.frame(0.1);
    expect([outer.height, inner.x]).toEqual([1440, 590]);

    widget.right = 40;
    engine.frame(0.1);
    expect(inner.x).toBe(550);
    widget.right = 50;
    widget.updateAlignment();
    expect(inner.x).toBe(540);
  });

  test('aligns to a target that is not its parent', () => {
    const parent = row();
    parent.setPosition(100, 0);
    const child = box(100);
    parent.addChild(child);
    child.addComponent(Widget, { left: 0, target: stage.canvas });
    stage.canvas.addChild(parent);
    expect(child.toWorld().x).toBe(50);
  });
});
