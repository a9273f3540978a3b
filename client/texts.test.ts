// Checks that players can read every text. Each prefab is shown in windows of several shapes, and its empty texts are filled
// with the longest text that they may get.

import { expect, onTestFinished, test } from 'vitest';
import { display, instantiate, Layout, Mask, type Node, Prefab, type Rect, RichText, Widget } from '#engine';
import type { NodeElement } from '#engine/element.ts';
import { typeMeasure } from '#engine/text/measure.ts';
import type { Pen } from '#engine/view.ts';
import { type MenuButton, sys } from './core/data/SystemData.ts';
import { res } from './framework/res/res-root.ts';
import { openGame } from './framework/testing.ts';
import { view } from './framework/view/View.ts';

const modules = import.meta.glob('../assets/*/**/*.tsx', { eager: true, import: 'default' });
const all = Object.entries(modules).flatMap(([file, made]) => {
  const [, bundle, path] = /^\.\.\/assets\/([^/]+)\/(.+)\.tsx$/.exec(file)!;
  return made instanceof Prefab && !path!.startsWith('debug/') ? [{ bundle: bundle!, path: path!, made }] : [];
});

const WINDOWS = [
  [1334, 750],
  [1600, 720],
  [1024, 768],
] as const;

/** The longest text that code writes into an empty label, by the end of the label's path. */
const LONGEST: readonly [RegExp, string][] = [
  [/tags.*lbl_name$/, '会员'],
  [/tags.*lbl_add$/, '加量25%'],
  [/nobleman\/lbl_name$/, '10'],
  [/(discount|tipsbg)(\/label)?$/, '8.5折'],
  [/effectNum$/, '+125%'],
  [/ConWinCount$/i, '128'],
  [/staffNum$/, '128/128'],
  [/(manorLv|lv1)$/, '99'],
  [/lvUp$/, '+3'],
  [/addSpeed.*lbl_count$/, '128'],
  [/btn_next.*lbl_time$/, '15'],
  [/payOne.*time$/i, '59:59'],
  [/(moneyCount|effectCount|lbl_cnt|lab_num|nd_costs.*count|rack.*lbl_num)$/, '128'],
  [/(addtionPropInfo|nd_props).*label$/, '128'],
  [/(reward|item|cells|goods).*(lbl_num|lbl_count|propCount)$/i, '500万'],
  [/PlantView.*lbl_name$/, '胡萝卜'],
  // This name comes from the account and isn't shortened.
  [/nd_person.*lbl_name$/, '稻田守望者们和朋友们'],
  [/name[^/]*$/i, '稻田守望者们'],
  [/time[^/]*$/i, '23:59:59'],
  [/price[^/]*$/i, '1288元'],
  [/cost[^/]*$/i, '1,280'],
  [/(_pro|exp)$/i, '1825/1825'],
  [/(num|count|cnt|coin|bean|amount)[^/]*(\/label)?$/i, '1,250万'],
  [/(lv|level)[^/]*$/i, 'LV99'],
];
/** Smaller text may only be decoration. */
const MIN_SIZE = 18;

const isFitting = ({ name }: Function): boolean =>
  /^(Cover|SafeArea|OffCorner|BesideMenu|BelowMenu|Sprite|Label)$/.test(name);
const KEPT = new Set<Function>([Layout, Mask, RichText, Widget]);

/** Removes the classes of the screen, which would request data from a server. */
const bare = (element: NodeElement): NodeElement => ({
  ...element,
  components: element.components.filter(({ type }) => KEPT.has(type) || isFitting(type)),
  children: element.children.map(bare),
});

interface Text {
  node: Node;
  words: string;
  size: number;
  box: Rect;
}

const pathOf = (node: Node): string => (node.parent?.parent?.parent ? `${pathOf(node.parent)}/` : '') + node.name;

