// The first minutes on the farm. The test taps where the guide's finger points, accepts everything that is free, and closes
// dialogs in the way.

import { expect, onTestFinished, test } from 'vitest';
import type { Node } from '#engine';
import { seeded } from '../server/random.ts';
import { openBrowser } from './browser.ts';
import { Pace } from './pace.ts';
import { openSite } from './site.ts';
import { Visitor } from './visitor.ts';

interface Point {
  x: number;
  y: number;
}

/** Runs in the page. Returns where the finger points, and where it drags to. */
function followFinger(): { from: Point; to?: Point } | null {
  const { stage } = apc.ui;
  const { width, height } = apc.view.win_size;
  const find = (node: Node | null, name: string): Node | null => {
    if (!node?.active || node.name === name) return node?.active ? node : null;
    for (const child of [...node.children].reverse()) {
      const found = find(child, name);
      if (found) return found;
    }
    return null;
  };
  const onScreen = ({ x, y }: Point): Point => ({
    x: (x * innerWidth) / width,
    y: ((height - y) * innerWidth) / width,
  });
  const middle = (node: Node): Point => {
    const box = node.getBoundingBoxToWorld();
    return onScreen({ x: box.x + box.width / 2, y: box.y + box.height / 2 });
  };
  const guide = stage.getChildByName('NoviceGuideDialog');
  const target = find(guide, 'nd_target');
  if (target) {
    const isSeed = find(stage, 'PlantView') && find(stage, 'nd_seeds');
    return { from: middle(target), ...(isSeed && { to: { x: innerWidth / 2, y: innerHeight / 2 + 12 } }) };
  }
  const dialog = apc.ui.getDialogs().findLast(({ node }) => node.active && node !== guide)?.node;
  for (const exit of ['btn_skip', 'btn_close', 'nd_clickTips']) {
    const node = find(dialog ?? null, exit);
    if (node) return { from: middle(node) };
  }
  // Tap beside the rewards, since a tap on them explains the item.
  if (find(dialog ?? null, 'nd_bg_mask')) return { from: onScreen({ x: width / 8, y: height / 2 }) };
  const hand = find(stage, 'nd_hand');
  const speedUp = find(stage, 'btn_speed');
  const isFree = speedUp?.children.some(({ label }) => label?.string === '免费加速');
  const offer = find(stage, 'btn_confirm') ?? find(stage, 'btn_harvest') ?? (isFree ? speedUp : null);
  if (offer) return { from: middle(offer) };
  return hand && { from: onScreen(hand.toWorld()) };
}

test('guides a new farmer from the lobby to the first harvest', async () => {
  const pace = new Pace();
  const site = await openSite({ clock: pace.clock, random: seeded(1) });
  pace.watch(site.server);
  const browser = await openBrowser();
  const visitor = await Visitor.arrive(browser, site.url, pace);
  onTestFinished(async () => {
    await browser.close();
    site.close();
  });
  await visitor.enter('nora');
  await visitor.reachLobby();
  const player = site.server.playersOnline.at(-1)!;
  // The first task, playing a hand, is done.
  site.server.run(() => (player.data('tasks').main = 1));
  await visitor.page.reload();
  await visitor.tap('btn_enter');
  await visitor.reachLobby();

  const touches = await visitor.page.context().newCDPSession(visitor.page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    touches.send('Input.dispatchTouchEvent', { type, touchPoints });
  const wheat = (): number => site.server.run(() => site.server.player(player.uid).data('bag')[11001] ?? 0);
  for (let steps = 0; wheat() === 0; steps++) {
    // Includes the two minutes in which the wheat grows and nothing is pointed at.
    expect(steps).toBeLessThan(150);
    await visitor.pass(1.5);
    const finger = await visitor.page.evaluate(followFinger);
    if (!finger) continue;
    const { from, to = from } = finger;
    await touch('touchStart', from);
    for (let part = 0.25; part <= 1; part += 0.25) {
      const at = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
      if (to !== from) await touch('touchMove', at);
      await visitor.pass(0.1);
    }
    await touch('touchEnd');
  }
  expect(visitor.errors).toEqual([]);
});
