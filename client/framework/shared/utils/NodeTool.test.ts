import { expect, test, vi } from 'vitest';
import { Label, Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { Button } from '../../ui/components/button/Button.ts';
import { NodeTool } from './NodeTool.ts';

async function openCanvas() {
  const stage = await openStage();
  const add = (name: string, x = 0) => {
    const node = new Node(name);
    node.setSize(100, 50);
    node.setPosition(x, 0);
    stage.canvas.addChild(node);
    return node;
  };
  return { stage, add };
}

test('ignores calls with a node that has been destroyed', async () => {
  const { add } = await openCanvas();
  const [node, other] = [add('cloud'), add('sun')];
  const label = node.addComponent(Label);
  NodeTool.setLabel(node, 12);
  expect(label.string).toBe('12');
  node.destroy();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  NodeTool.setLabel(label, 'late');
  NodeTool.setActivity(node, false);
  NodeTool.onClickEnd(undefined, () => {});
  expect([label.string, node.active, NodeTool.getActive(node)]).toEqual(['12', true, false]);
  expect(NodeTool.checkNodeIntersect(node, other)).toBe(false);
  expect(NodeTool.getRelativePostion(null, null)).toEqual({ x: 0, y: 0 });
  expect(error.mock.calls).toEqual([
    ['[framework]', '传入的原始节点为空,'],
    ['[framework]', '传入的当前节点为空,传入的目标节点为空'],
  ]);
});

test("uses the node's button for clicks if it has one, and keeps only one touch-end handler per node", async () => {
  const { stage, add } = await openCanvas();
  const [plain, row] = [add('plain', -200), add('row', 200)];
  const button = row.addComponent(Button);
  const calls: string[] = [];
  for (const node of [plain, row]) {
    NodeTool.onClickEnd(node, () => calls.push(`click ${node.name}`));
    NodeTool.setTouchEnd(node, () => calls.push('first'));
    NodeTool.setTouchEnd(node, () => calls.push(`only ${node.name}`));
  }
  const tap = () => {
    calls.length = 0;
    stage.tap(plain);
    stage.tap(row);
    return calls;
  };
  expect(tap()).toEqual(['click plain', 'only plain', 'click row', 'only row']);
  button.disable = true;
  expect(tap()).toEqual(['click plain', 'only plain']);
  button.disable = false;
  for (const node of [plain, row]) NodeTool.offClickEnd(node);
  expect(tap()).toEqual([]);
});

test("converts a rectangle at the window's edge to host coordinates, also when the host reports portrait sizes", async () => {
  await openCanvas();
  const before = Object.getOwnPropertyDescriptor(apc, 'sys');
  apc.sys = { Width: 360, Height: 640 } as never;
  const rect = { x: 5, y: 5, width: 100, height: 50 };
  const placed = NodeTool.convertToPlatRectWithOpt({ rect, widget: { type: 'right', margin: 10 } });
  expect(placed).toEqual({ x: 585, y: 332.5, width: 50, height: 25 });
  expect(NodeTool.convertToGameRect(placed)).toEqual({ ...rect, x: 1170 });
  if (before) Object.defineProperty(apc, 'sys', before);
  else Reflect.deleteProperty(apc, 'sys');
});

test('returns the camera to its place after a shake', async () => {
  const { stage } = await openCanvas();
  const camera = stage.canvas.getChildByName('Main Camera')!;
  NodeTool.vibrateScreen();
  await stage.run(0.1);
  expect(Math.hypot(camera.x, camera.y)).toBeGreaterThan(5);
  await stage.run(0.25);
  expect([camera.x, camera.y]).toEqual([0, 0]);
});