/** Returns the text that a node draws, with its size and box in window units, or null. */
function read(node: Node): Text | null {
  const drawn = node.label ?? node.getComponent(RichText);
  let [words, size, left, right, top, bottom] = ['', Infinity, Infinity, -Infinity, -Infinity, Infinity];
  const pen: Pen = {
    quad() {},
    later() {},
    text({ chars, xs, y, fontSize, font, bold }) {
      if (chars.length === 0) return;
      words += chars.join('');
      size = Math.min(size, fontSize);
      left = Math.min(left, xs[0]!);
      right = Math.max(right, xs.at(-1)! + typeMeasure.char(chars.at(-1)!, { fontSize, font, bold }) * fontSize);
      top = Math.max(top, y + fontSize / 2);
      bottom = Math.min(bottom, y - fontSize / 2);
    },
  };
  drawn?.paint(pen);
  if (words.trim() === '') return null;
  const [a, b] = [node.toWorld({ x: left, y: bottom }), node.toWorld({ x: right, y: top })];
  const box = { x: Math.min(a.x, b.x), y: Math.min(a.y, b.y), width: Math.abs(b.x - a.x), height: Math.abs(b.y - a.y) };
  const [foot, head] = [node.toWorld({ x: 0, y: 0 }), node.toWorld({ x: 0, y: size })];
  return { node, words, size: Math.hypot(head.x - foot.x, head.y - foot.y), box };
}

/** Currencies that only some scenes show, in the place of others. */
const OFTEN_HIDDEN = /^nd_(money|goldBar|bloodCoin)Info$/;

function fill(node: Node): void {
  const label = node.label ?? node.getComponent(RichText);
  if (OFTEN_HIDDEN.test(node.name)) node.active = false;
  if (label?.string === '')
    label.string = LONGEST.find(([path]) => path.test(pathOf(node)))?.[1] ?? (node.label ? '' : '字');
  node.children.forEach(fill);
}

const textsOf = (node: Node): Text[] => [read(node) ?? [], node.children.map(textsOf)].flat(9) as Text[];

/** The part of the box that masks leave visible. */
function visiblePart(box: Rect, node: Node | null): Rect {
  if (!node) return box;
  if (!node.mask) return visiblePart(box, node.parent);
  const edge = node.getBoundingBoxToWorld();
  const [x, y] = [Math.max(box.x, edge.x), Math.max(box.y, edge.y)];
  const width = Math.max(0, Math.min(box.x + box.width, edge.x + edge.width) - x);
  return visiblePart(
    { x, y, width, height: Math.max(0, Math.min(box.y + box.height, edge.y + edge.height) - y) },
    node.parent,
  );
}

const isMasked = (node: Node | null): boolean => node !== null && (node.mask !== null || isMasked(node.parent));

const isOutside = ({ node, box }: Text): boolean => {
  const { width, height } = view.win_size;
  const isIn = box.x > -1 && box.y > -1 && box.x + box.width < width + 1 && box.y + box.height < height + 1;
  return !isIn && !isMasked(node);
};

/** True if the text is on its parent's picture and wider than it. */
const isTooWide = ({ node: { parent, x, y }, box }: Text): boolean => {
  if (!parent?.sprite || Math.abs(x) > parent.width / 4 || Math.abs(y) > parent.height / 2) return false;
  return box.width > parent.getBoundingBoxToWorld().width + 2;
};

/** The list row that contains the node. */
const rowOf = (node: Node | null): Node | null => (!node || node.parent?.parent?.mask ? node : rowOf(node.parent));

/** True for rows of lists at the same place, of which only one is visible at a time. */
function takeTurns(one: Node, other: Node): boolean {
  const [row, next] = [rowOf(one), rowOf(other)];
  if (!row || !next || row === next) return false;
  const [a, b] = [row, next].map(({ parent }) => parent!.parent!.getBoundingBoxToWorld()) as [Rect, Rect];
  return a.x === b.x && a.y === b.y;
}

