import { beforeEach, expect, test } from 'vitest';
import { Node, Skeleton } from '#engine';
import type { Stage } from '#engine/testing.ts';
import { netTips } from './nettips/net-tips.ts';
import { openGame } from './testing.ts';
import { toast } from './toast/toast-module.ts';
import { WaitPreset } from './waits/wait-data.ts';
import { waits } from './waits/waits-root.ts';

let stage: Stage;
let taps = 0;
let below: Node;

beforeEach(async () => {
  stage = await openGame();
  taps = 0;
  below = new Node('below');
  below.setSize(1334, 750);
  below.on('touch-end', () => taps++);
  stage.canvas.addChild(below);
});

const root = (name: string): Node => stage.canvas.getChildByName(name)!;

test('moves toasts up one after another and removes them after a while', async () => {
  for (const text of ['undefined', '', null, '一', '二']) toast.show(text);
  toast.showRich('<color=#ff0000>三</color>');
  await stage.run(0.2);
  expect(stage.texts()).toEqual(['一', '三']);
  await stage.run(0.2);
  expect(stage.texts()).toEqual(['一', '二', '三']);
  stage.tap(below);
  await stage.run(2);
  expect([stage.texts(), taps]).toEqual([[], 1]);

  toast.hide();
  toast.show('等等', true);
  await stage.run(0.5);
  stage.tap(below);
  expect([stage.texts(), taps]).toEqual([['等等'], 1]);
  await stage.run(1.5);
  stage.tap(below);
  expect(taps).toBe(2);
});

test.each([
  [24, 742],
  [25, 850],
])('makes a toast of %d characters %d wide', async (length, width) => {
  toast.show('字'.repeat(length));
  expect(root('toast').children.at(-1)!.width).toBe(width);
});

test('keeps a long toast until it can be read, even after a short one has gone', async () => {
  const gifts = '恭喜获得 游戏豆x30万 + 超级加倍x3 + 看底牌x3';
  toast.show(gifts);
  toast.show('好');
  await stage.run(2.1);
  expect(stage.texts()).toEqual([gifts]);
  await stage.run(2);
  expect(stage.texts()).toEqual([]);
});

test('shows the same toast only once for a double tap, but again if the player keeps tapping', async () => {
  toast.show('已领取');
  await stage.run(0.3);
  toast.show('已领取');
  await stage.run(0.3);
  expect(stage.texts()).toEqual(['已领取']);
  toast.show('已领取');
  await stage.run(0.4);
  expect(stage.texts()).toEqual(['已领取', '已领取']);
});

test('blocks touches until the blocking toast has gone, even if an earlier toast goes first', async () => {
  toast.show('好');
  await stage.run(1);
  toast.show('等等', true);
  await stage.run(1.5);
  stage.tap(below);
  expect([stage.texts(), taps]).toEqual([['等等'], 0]);
});

test('stacks three long-lasting toasts inside the window', async () => {
  for (const what of ['豆', '卡', '钻']) toast.show(what.repeat(24));
  await stage.run(2);
  const [first, second, third] = root('toast').children.slice(-3);
  expect(first!.y + first!.height / 2).toBeLessThanOrEqual(375);
  expect([first!.y - second!.y, second!.y - third!.y]).toEqual([44, 44]);
});

test('keeps toasts off a title that must stay readable', async () => {
  const title = new Node('title');
  title.setSize(480, 100);
  title.y = 236;
  stage.canvas.addChild(title);
  toast.spare(title);
  toast.show('购买成功!');
  await stage.run(0.5);
  const item = root('toast').children.at(-1)!;
  expect(item.y - item.height / 2).toBeGreaterThanOrEqual(286);
});

test('blocks touches with the waiting view at once, shows it after a delay, and hides it when nothing waits any more', async () => {
  const view = root('waits');
  waits.in();
  waits.in();
  stage.tap(below);
  expect([taps, view.active, view.opacity]).toEqual([0, true, 0]);
  await stage.run(0.25);
  expect(view.opacity).toBe(255);
  const urgent = waits.in(true, 100, { text: '支付中' });
  waits.out();
  waits.out();
  waits.out();
  await stage.run(3.5);
  expect(stage.texts()).toEqual([expect.stringMatching(/^加载中\.\.\.\d\d%$/)]);
  waits.in(WaitPreset.Transparent, 0);
  urgent.out();
  urgent.out();
  await stage.run(0.2);
  stage.tap(below);
  expect([taps, view.active]).toEqual([1, false]);
  waits.out(WaitPreset.Transparent);
  expect(waits.datas.length).toBe(0);
});

test('ends a wait with its work, even if the work fails', async () => {
  const failing = waits.for(() => Promise.reject(new Error('no')), true);
  expect(waits.datas.length).toBe(1);
  await expect(failing).rejects.toThrow('no');
  const twice = waits.wrap(function (this: { by: number }, value: number) {
    return value * this.by;
  });
  expect(await twice.call({ by: 2 }, 4)).toBe(8);
  expect([waits.datas.length, root('waits').active]).toEqual([0, false]);
});

test('adds a retry button to the network notice, which runs the queued callbacks', async () => {
  const calls: string[] = [];
  netTips.show();
  expect(stage.texts()).toEqual(['网络重连中...']);
  netTips.show({ level: 2, btnCb: async () => void calls.push('first') });
  netTips.show({ level: 2, text: '网络连接失败,请重试', btnCb: () => calls.push('second') });
  expect(stage.texts()).toEqual(['网络连接失败,请重试', '重试']);
  waits.in();
  stage.tap(root('netTips').find('nd_message/btn_reconnect')!);
  waits.out();
  await stage.run(0.1);
  expect([calls, stage.texts()]).toEqual([['first', 'second'], []]);
  netTips.show();
  expect([stage.texts(), root('netTips').getChildByName('nd_ring')!.active]).toEqual([['网络重连中...'], false]);
});

test('shows only the network notice while the connection is down', async () => {
  waits.in();
  await stage.run(4);
  netTips.show();
  expect(stage.texts()).toEqual(['网络重连中...']);
  netTips.hide();
  expect(stage.texts()).toEqual([expect.stringContaining('加载中')]);
  waits.out();
});

test('covers a scene change with clouds', async () => {
  const data = () => root('waits').find('view_default/cloud')!.getComponent(Skeleton)!;
  const change = waits.in(true, 0, { text: '加载中', isChangeScene: true });
  await stage.run(0.1);
  expect([data().node.active, data().animation]).toEqual([true, 'drift']);
  change.out();
  waits.in();
  expect(data().node.active).toBe(false);
  waits.out();
});
