import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { instantiate, Label, type Node, prefab } from '#engine';
import { openStage, type Stage } from '#engine/testing.ts';
import { ListView, type ListViewProps } from '../../kit/list.tsx';
import { echo, react } from '../reactive/react-index.ts';
import { XComponent } from '../x-component.ts';
import { List } from './List.ts';
import { ListItem } from './ListItem.ts';

let stage: Stage;
/** Indexes of the rows that were filled, in order. */
let filled: number[] = [];

class Screen extends XComponent {
  fill = (row: Node, index: number): unknown => {
    row.label!.string = `第${index}行`;
    return undefined;
  };

  onRow(row: Node, index: number): unknown {
    filled.push(index);
    return this.fill(row, index);
  }
}

beforeEach(async () => {
  stage = await openStage();
  filled = [];
});

/** Creates a list of 200 × 100 whose rows are 20 high and 5 apart. */
function addList(props: Partial<ListViewProps> = {}): List {
  const root = instantiate(
    prefab(() => (
      <node>
        <Screen />
        <ListView w={200} h={100} gap={5} render="onRow" {...props}>
          <node w={60} h={20}>
            <Label overflow="clamp" />
          </node>
        </ListView>
      </node>
    )),
  );
  stage.canvas.addChild(root);
  return root.getComponentInChildren(List)!;
}
const texts = (list: List): string[] => list.content.children.map((row) => row.label!.string);
const rows = (from: number, to: number): string[] =>
  Array.from({ length: to - from }, (_, index) => `第${from + index}行`);

test('updates a row that scrolled in later when its data changes', () => {
  const list = addList();
  const words = react(Array.from({ length: 20 }, (_, index) => `${index}`));
  list.node.parent!.getComponent(Screen)!.fill = (row, index) => (row.label!.string = words[index]!);
  const drawing = echo(() => (list.numItems = words.length));
  onTestFinished(() => drawing.stop());
  list.scrollTo(10);
  words[11] = 'new';
  expect(texts(list).slice(0, 2)).toEqual(['10', 'new']);
  list.scrollTo(0);
  filled = [];
  words[11] = 'newer';
  expect(filled).toEqual([]);
});

test('fills each visible row once when the number of items is set, and keeps the scroll position', async () => {
  const list = addList();
  list.numItems = 10_000;
  expect(filled).toEqual([0, 1, 2, 3]);
  list.scrollTo(5000);
  expect(texts(list)).toEqual(rows(5000, 5004));
  filled = [];
  list.numItems = 10_000;
  expect(filled).toEqual([5000, 5001, 5002, 5003]);
  list.numItems = 8;
  expect([texts(list), list.getItemByListId(5000)]).toEqual([rows(4, 8), null]);
  list.numItems = 0;
  expect([texts(list), list.scrollView.getOffset().y]).toEqual([[], 0]);
});

test('fades in the first rows one after another, up to the opacity that the screen sets', async () => {
  const list = addList();
  const seen = (): number[] => list.content.children.map((row) => row.opacity);
  list.node.parent!.getComponent(Screen)!.fill = (row, index) => (row.opacity = index === 1 ? 100 : 255);
  list.numItems = 4;
  await stage.run(0.15);
  expect([seen()[0], seen()[3]]).toEqual([255, 0]);
  list.getItemByListId(2)!.opacity = 50;
  await stage.run(0.5);
  expect(seen()).toEqual([255, 100, 50, 255]);
  list.numItems = 3;
  expect(seen()).toEqual([255, 100, 255]);
});

test('fades in the first rows from the top also when the list starts further down', async () => {
  const list = addList();
  list.numItems = 100;
  list.scrollTo(50);
  await stage.run(0.12);
  const seen = list.content.children.map((row) => row.opacity);
  expect(seen).toEqual(seen.toSorted((a, b) => b - a));
  expect([seen[0]! > 0, seen.at(-1)]).toEqual([true, 0]);
});

test('fills a few rows per frame in a gradual list, but at once a row that is asked for', async () => {
  const list = addList({ gradual: true });
  list.numItems = 20;
  expect(texts(list)).toEqual(rows(0, 2));
  await stage.run(1);
  expect([texts(list), filled]).toEqual([rows(0, 4), [0, 1, 2, 3]]);
  expect(list.content.children.map((row) => row.opacity)).toEqual([255, 255, 255, 255]);

  const asked = addList({ gradual: true });
  asked.numItems = 20;
  expect([asked.getItemByListId(3)?.label!.string, asked.getItemByListId(9)]).toEqual(['第3行', null]);
});

