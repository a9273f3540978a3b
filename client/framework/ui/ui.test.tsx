import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { assets, engine, type Prefab, prefab } from '#engine';
import type { Stage } from '#engine/testing.ts';
import { R } from '../../core/common/reference/R.ts';
import { DialogFrame, Picture } from '../../kit/index.ts';
import { res } from '../res/res-root.ts';
import { openGame } from '../testing.ts';
import { toast } from '../toast/toast-module.ts';
import { PopupQueueManager, popQueueIns } from './PopupQueueManager.ts';
import { ui } from './ui-root.ts';
import { UIDialog } from './UIDialog.ts';
import { type LayerClass, UILayerState } from './UILayer.ts';
import { UIPanel } from './UIPanel.ts';
import { UIScene } from './UIScene.ts';

let steps: string[] = [];
let failing = '';

/** Creates a layer class that logs its lifecycle methods. */
function logged<T extends LayerClass>(name: string, Base: T): T {
  const step = (what: string) =>
    function (this: InstanceType<T>) {
      steps.push(`${name} ${what}`);
      if (failing === what) throw new Error(what);
    };
  const type = { [name]: class extends (Base as LayerClass) {} }[name]!;
  for (const what of ['onAsync', 'onInit', 'onOpen', 'onClose']) Object.assign(type.prototype, { [what]: step(what) });
  type.PrefabRoute = { bundle: 'test', path: name };
  return type as T;
}
const Lobby = logged('Lobby', UIScene);
const Board = logged('Board', UIPanel);
const Shop = logged('Shop', UIDialog);
const Bag = logged('Bag', UIDialog);
const Mail = logged('Mail', UIDialog);
const Join = logged('Join', UIDialog);
const Report = logged('Report', UIDialog);
const all: LayerClass[] = [Lobby, Board, Shop, Bag, Mail];

const prefabOf = (Type: LayerClass): Prefab =>
  prefab(() => (
    <node name={Type.name} w={1334} h={750}>
      <Type />
      <node name="nd_bg_mask" w={10} h={10} />
      <node name="nd_main" />
    </node>
  ));
const files = Object.fromEntries(all.map((type) => [`./${type.name}.tsx`, prefabOf(type)]));

let stage: Stage;
beforeEach(async () => {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {});
  stage = await openGame();
  const empty = prefab(() => <node />);
  const album = prefab(() => (
    <node name="Album">
      <Bag />
      <Picture src={R.common.doll.farmer_happy} />
    </node>
  ));
  const join = prefab(() => (
    <node name="Join" w={1334} h={750}>
      <Join />
      <DialogFrame title="加入房间" h={600} />
    </node>
  ));
  const report = prefab(() => (
    <node name="Report" w={1334} h={750}>
      <Report />
      <DialogFrame title={<Picture />} h={560} />
    </node>
  ));
  const code = { ...files, './empty.tsx': empty, './album.tsx': album, './Join.tsx': join, './Report.tsx': report };
  assets.setUp({}, { test: async () => ({ default: code }) });
  UIDialog.clearOpenCache();
  steps = [];
  failing = '';
});

async function open<T extends LayerClass>(type: T | null | undefined, extra?: unknown): Promise<InstanceType<T>> {
  const opening = ui.open(type, extra);
  await stage.run(0.1);
  return (await opening) as InstanceType<T>;
}
const references = (type: LayerClass): number | undefined => res.get(type.PrefabRoute!)?.refCount;

test('closes a dialog by a tap beside it, but not by the second tap of the double tap that opened it', async () => {
  void ui.open(Shop);
  await stage.run(0.1);
  const mask = ui.get(Shop)!.node.getChildByName('nd_bg_mask')!;
  stage.tap(mask);
  expect(ui.get(Shop)).toBeTruthy();
  await stage.run(0.5);
  stage.tap(mask);
  await stage.run(0.1);
  expect(ui.get(Shop)).toBeFalsy();
});

test('blocks the second tap of the double tap that closed a dialog', async () => {
  const board = await open(Board);
  const tapped = vi.fn();
  board.node.on('touch-end', tapped);
  const { nd_bgMask } = await open(Shop);
  await stage.run(0.5);
  stage.tap(nd_bgMask!);
  await stage.run(0.1);
  expect(ui.get(Shop)).toBeFalsy();
  stage.tap(board);
  expect(tapped).not.toHaveBeenCalled();
  await stage.run(0.4);
  stage.tap(board);
  expect(tapped).toHaveBeenCalledOnce();
});

