import { expect, test } from 'vitest';
import { Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { SweepLightComponent } from './SweepLightComponent.ts';

test('moves the light over its node again and again, and hides it while the component is disabled', async () => {
  const stage = await openStage();
  const node = new Node();
  node.setSize(200, 100);
  const sweep = node.addComponent(SweepLightComponent);
  sweep.speed = 0.5;
  stage.canvas.addChild(node);
  const light = (): Node => node.getChildByName('light')!;
  const places = new Set<number>();
  for (let i = 0; i < 20; i++) {
    await stage.run(0.03);
    places.add(light().x);
  }
  expect([...places].sort((a, b) => a - b)).toEqual([0, 100, 200, 300]);
  sweep.enabled = false;
  expect(light().active).toBe(false);
});
