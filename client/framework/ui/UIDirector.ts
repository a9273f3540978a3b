// Opens, stacks, pools and closes all layers (screens, panels and dialogs). Each opening takes its key before the prefab
// loads, and releases it when the layer ends, so that a layer can't open twice.

import { assets, type Class, director, engine, instantiate, instantiateInPieces, Node, Prefab } from '#engine';
import { logger } from '#engine/log.ts';
import { TinyEvent } from '../event/tiny-event.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute } from '../res/res-route.ts';
import type { Result } from '../shared/task/result.ts';
import type { Task } from '../shared/task/task.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { nextFrame } from '../shared/utils/waiting.ts';
import { toast } from '../toast/toast-module.ts';
import { waits } from '../waits/waits-root.ts';
import { catchSecondTap } from './SecondTap.ts';
import { UIDialog } from './UIDialog.ts';
import { type LayerClass, type LayerKey, UILayer, UILayerState } from './UILayer.ts';
import { UIPanel } from './UIPanel.ts';
import { UIScene } from './UIScene.ts';
import { UIType } from './UIStruct.ts';
import { zIndex } from './UIZIndex.ts';

const log = logger('ui');

/** A layer class, or the number of a group. */
export type LayerMatch<T extends UILayer = UILayer> = Class<T> | number;

export const isLayerClass = (key: unknown): key is LayerClass =>
  typeof key === 'function' && key.prototype instanceof UILayer;

/**
 * If creating a layer took longer than this, it is drawn in the next frame and shown in the one after, to keep every frame
 * short.
 */
const SLOW_MS = 5;

/** `began` is a time in ms. */
const wasSlow = (began: number): boolean => engine.renderer !== null && performance.now() - began > SLOW_MS;

/**
 * Prefabs are retried without a limit. After 5 failures, and every 10 after that, the player is told that the connection is
 * bad.
 */
function reportBadConnection(): () => void {
  let failures = 0;
  return () => {
    if (++failures % 10 === 5) toast.show('网络不稳定，正在重新加载');
  };
}

export class UIDirector {
  /** The canvas node, parent of all layers. */
  stage: Node;
  readonly layers: UILayer[] = [];
  readonly event = { layerOpened: new TinyEvent<[UILayer]>(), layerClosed: new TinyEvent<[UILayer]>() };
  private readonly _openingCache = new Map<LayerKey, true>();
  /** Counts up when all openings under way are dropped. An opening that started with an older number is cancelled. */
  private era = 0;
  private readonly loading = new Set<Task<Prefab>>();
  /** Layers created before they are opened, by prefab. */
  private readonly ready = new Map<Prefab, Promise<UILayer | null>>();
  /** Layers that are loading their data in `onAsync`, with a function that ends the wait. */
  private readonly preparing = new Map<UILayer, () => void>();

  constructor(stage: Node) {
    this.stage = stage;
    this.event.layerClosed.on((layer) => {
      if (!(layer instanceof UIScene)) catchSecondTap(this.stage);
    });
    director.on('before-scene', () => void (this.layers.length = 0));
    director.on('after-scene', () => void (this.stage = NodeTool.getCanvas()!));
  }

  /** Whether assets are loading, so that a screen may still be incomplete. @outside */
  get isLoading(): boolean {
    return assets.pending > 0;
  }

