import { beforeEach, expect, test, vi } from 'vitest';
import { Component, engine, instantiate, Node, prefab, ProgressBar, Slider, Toggle, ToggleGroup } from '../index.ts';
import { openStage } from '../testing.ts';
import type { Stage } from '../testing.ts';
import { touches } from '../touch.ts';

let stage: Stage;
beforeEach(async () => {
  stage = await openStage();
});

class Screen extends Component {
  calls: unknown[] = [];
  onTab(tab: Toggle, data: string): void {
    this.calls.push([tab.isChecked, data]);
  }
  onSlide(slider: Slider): void {
    this.calls.push(slider.progress);
  }
}

const show = (tree: Node): Screen => {
  stage.canvas.addChild(tree);
  return tree.getComponent(Screen)!;
};

test('only taps call the handler of a toggle, and one toggle of a group stays checked', () => {
  const tabs = prefab(() => (
    <node>
      <Screen />
      <node name="tabs">
        <ToggleGroup />
        {['0', '1'].map((data, i) => (
          <node w={50} h={50} x={i * 50}>
            <Toggle handler={{ method: 'onTab', data }} isChecked={i === 0} />
            <node name="checkmark" />
          </node>
        ))}
      </node>
    </node>
  ));
  const screen = show(instantiate(tabs));
  const group = screen.node.children[0]!.getComponent(ToggleGroup)!;
  const [first, second] = group.items as [Toggle, Toggle];
  const state = (): string => group.items.map((tab) => Number(tab.isChecked)).join('');

  second.check();
  expect([state(), first.node.children[0]!.active, screen.calls]).toEqual(['01', false, []]);
  stage.tap(first);
  stage.tap(first);
  expect([state(), first.node.children[0]!.active]).toEqual(['10', true]);
  group.allowSwitchOff = true;
  stage.tap(first);
  second.interactable = false;
  stage.tap(second);
  expect(state()).toBe('00');
  expect(screen.calls).toEqual([
    [true, '0'],
    [true, '0'],
    [false, '0'],
  ]);
});

test.each([
  [0.25, 25],
  // At least as wide as high, so that its round ends keep their shape.
  [0.01, 10],
  [12 / 10, 100],
  [-1, 0],
  [0 / 0, 0],
])('a bar at %d is %d wide', (progress, width) => {
  const tree = new Node();
  const bar = new Node('bar');
  bar.setSize(100, 10);
  tree.addChild(bar);
  const left = (): number => bar.getBoundingBox().x;
  tree.addComponent(ProgressBar).progress = progress;
  expect([bar.width, left()]).toEqual([width, -50]);
});

test('a slider follows the finger, and calls its handler only for that', () => {
  const slider = prefab(() => (
    <node>
      <Screen />
      <node name="slider" w={200} h={40} anchorX={0}>
        <Slider handler={{ method: 'onSlide' }} progress={0.5} />
        <node name="Handle" />
      </node>
    </node>
  ));
  const screen = show(instantiate(slider));
  const node = screen.node.find('slider')!;
  expect(node.children[0]!.x).toBe(100);
  node.getComponent(Slider)!.progress = 0.1;
  touches.down(1, { x: 640 + 50, y: 360 });
  touches.move(1, { x: 640 + 500, y: 360 });
  touches.move(1, { x: 640 + 510, y: 360 });
  expect(screen.calls).toEqual([0.25, 1]);
  expect(node.children[0]!.x).toBe(200);
});

test('reports a missing handler method', () => {
  const node = new Node();
  node.setSize(10, 10);
  node.addComponent(Toggle).handler = { method: 'nowhere' };
  stage.canvas.addChild(node);
  engine.onError = vi.fn();
  stage.tap(node);
  expect(engine.onError).toHaveBeenCalledOnce();
});