test('stacks layers in the z-order range of their type', async () => {
  const [mail, board, lobby, shop] = [await open(Mail), await open(Board), await open(Lobby), await open(Shop)];
  expect([lobby, board, mail, shop].map(({ node }) => node.zIndex)).toEqual([201, 401, 601, 602]);
  expect(ui.layers).toEqual([lobby, board, mail, shop]);
  ui.close(mail);
  expect([ui.top_layer, ui.getDialogs(), ui.get(Mail)]).toEqual([shop, [shop], null]);
  await stage.run(0.1);
  expect((await open(Bag)).node.zIndex).toBe(603);
  ui.closeAllDialog();
  await stage.run(0.1);
  const late = await open(Mail);
  expect([late.node.zIndex, ui.layers]).toEqual([601, [lobby, board, late]]);
});

test('runs `onOpen` after the pop-in the first time, and before it later', async () => {
  const events: string[] = [];
  ui.event.layerOpened.once((layer) => events.push(`${layer.constructor.name} ${layer.ui_state}`));
  const first = ui.open(Shop, 5);
  await stage.run(1 / 60);
  expect([steps, events]).toEqual([['Shop onAsync', 'Shop onInit'], [`Shop ${UILayerState.Opening}`]]);
  const shop = (await first)!;
  const main = shop.nd_main!;
  expect([shop.extra, shop.ui_state, main.scale, main.opacity]).toEqual([5, UILayerState.Opened, 0.9, 0]);
  await stage.run(0.1);
  expect([steps.at(-1), main.scale, main.opacity, shop.nd_bgMask!.width]).toEqual(['Shop onOpen', 1, 255, 1334]);
  await stage.run(0.3);
  shop.isLock = true;
  stage.tap(shop.nd_bgMask!);
  expect(ui.isValid(shop)).toBe(true);
  shop.isLock = false;
  stage.tap(shop.nd_bgMask!);
  await stage.run(0.1);
  expect([steps.at(-1), shop.ui_state, references(Shop)]).toEqual(['Shop onClose', UILayerState.Closed, 0]);
  void ui.open(Shop);
  await stage.run(1 / 60);
  expect(steps.at(-1)).toBe('Shop onOpen');
});

test.each(['onAsync', 'onInit', 'onOpen', 'onClose'])('an error in %s leaves nothing behind', async (step) => {
  failing = step;
  const report = (engine.onError = vi.fn());
  for (let round = 0; round < 2; round++) {
    const shop = await open(Shop);
    expect([shop.ui_state, references(Shop)]).toEqual([UILayerState.Opened, 1]);
    ui.close(shop);
    await stage.run(0.1);
    expect([references(Shop), ui.layers, stage.canvas.getChildByName('Shop')]).toEqual([0, [], null]);
  }
  expect(report).toHaveBeenCalledTimes(step === 'onAsync' ? 0 : 2);
});

test.each([
  ['a class that is still to be built', undefined, '敬请期待'],
  ['a prefab that does not exist', { bundle: 'test', path: 'nothing' }, '敬请期待'],
  ['a prefab that is no layer', { bundle: 'test', path: 'empty' }, undefined],
])('opens nothing for %s', async (_, key, said) => {
  for (let round = 0; round < 2; round++) {
    const opening = ui.waitsOpen(key as never);
    await stage.run(0.4);
    expect(await opening).toBeNull();
  }
  expect(stage.texts()[0]).toBe(said);
  expect(waits.datas.length).toBe(0);
});

test("says that the connection is bad while a prefab can't load, and opens the dialog in the end", async () => {
  const { host } = assets;
  let broken = true;
  const down = () => broken && Promise.reject(new Error('offline'));
  onTestFinished(() => void (assets.host = host));
  assets.host = { ...host, density: 1, picture: async (address) => (await down()) || host.picture(address) };
  const Album = logged('Bag', UIDialog);
  Album.PrefabRoute = { bundle: 'test', path: 'album' };
  const opening = ui.waitsOpen(Album);
  await stage.run(2.8);
  expect(stage.texts()).toContain('网络不稳定，正在重新加载');
  broken = false;
  await stage.run(0.8);
  expect((await opening)!.node.name).toBe('Album');
});