  /** Opens a layer. Returns null if it can't open, for example because it is already open. */
  async open<T extends UILayer>(key: LayerKey<T> | null | undefined, extra?: T['extra']): Promise<T | null> {
    if (!key) {
      log.error('[UIDirector] open 传入的参数无效');
      toast.show('敬请期待');
      return null;
    }
    const { era } = this;
    const type = isLayerClass(key) ? (key as LayerClass<T>) : null;
    if (!type || type.OnlyOne) {
      if (this._openingCache.has(key)) {
        log.warn('有相同的ui在打开中');
        return null;
      }
      this._openingCache.set(key, true);
    }
    const route = type ? type.PrefabRoute : (key as AssetRoute<Prefab>);
    const loaded = route ? await this.load(route as AssetRoute<Prefab>) : null;
    if (loaded && !loaded.ok) {
      this._openingCache.delete(key);
      if (era === this.era) toast.show('敬请期待');
      return null;
    }
    let began = performance.now();
    const prefab = loaded?.value ?? type?.Prefab;
    const layer = this.reuse(type) ?? (await (this.takeReady(prefab) ?? this._createInPieces(prefab)));
    if (!layer) {
      this._openingCache.delete(key);
      if (route) res.release(route);
      return null;
    }
    layer._ui_res_ref = route ?? null;
    this.prepare(layer, extra, key);
    // Load the layer's data while its first frame is drawn.
    const fetching = layer.onAsync && era === this.era ? this.fetchFor(layer) : null;
    if (wasSlow(began)) {
      engine.renderer!.prepare(layer.node);
      await nextFrame();
    }
    if (fetching) {
      began = performance.now();
      await fetching;
      if (wasSlow(began)) await nextFrame();
    }
    if (!layer.isValid || era !== this.era) {
      layer.node.destroy();
      this._destroy(layer);
      return null;
    }
    // A reused screen is already loaded, so only new ones appear in parts.
    layer.node.comesInParts = engine.renderer !== null && layer.uiType === UIType.Scene && !layer._isOnOpenCalled;
    const opened = this._open(layer as T, extra);
    await new Promise<void>((done) => engine.whenComplete(done));
    return opened.isValid ? opened : null;
  }

  /**
   * Creates a layer in advance from a loaded prefab. The next opening of that prefab uses it, so call this only if it will
   * certainly open.
   */
  makeReady(prefab: Prefab): void {
    const making = this._createInPieces(prefab);
    this.ready.set(prefab, making);
    void making.then((layer) => layer && engine.renderer?.prepare(layer.node));
  }

  private takeReady(prefab: Prefab | null | undefined): Promise<UILayer | null> | undefined {
    const made = prefab && this.ready.get(prefab);
    if (made) this.ready.delete(prefab);
    return made || undefined;
  }

  private async load(route: AssetRoute<Prefab>): Promise<Result<Prefab>> {
    const load = res.load(route, { onRetry: reportBadConnection() });
    this.loading.add(load);
    const loaded = await load;
    this.loading.delete(load);
    return loaded;
  }

  private async fetchFor(layer: UILayer): Promise<void> {
    const dropped = new Promise<void>((drop) => this.preparing.set(layer, drop));
    try {
      await Promise.race([layer.onAsync!(), dropped]);
    } catch (error) {
      log.error(error);
    }
    this.preparing.delete(layer);
  }

  /** Cancels all openings under way, since their screen has gone. */
  dropOpenings(): void {
    this.era++;
    for (const load of this.loading) load.cancel('the screen has gone');
    for (const [layer, drop] of this.preparing) {
      layer.node.destroy();
      drop();
    }
  }

  /** Opens a layer and shows the waiting view meanwhile. */
  async waitsOpen<T extends UILayer>(key: LayerKey<T> | null | undefined, extra?: T['extra']): Promise<T | null> {
    waits.in();
    try {
      return await this.open(key, extra);
    } finally {
      waits.out();
    }
  }

  /** Closes the layer if it is open, and opens it again. */
  async reopen<T extends UILayer>(type: LayerClass<T> | null | undefined, extra?: T['extra']): Promise<T | null> {
    const old = type && this.get<T>(type);
    if (old) {
      await new Promise<void>((done) => {
        this.whenClosed(old, done);
        this._close(old);
      });
    }
    return this.waitsOpen(type, extra);
  }

  /** Opens a layer at once from a loaded prefab. */
  syncOpen<T extends UILayer>(source: LayerClass<T> | Prefab | null | undefined, extra?: T['extra']): T | null {
    if (!source) {
      log.error('[UIDirector] open 传入的参数无效');
      return null;
    }
    const type = isLayerClass(source) ? source : null;
    const layer = this.reuse(type) ?? this._create(source instanceof Prefab ? source : source.Prefab);
    if (!layer) return null;
    layer._ui_res_ref = null;
    layer.route_or_layer_class = null;
    return this._open(layer as T, extra);
  }

