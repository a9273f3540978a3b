// Checks that pictures keep their proportions and fill their boxes.

import { expect, test } from 'vitest';
import { instantiate, type Node, Prefab, Sprite } from '#engine';
import { res } from '#client/framework/res/res-root.ts';
import type { Pen, Quad } from '#engine/view.ts';
import { openGame } from './framework/testing.ts';
import { Button } from './framework/ui/components/button/Button.ts';
import './framework/index.ts';
import './src/boot/Setup.ts';

/** How much the proportions of a box may differ from those of its picture. */
const TOLERANCE = 0.15;

const modules = import.meta.glob('../assets/*/**/*.tsx', { eager: true, import: 'default' });
const routes = Object.entries(modules).flatMap(([file, made]) => {
  const [, bundle, path] = /^\.\.\/assets\/([^/]+)\/(.+)\.tsx$/.exec(file)!;
  return made instanceof Prefab ? [{ bundle: bundle!, path: path!, type: Prefab }] : [];
});

function painted(sprite: Sprite): Quad | undefined {
  let painted: Quad | undefined;
  sprite.paint({ quad: (quad: Quad) => void (painted = quad) } as Pen);
  return painted;
}

const isFar = (shape: number, from: number, by: number): boolean => Math.abs(Math.log(shape / from)) > by;

/** Returns what is wrong with a node's picture, or null. Pictures with borders may be stretched. */
function faultOf(node: Node): string | null {
  const sprite = node.getComponent(Sprite);
  const frame = sprite?.spriteFrame;
  if (!frame || frame.borders || sprite.type === 'filled' || node.width * node.height === 0) return null;
  if (node.name === 'nd_bg_mask') return 'does not fill the window';
  const { target } = painted(sprite)!;
  const drawn = (target.width * node.scaleX) / (target.height * node.scaleY);
  if (isFar(Math.abs(drawn), frame.trimmed.width / frame.trimmed.height, 0.02)) return 'is distorted';
  // The box of a button is the area that can be tapped.
  if (node.getComponent(Button) || !isFar(node.width / node.height, frame.width / frame.height, TOLERANCE)) return null;
  return `of ${frame.width} x ${frame.height} is in a box of ${node.width} x ${node.height}`;
}

test('shows every picture in a box of its own proportions', async () => {
  const stage = await openGame();
  const faults: string[] = [];
  const check = (node: Node, path: string): void => {
    const fault = faultOf(node);
    if (fault) faults.push(`${path}/${node.name}: ${node.sprite!.spriteFrame!.name} ${fault}`);
    for (const child of node.children) check(child, `${path}/${node.name}`);
  };
  for (const route of routes) {
    const loading = res.load<Prefab>(route, { retry: 0 });
    await stage.run(0.02);
    const { value: prefab } = await loading;
    const node = instantiate(prefab!);
    check(node, route.bundle);
    node.destroy();
  }
  expect(faults).toEqual([]);
});