test.each([20, 10_000])('creates only the visible rows for %d items', async (count) => {
  const list = addList();
  list.numItems = count;
  const made = new Set<Node>();
  list.node.on('scrolling', () => list.content.children.forEach((row) => made.add(row)));
  for (let swipe = 0; swipe < 5; swipe++) {
    stage.drag(list, { x: 0, y: 90 }, true);
    await stage.run(0.5);
    expect(texts(list)).toEqual(
      rows(list.content.children[0]!.getComponent(ListItem)!.listId, 9999).slice(0, texts(list).length),
    );
  }
  expect(list.scrollView.getOffset().y).toBeGreaterThan(300);
  expect(made.size).toBeLessThanOrEqual(6);
  expect(new Set(filled).size).toBe(Math.max(...filled) + 1);
});

test('keeps a late picture out of a row that shows another item by then', async () => {
  const list = addList();
  const arrivals: (() => void)[] = [];
  list.node.parent!.getComponent(Screen)!.fill = async (row, index) => {
    row.label!.string = '';
    await new Promise<void>((done) => arrivals.push(done));
    if (row.getComponent(ListItem)!.listId === index) row.label!.string = `图${index}`;
  };
  list.numItems = 100;
  list.scrollTo(50);
  arrivals.reverse().forEach((arrive) => arrive());
  await stage.run(0.1);
  expect(texts(list)).toEqual(['图50', '图51', '图52', '图53']);
});

test.each([
  [
    'a grid',
    { columns: 3, h: 45 },
    12,
    [
      [-60, 10],
      [0, 10],
      [60, 10],
      [-60, -15],
      [0, -15],
      [60, -15],
    ],
  ],
  [
    'a strip',
    { across: true },
    12,
    [
      [-70, 0],
      [-5, 0],
      [60, 0],
      [125, 0],
    ],
  ],
] as const)('places the items of %s', async (_, props, count, places) => {
  const gapless = 'columns' in props ? { gap: { x: 0, y: 5 } } : {};
  const list = addList({ ...props, ...gapless });
  list.numItems = count;
  const seen = list.content.children.map((row) => {
    const { x, y } = list.node.toLocal(row.toWorld());
    return [Math.round(x), Math.round(y - ('columns' in props ? 2.5 : 0))];
  });
  expect(seen).toEqual(places);
});

test('keeps the row of each item in the modes "keep" and "measured", which also keeps its own length', async () => {
  const kept = addList({ mode: 'keep' });
  kept.numItems = 6;
  const last = kept.getItemByListId(5);
  kept.scrollTo(5);
  expect([kept.getItemByListId(5), filled]).toEqual([last, [0, 1, 2, 3, 4, 5]]);
  const measured = addList({ mode: 'measured' });
  measured.node.parent!.getComponent(Screen)!.fill = (row, index) => (row.height = 10 * (index + 1));
  measured.numItems = 4;
  expect(measured.content.height).toBe(10 + 20 + 30 + 40 + 3 * 5);
  measured.scrollTo(2);
  expect(measured.scrollView.getOffset().y).toBe(15);
});

test('stops only at whole pages', async () => {
  const list = addList({ mode: 'pages', across: true, gap: 0 });
  list.numItems = 5;
  const ends: number[] = [];
  list.node.on('scroll-ended', () => ends.push(list.curPageNum));
  stage.drag(list, { x: -60, y: 0 }, true);
  await stage.run(1);
  expect([list.scrollView.getOffset().x, ends]).toEqual([200, [1]]);
  list.skipPage(3, 0.5);
  await stage.run(0.6);
  list.skipPage(9);
  expect([ends, list.curPageNum]).toEqual([[1, 3], 4]);
});

test('shows more rows when its window grows', async () => {
  const list = addList();
  list.numItems = 50;
  list.content.parent!.height = 200;
  await stage.run(0.1);
  expect(texts(list)).toEqual(rows(0, 8));
});

test('works inside the rows of another list', () => {
  const inner = (row: Node): List => row.getComponentInChildren(List)!;
  const root = instantiate(
    prefab(() => (
      <node>
        <Screen />
        <ListView w={200} h={100} render="onRow">
          <node w={200} h={45}>
            <ListView w={200} h={40} gap={0} across render="onRow">
              <node w={50} h={40}>
                <Label overflow="clamp" />
              </node>
            </ListView>
          </node>
        </ListView>
      </node>
    )),
  );
  root.getComponent(Screen)!.fill = (row, index) => {
    if (row.label) row.label.string = String(index);
    else inner(row).numItems = index + 1;
  };
  const list = root.getComponentInChildren(List)!;
  list.numItems = 50;
  stage.canvas.addChild(root);
  expect(list.content.children.map((row) => texts(inner(row)).join())).toEqual(['0', '0,1']);
  list.scrollTo(2);
  expect(list.content.children.map((row) => texts(inner(row)).join())).toEqual(['0,1,2', '0,1,2,3']);
});