  /** Takes a closed layer from the pool if its class is reusable. */
  private reuse(type: LayerClass | null): UILayer | null {
    if (!type?.Reusable) return null;
    if (!Object.hasOwn(type, 'Pool')) type.Pool = [];
    const layer = type.Pool!.pop();
    layer?.retainer.reset();
    return layer ?? null;
  }

  private _create(prefab: Prefab | null | undefined): UILayer | null {
    try {
      return layerOn(prefab && instantiate(prefab));
    } catch (error) {
      return reportBroken(prefab!, error);
    }
  }

  /** The same spread over several frames. */
  private async _createInPieces(prefab: Prefab | null | undefined): Promise<UILayer | null> {
    const node = prefab && instantiateInPieces(prefab);
    return node ? node.then(layerOn, (error) => reportBroken(prefab, error)) : layerOn(null);
  }

  private prepare(layer: UILayer, extra: unknown, key = layer.route_or_layer_class): void {
    layer.extra = extra ?? null;
    layer.ui_director = this;
    layer.ui_state = UILayerState.Opening;
    layer.route_or_layer_class = key;
  }

  private _open<T extends UILayer>(layer: T, extra: unknown): T {
    this.layers.push(layer);
    this.prepare(layer, extra);
    layer.node.active = true;
    this.stage.addChild(layer.node); // a new layer runs `onInit` here
    this.setZIndex(layer, this.nextZIndex(layer));
    if (layer._isOnOpenCalled) {
      layer.runStep('onInit');
      layer.runStep('onOpen');
      this._opened(layer);
    }
    this.event.layerOpened.emit(layer);
    return layer;
  }

  /** The next free z-order for the layer's type. Layers with a fixed z-order don't count. */
  private nextZIndex(layer: UILayer): number {
    if (layer.speicalZIndex) return layer.speicalZIndex;
    const [band, base] = BANDS[layer.uiType];
    const taken = this.getAs(band).filter((other) => !other.speicalZIndex);
    return (Math.max(0, ...taken.map((other) => other.node.zIndex)) || base) + 1;
  }

  _opened(layer: UILayer): void {
    layer._isOnOpenCalled = true;
    if (layer.ui_state === UILayerState.Opening) layer.ui_state = UILayerState.Opened;
  }

  _destroy(layer: UILayer): void {
    const at = this.layers.indexOf(layer);
    if (at >= 0) this.layers.splice(at, 1);
    layer.ui_state = UILayerState.Closed;
    if (layer.route_or_layer_class) this._openingCache.delete(layer.route_or_layer_class);
    const route = layer._ui_res_ref;
    layer._ui_res_ref = null;
    if (route) res.release(route);
  }

  close(target: UILayer | Node | null | undefined): void {
    const layer = target instanceof Node ? target.getComponent(UILayer) : target;
    if (layer) this._close(layer);
    else log.error('[UIDirector] close 传入的参数无效');
  }

  private _close(layer: UILayer): void {
    if (!this.isValid(layer)) return;
    layer.ui_state = UILayerState.Closing;
    const type = layer.constructor as LayerClass;
    if (!type.Reusable) {
      layer.node.destroy();
      return;
    }
    layer.runStep('onClose');
    layer.node.removeFromParent();
    this._destroy(layer);
    layer.retainer.dispose();
    type.Pool?.push(layer);
    this.event.layerClosed.emit(layer);
  }

  whenClosed(layer: UILayer, act: () => void): void {
    const onClosed = (closed: UILayer): void => {
      if (closed !== layer) return;
      this.event.layerClosed.off(onClosed);
      act();
    };
    this.event.layerClosed.on(onClosed);
  }

  private closeWhere(wanted: (layer: UILayer) => boolean): void {
    for (const layer of [...this.layers].reverse()) if (wanted(layer)) this._close(layer);
  }

