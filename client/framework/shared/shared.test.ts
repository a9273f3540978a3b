import { expect, test, vi } from 'vitest';
import { Label, Node } from '#engine';
import { openStage } from '#engine/testing.ts';
import { i18n, t } from '../i18n/i18n-index.ts';
import { ClonePreset } from './clone/clone-preset.ts';
import { clone } from './clone/clone.ts';
import { constructor } from './mixin/fake-ctor-symbol.ts';
import { mix, Mixin } from './mixin/mixin.ts';
import { XPoolBuiltinExpandHandler, xPool } from './pool/x-pool.ts';
import { mathUtils } from './utils/MathUtils.ts';
import { timerUtils } from './utils/TimerUtils.ts';
import { EngineUtilTool } from './utils/utils.ts';
import { uuid } from './uuid.ts';

test('creates pooled items in batches and returns the last one put back', () => {
  let made = 0;
  const log: unknown[] = [];
  const options = {
    ctor: () => ({ id: made++ }),
    reuse: (item: { id: number }, x: number) => void log.push(item.id, x),
  };
  const pool = xPool({ size: 0, ...options });
  expect(made).toBe(0);
  const first = pool.get(7);
  expect([made, log]).toEqual([1, [0, 7]]);
  pool.put(first);
  expect(pool.get(8)).toBe(first);
  made = 0;
  const steady = xPool({ size: 4, ...options, expand: new XPoolBuiltinExpandHandler(0, 2) });
  const counts = Array.from({ length: 9 }, (_, i) => (steady.get(i), made));
  expect(counts).toEqual([4, 4, 4, 4, 6, 8, 10, 10, 10]);
});

test("takes back all items in use, and discards items that a full pool can't hold", () => {
  const destroy = vi.fn();
  const pool = xPool({ size: 2, ctor: () => ({}), destroy, retain: true, unlimited: false });
  const items = [pool.get(), pool.get()];
  pool.recoveryAll();
  expect(pool.surplus).toBe(2);
  pool.put({});
  expect(destroy).toHaveBeenCalledTimes(1);
  pool.clear();
  expect(destroy.mock.calls.slice(1).map(([item]) => items.includes(item))).toEqual([true, true]);
});

test('copies methods, getters and fields of mixed classes', () => {
  class Named {
    declare name: string;
    [constructor](name: string) {
      this.name = name;
    }
    get title(): string {
      return `《${this.name}》`;
    }
  }
  class Priced {
    static unit = '豆';
    price = 0;
    [constructor](price: number) {
      this.price = price;
    }
  }
  const Ware = mix(Named, Priced);
  const ware = new Ware(['帽子'], [5]);
  expect([ware.title, ware.price, (Ware as unknown as typeof Priced).unit]).toEqual(['《帽子》', 5, '豆']);
  expect([ware instanceof Named, new Named() instanceof Named, {} instanceof Named]).toEqual([true, true, false]);
  class Plain {}
  new Mixin(false).mixClass(Plain, Named);
  expect(new Plain() instanceof Named).toBe(false);
});

test('copies an object with its classes and circular references', () => {
  class Card {
    constructor(public code: number) {}
    play() {}
  }
  const source: any = { card: new Card(31), when: new Date(5), run: () => 1, map: new Map([['a', [1]]]) };
  source.self = source;
  source.again = source.card;
  source.bytes = new Uint8Array(new Uint8Array([1, 2, 3, 4]).buffer, 1, 2);
  const copy = clone(source);
  expect(copy.self).toBe(copy);
  expect(copy.again).toBe(copy.card);
  expect([copy.card instanceof Card, copy.card === source.card, 'run' in copy]).toEqual([true, false, false]);
  expect([copy.when, copy.map, [...copy.bytes]]).toEqual([source.when, source.map, [2, 3]]);
  expect(copy.map.get('a')).not.toBe(source.map.get('a'));
  expect(clone(source, ClonePreset.Exactly).run).toBe(source.run);
});

test('fills placeholders by number, also in template strings', () => {
  expect(t('{1}和{0}', 'a', 'b')).toBe('b和a');
  expect(t`${3}级后开放`).toBe('3级后开放');
  expect([t('{0}'), i18n.curLanguage]).toEqual(['{0}', 'zh-CN']);
});

test('creates UUIDs of the standard versions', () => {
  expect(uuid.v5(uuid.DNS, 'www.example.com')).toBe('2ed6657d-e927-568b-95e1-2665a8aea6a2');
  expect(uuid.v3(uuid.DNS, 'www.example.com')).toBe('5df41881-3aed-3515-88a7-2f4a814cf09e');
  expect([uuid.v1(), uuid.v4()].map((id) => [uuid.verify(id), uuid.getVersion(id)])).toEqual([
    [true, 1],
    [true, 4],
  ]);
});

test.each([
  [{ x: 1, y: 0 }, 90],
  [{ x: 0, y: -1 }, 0],
  [{ x: 0, y: 1 }, 180],
  [{ x: -1, y: 0 }, -90],
])('finds the angle to %o: %i°', (b, angle) => expect(mathUtils.getAToBAnlge({ x: 0, y: 0 }, b)).toBe(angle));

test('recovers points over time up to the maximum', () => {
  vi.useFakeTimers();
  vi.setSystemTime(1_000_000);
  const options = { max_val: 10, now_val: 8, inter_time: 60_000, last_recover_time: 1_000_000 - 300_000 };
  const energy = new timerUtils.TimingRecovery(options);
  const next = vi.fn();
  energy.onInter(next);
  vi.advanceTimersByTime(1000);
  expect([energy.now, next.mock.lastCall]).toEqual([10, [1_001_000, -1]]);
  energy.changeVal(-3);
  vi.advanceTimersByTime(60_000);
  expect(energy.now).toBe(8);
  energy.destroy();
  expect(vi.getTimerCount()).toBe(0);
});

test("animates a label's number and text, and stops when the label is gone", async () => {
  const stage = await openStage();
  const node = new Node('sum');
  stage.canvas.addChild(node);
  const label = node.addComponent(Label);
  void EngineUtilTool.labelAnime({ label, num: 10, tail: '豆', decimal: 0 });
  await stage.run(0.1);
  expect(label.string).toBe('2豆');
  await stage.run(0.8);
  expect(label.string).toBe('10豆');
  EngineUtilTool.typewriteLabel({ node, str: '你好😀', time: 0.3 });
  await stage.run(0.22);
  expect(label.string).toBe('你好');
  node.destroy();
  await stage.run(1);
  expect([label.string, vi.getTimerCount()]).toEqual(['你好', 0]);
});
