import { expect, test } from 'vitest';
import { assets, engine, instantiate, Label, Node, prefab, RichText } from './index.ts';
import { openStage } from './testing.ts';

test('runs timers and their promises before each frame, as browsers do', async () => {
  const stage = await openStage();
  const seen: string[] = [];
  const tell = (): unknown => seen.push('frame');
  engine.on('before-update', tell);
  setTimeout(async () => {
    seen.push('timer');
    await Promise.resolve();
    seen.push('promise');
  }, 20);
  await stage.run(0.05);
  engine.off('before-update', tell);
  expect(seen).toEqual(['frame', 'timer', 'promise', 'frame', 'frame']);
});

test('stops the clock while assets load', async () => {
  const stage = await openStage();
  const started = engine.time;
  let loadedAt = -1;
  assets.loadBundle('common', {}, () => (loadedAt = engine.time));
  await stage.run(1);
  expect([loadedAt, Math.round(engine.time - started)]).toEqual([started, 1000]);
});

test('lists the visible texts from top to bottom', async () => {
  const stage = await openStage();
  const text = (y: number, string: string): Node => {
    const node = new Node();
    node.y = y;
    node.addComponent(Label, { string });
    return node;
  };
  for (const node of [text(0, 'low'), text(50, 'high'), text(20, 'hidden'), text(30, 'clear')])
    stage.canvas.addChild(node);
  stage.canvas.children.at(-2)!.active = false;
  stage.canvas.children.at(-1)!.opacity = 0;
  const rich = prefab(() => (
    <node y={-50}>
      <RichText string="<color=#ff0000>red</color> &lt;" />
    </node>
  ));
  stage.canvas.addChild(instantiate(rich));
  expect(stage.texts()).toEqual(['high', 'low', 'red <']);
});