  /** The layer that contains a node. */
  layerOf(node: Node): UILayer | null {
    for (let at: Node | null = node; at; at = at.parent) {
      const layer = this.layers.find((one) => one.node === at);
      if (layer) return layer;
    }
    return null;
  }

  /** Closes all matching layers, or those of them in a list. */
  closeAs(match: LayerMatch, among?: readonly UILayer[]): void {
    this.closeWhere((layer) => this.match(layer, match) && (!among || among.includes(layer)));
  }

  /** Closes all matching layers except `spared`. */
  closeAs2(match: LayerMatch, spared: readonly UILayer[] = []): void {
    this.closeWhere((layer) => this.match(layer, match) && !spared.includes(layer));
  }

  closeAll(spared: readonly UILayer[] = []): void {
    this.closeWhere((layer) => !spared.includes(layer));
  }

  closeAllDialog(spared: readonly UILayer[] = []): void {
    this.closeAs2(UIDialog, spared);
  }

  match(layer: UILayer, match: LayerMatch): boolean {
    return typeof match === 'number' ? layer.group === match : layer instanceof match;
  }

  /** Whether a layer with this key is opening, open or closing, so that no other can open. */
  isTaken(key: LayerKey): boolean {
    return this._openingCache.has(key);
  }

  /** Whether the layer is opening or open. */
  isValid(layer: UILayer | null | undefined): boolean {
    if (!layer?.isValid) return false;
    return layer.ui_state === UILayerState.Opening || layer.ui_state === UILayerState.Opened;
  }

  get<T extends UILayer>(match: LayerMatch<T>): T | null {
    return this.getAs(match)[0] ?? null;
  }

  getAs<T extends UILayer>(match: LayerMatch<T>): T[] {
    return this.layers.filter((layer): layer is T => this.isValid(layer) && this.match(layer, match));
  }

  getDialogs(): UIDialog[] {
    return this.getAs(UIDialog);
  }

  get top_layer(): UILayer | null {
    return this.layers.findLast((layer) => this.isValid(layer) && layer.node.active) ?? null;
  }

  /** All layers, including those that are closing. */
  getLayers(): readonly UILayer[] {
    return this.layers;
  }

  setZIndex(layer: UILayer, value: number): void {
    if (layer.node.zIndex === value) return;
    layer.node.zIndex = value;
    this.forceUpdateSort();
  }

  setSiblingIndex(layer: UILayer, index: number): void {
    layer.node.siblingIndex = index;
    this.forceUpdateSort();
  }

  show(layer: UILayer, toTop = true): void {
    if (toTop) this.setSiblingIndex(layer, -1);
    layer.node.active = true;
  }

  /** Hides the layer without closing it. */
  hide(layer: UILayer): void {
    layer.node.active = false;
  }

  /** Sorts the list of layers by drawing order. */
  forceUpdateSort(): void {
    this.stage.sortChildren();
    const order = ({ node }: UILayer): number => node.zIndex * 1e5 + node.siblingIndex;
    this.layers.sort((a, b) => order(a) - order(b));
  }
}

/** Returns the layer component of a new node, or destroys the node if it has none. */
function layerOn(node: Node | null | undefined): UILayer | null {
  const layer = node?.getComponent(UILayer);
  if (layer) return layer;
  node?.destroy();
  log.error(node ? '[UIDirector] 节点无 UILayer 组件' : '[UIDirector] 传入的 Route 或 Prefab 或 PrefabRoute 无效');
  return null;
}

function reportBroken({ name }: Prefab, error: unknown): null {
  engine.onError(error, `open ${name}`);
  return null;
}

const BANDS = {
  [UIType.None]: [UILayer, 0],
  [UIType.Scene]: [UIScene, zIndex.UIScene],
  [UIType.Panel]: [UIPanel, zIndex.UIPanel],
  [UIType.Dialog]: [UIDialog, zIndex.UIDialog],
} as const satisfies Record<UIType, readonly [Class<UILayer>, number]>;
