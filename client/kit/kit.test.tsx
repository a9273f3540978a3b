import { expect, test } from 'vitest';
import { display, instantiate, type Node, prefab, Toggle } from '#engine';
import { view } from '#client/framework/view/View.ts';
import * as tokens from '../../art/look/tokens.ts';
import { openGame } from '../framework/testing.ts';
import { Button } from '../framework/ui/components/button/Button.ts';
import { XComponent } from '../framework/x-component.ts';
import { CheckBox, Edge, EDGE, INK, Screen, Tabs, TextButton } from './index.ts';

const lobby = prefab(() => (
  <node name="lobby" w={1334} h={750}>
    <Screen>
      <Edge name="head" left={24} top={24} />
      <Edge name="foot" right={24} bottom={24} />
    </Screen>
  </node>
));

test.each([
  [1024, 768],
  [1334, 750],
  [2340, 1080],
  [2750, 1125],
])("keeps a screen's edges inside the safe area in a window of %d × %d", async (width, height) => {
  const stage = await openGame();
  const node = instantiate(lobby);
  stage.canvas.addChild(node);
  display.setFrame({ width, height, pixelRatio: 1, insets: { left: 90, right: 30, top: 0, bottom: 40 } });
  await stage.run(0.1);
  const at = (name: string) => node.find(`nd_safe/${name}`)!.toWorld();
  const { left, right, bottom } = view.getUpdateCanvasFit();
  const { width: w, height: h } = display.winSize;
  expect([left > 0, bottom > 0]).toEqual([true, true]);
  expect(at('head')).toEqual({ x: expect.closeTo(left + 24), y: expect.closeTo(h - 24) });
  expect(at('foot')).toEqual({ x: expect.closeTo(w - right - 24), y: expect.closeTo(bottom + 24) });
  expect([w >= 1333.9, h >= 749.9]).toEqual([true, true]);
});

test('selects a tapped tab, deselects the others and tells the screen', async () => {
  const told: [string, string | undefined][] = [];
  class Panel extends XComponent {
    onTab(toggle: Toggle, data?: string): void {
      told.push([toggle.node.name, data]);
    }
  }
  const stage = await openGame();
  const node = instantiate(
    prefab(() => (
      <node>
        <Panel />
        <Tabs name="tabs" items={['资料', '战绩', '成就']} on="onTab" />
        <TextButton name="btn" text="确定" y={-200} disable />
      </node>
    )),
  );
  stage.canvas.addChild(node);
  await stage.run(0.1);
  const tabs: readonly Node[] = node.getChildByName('tabs')!.children;
  stage.tap(tabs[2]!);
  expect(tabs.map((tab) => tab.getComponent(Toggle)!.isChecked)).toEqual([false, false, true]);
  expect(told).toEqual([['tab2', '2']]);
  const button = node.getChildByName('btn')!;
  expect(button.getChildByName('label')!.label!.look).toBe('grey');
  button.getComponent(Button)!.disable = false;
  expect(button.getChildByName('label')!.label!.look).toBe('normal');
});

test('keeps the scale of a small button after a tap', async () => {
  const stage = await openGame();
  const node = instantiate(prefab(() => <TextButton text="补签" scale={0.6} />));
  stage.canvas.addChild(node);
  stage.tap(node);
  await stage.run(0.3);
  expect(node.scale).toBe(0.6);
});

test('checks a box when its text is tapped', async () => {
  const stage = await openGame();
  const node = instantiate(prefab(() => <CheckBox text="记牌器" />));
  stage.canvas.addChild(node);
  await stage.run(0.1);
  stage.tap(node.getChildByName('label')!);
  expect(node.getComponent(Toggle)!.isChecked).toBe(true);
});

test('uses the colours of the pictures for texts', () => {
  const numbers = (colours: Record<string, string>) =>
    Object.fromEntries(Object.entries(colours).map(([name, colour]) => [name, parseInt(colour.slice(1), 16)]));
  expect(INK).toEqual(numbers(tokens.ink));
  const { dark, ...edges } = EDGE;
  expect(edges).toEqual(
    numbers(Object.fromEntries(Object.keys(edges).map((tone) => [tone, tokens.ramps[tone as tokens.Tone][800]]))),
  );
  expect(dark).toBe(0x08343a);
});