test('opens only one instance of a class at a time', async () => {
  const twice = [ui.open(Shop), ui.open(Shop)];
  await stage.run(0.1);
  const [shop, refused] = await Promise.all(twice);
  expect(refused).toBeNull();
  ui.close(shop);
  expect(await ui.open(Shop)).toBeNull();
  await stage.run(0.1);
  const next = await open(Shop);
  expect(next).not.toBe(shop);
  const fresh = ui.reopen(Shop);
  await stage.run(0.2);
  expect(ui.getAs(Shop)).toEqual([await fresh]);
  expect(await fresh).not.toBe(next);
});

test('drops openings under way when their screen goes, and can open the same dialog again at once', async () => {
  let arrive = (): void => {};
  const answer = new Promise<void>((done) => (arrive = done));
  vi.spyOn(Shop.prototype, 'onAsync').mockReturnValueOnce(answer);
  const late = ui.waitsOpen(Shop);
  await stage.run(0.1);
  const later = ui.waitsOpen(Bag);
  ui.dropOpenings();
  expect(vi.mocked(Shop.prototype.onAsync!).mock.contexts).toEqual([expect.objectContaining({ isValid: false })]);
  await stage.run(0.1);
  expect([ui.isTaken(Shop), ui.layers, waits.datas.length, stage.texts()]).toEqual([false, [], 0, []]);
  expect([await late, await later, references(Shop), references(Bag)]).toEqual([null, null, 0, 0]);
  const shop = await open(Shop);
  arrive();
  await stage.run(0.1);
  expect([ui.layers, ui.isTaken(Shop), references(Shop)]).toEqual([[shop], true, 1]);
});

test('reuses a closed layer from its pool', async () => {
  const Hint = logged('Mail', UIDialog);
  Hint.Reusable = true;
  Hint.Prefab = prefabOf(Hint);
  const first = ui.syncOpen(Hint)!;
  await stage.run(0.1);
  steps = [];
  ui.close(first);
  expect([first.node.isValid, first.node.parent]).toEqual([true, null]);
  expect(ui.syncOpen(Hint)).toBe(first);
  expect(steps).toEqual(['Mail onClose', 'Mail onInit', 'Mail onOpen']);
  first.node.destroy();
});

test("opens pop-ups one by one by priority, and skips those that can't open", async () => {
  const board = await open(Board);
  popQueueIns.append(Bag);
  popQueueIns.append(undefined, 60);
  popQueueIns.append({ bundle: 'test', path: 'nothing' }, 50);
  popQueueIns.append(Mail, 100, 'first');
  popQueueIns.append(Shop, 100);
  const seen: string[] = [];
  for (let round = 0; round < 4; round++) {
    popQueueIns.tryOpenPopup();
    await stage.run(0.3);
    seen.push(
      ui
        .getDialogs()
        .map((dialog) => dialog.node.name)
        .join(),
    );
    ui.close(ui.top_layer);
    await stage.run(0.3);
    if (round === 0) popQueueIns.tryOpenPopup();
  }
  expect(seen).toEqual(['Mail', 'Shop', 'Bag', '']);
  expect([popQueueIns.getQueueSize(), board.isValid]).toEqual([0, false]);
});

test('opens nothing after the queue is destroyed', async () => {
  const queue = new PopupQueueManager();
  queue._onEvent();
  queue.append(Shop);
  queue.append(Bag);
  queue.clearTagUi(Shop);
  expect([queue.checkIsHasLayer(Shop), queue.checkIsHasLayer(Bag)]).toEqual([false, true]);
  queue.destroy();
  ui.close(await open(Board));
  await stage.run(0.3);
  expect(ui.layers).toEqual([]);
});

test('places a toast above the title of the open dialog', async () => {
  const { node } = await open(Join);
  await stage.run(0.5);
  toast.show('房间不存在');
  await stage.run(1.2);
  const title = node.find('nd_main/ribbon')!.getBoundingBoxToWorld();
  const message = stage.canvas.find('toast')!.children.at(-1)!.getBoundingBoxToWorld();
  expect(message.y).toBeGreaterThanOrEqual(title.y + title.height - 1);
});

test('hides a title that would be visible behind the title of the dialog in front', async () => {
  const { node } = await open(Join);
  const title = node.find('nd_main/ribbon')!;
  await stage.run(0.5);
  const front = await open(Report);
  expect(title.active).toBe(false);
  ui.close(front);
  await stage.run(0.1);
  expect(title.active).toBe(true);
});
