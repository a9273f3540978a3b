import { beforeEach, expect, test } from 'vitest';
import { Label, Node } from '#engine';
import { manorRadioManager, RadioSceneType } from '#client/src/common/ManorRadioManager.ts';
import { HallRadioUI } from './hall_top/HallRadioUI.ts';
import { ScrollMode, ScrollTextBar } from './main/scoll-text-bar/ScrollTextBar.ts';
import { TestLobby } from './testing.ts';

let lobby: TestLobby;
beforeEach(async () => {
  lobby = await TestLobby.prepare();
  await lobby.run(4); // until the server's welcome message has arrived
  expect(manorRadioManager.remind()).toBeGreaterThan(500);
  manorRadioManager.radioList[RadioSceneType.Hall] = [];
});

test('scrolls broadcasts one after the other, and hides the strip between them', async () => {
  const hall = await lobby.open();
  const radio = hall.node.getComponentInChildren(HallRadioUI)!;
  const say = (...lines: string[]): void => manorRadioManager.addRadio(lines, RadioSceneType.Hall);
  expect(radio.node.active).toBe(false);
  say('<color=#ffd76a>阿桃</color>赢了', '阿旺赢了');
  const shown: string[] = [];
  for (let second = 0; second < 20; second++) {
    const text = radio.node.active ? radio.lbl_radioContent.string : '';
    if (text !== shown.at(-1)) shown.push(text);
    await lobby.run(1);
  }
  expect(shown).toEqual(['<color=#ffd76a>阿桃</color>赢了', '阿旺赢了', '']);
  say('又赢了');
  expect(radio.node.active).toBe(true);
});

test.each([
  ['in turn for ever', ScrollMode.Order, ['甲', '乙', '甲', '乙', '甲']],
  ['once, and the bar stands still', null, ['甲', '乙', '']],
])('texts scroll %s', async (_, mode, seen) => {
  const node = new Node('bar');
  for (const name of ['content', 'text1', 'text2']) {
    const part = new Node(name);
    part.setSize(name === 'content' ? 100 : 0, 30);
    if (name !== 'content') part.addComponent(Label);
    node.addChild(part);
  }
  const bar = node.addComponent(ScrollTextBar);
  lobby.stage.canvas.addChild(node);
  if (mode) bar.put(['甲', '乙'], mode);
  else bar.stack.push('甲', '乙');
  bar.stack = mode ? [] : bar.stack;
  bar.restartScroll();
  const shown: string[] = [];
  for (let tick = 0; tick < 90; tick++) {
    const text = (bar.text1_go ? bar.text1 : bar.text2).string;
    if (text !== shown.at(-1)) shown.push(text);
    await lobby.stage.run(0.1);
  }
  expect(shown.slice(0, seen.length)).toEqual(seen);
  expect(bar.scrolling).toBe(mode !== null);
});