/** True if two texts overlap. Texts with the same centre are allowed, since only one of them is visible at a time. */
function isOver(one: Text, other: Text): boolean {
  if (takeTurns(one.node, other.node)) return false;
  const apart = (at: 'x' | 'y', size: 'width' | 'height'): { shared: number; middles: number } => {
    const [a, b] = [one, other].map(({ node, box }) => visiblePart(box, node)) as [Rect, Rect];
    return {
      shared: Math.min(a[at] + a[size], b[at] + b[size]) - Math.max(a[at], b[at]),
      middles: Math.abs(a[at] + a[size] / 2 - b[at] - b[size] / 2),
    };
  };
  const [across, up] = [apart('x', 'width'), apart('y', 'height')];
  return across.shared > 4 && up.shared > 4 && (across.middles > 24 || up.middles > 14);
}

function faultsOf(texts: Text[]): string[] {
  const shown = texts.filter(({ node }) => node.activeInHierarchy && node.opacity > 0);
  const name = ({ node, words }: Text): string => `${pathOf(node)} "${words}"`;
  return [
    ...texts.filter(({ size }) => size < MIN_SIZE - 0.01).map((text) => `${name(text)} is too small: ${text.size}`),
    ...shown.filter(isOutside).map((text) => `${name(text)} is outside the window`),
    ...shown.filter(isTooWide).map((text) => `${name(text)} is wider than its background`),
    ...shown.flatMap((text, i) =>
      shown.slice(i + 1).flatMap((other) => (isOver(text, other) ? `${name(text)} overlaps ${name(other)}` : [])),
    ),
  ];
}

/** Shows every prefab in each of these windows, and returns what `findFaults` finds there. */
async function showAll(
  windows: readonly (readonly [width: number, height: number])[],
  findFaults: (node: Node) => string[],
): Promise<string[]> {
  const stage = await openGame();
  const faults = new Set<string>();
  for (const { made, ...route } of all) {
    const loading = res.load<Prefab>({ ...route, type: Prefab }, { retry: 0 });
    await stage.run(0.02);
    await loading;
    const node = instantiate(new Prefab(() => bare(made.root)));
    const isPage = node.width === 0 && !node.getComponent(Widget);
    stage.canvas.addChild(node);
    fill(node);
    for (const [width, height] of windows) {
      if (sys.menuButton) Object.assign(sys, { Width: width, Height: height, menuButton: menuButtonIn(width) });
      display.setFrame({ width, height, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });
      view.adapter.onResize();
      if (isPage) node.setSize(view.win_size.width, view.win_size.height);
      await stage.run(0.04);
      for (const fault of findFaults(node)) faults.add(`${route.bundle}/${route.path}: ${fault}`);
    }
    node.destroy();
  }
  return [...faults];
}

test('keeps every text of every prefab readable in windows of several shapes', async () => {
  expect(await showAll(WINDOWS, (node) => faultsOf(textsOf(node)))).toEqual([]);
});

/** Where mini-games have it, in pixels. */
const menuButtonIn = (width: number): MenuButton => ({ left: width - 97, top: 8, width: 87, height: 32 });

const buttonsOf = (node: Node): Node[] => [
  ...(node.name.startsWith('btn_') && node.activeInHierarchy ? [node] : []),
  ...node.children.flatMap(buttonsOf),
];

function isCovered(button: Node): boolean {
  const { width, height } = view.win_size;
  const corner = view.menuCorner;
  const box = visiblePart(button.getBoundingBoxToWorld(), button);
  const isInWindow = box.x < width && box.y < height && box.width > 0 && box.height > 0;
  // A button as large as the window is the background.
  if (!isInWindow || box.width >= width) return false;
  return box.x + box.width > width - corner.width + 1 && box.y + box.height > height - corner.height + 1;
}

test('keeps every button of every prefab out from under a host’s menu button', async () => {
  onTestFinished(() => void Object.assign(sys, { Width: 0, Height: 0, menuButton: null }));
  sys.menuButton = menuButtonIn(0);
  const phonesAndTablet = [
    [667, 375],
    [844, 390],
    [1334, 750],
    [1024, 768],
  ] as const;
  expect(await showAll(phonesAndTablet, (node) => buttonsOf(node).filter(isCovered).map(pathOf))).toEqual([]);
});
