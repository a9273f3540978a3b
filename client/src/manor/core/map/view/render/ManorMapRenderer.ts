// Gives things a view while they are in sight or near it, a few in each frame, and hides what is out of sight. Panning
// costs no more than a look at whether anything new comes near.
import type { Rect, Vec2 } from '#engine';
import { devicePerformance, DevicePerformanceLevel } from '../../common/DevicePerformance.ts';
import { IsoRect, type IsoVec } from '../../common/IsometricUtils.ts';
import { FlagView } from '../../mods/land/view/flag/FlagView.ts';
import type { ManorMapItem } from '../../src/ManorMapItem.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';
import { type ManorMapComponent, ManorMapItemViewType, ManorMapRenderable } from './ManorMapRenderable.ts';

const CHECK = 5000; // ms
/** Parts of the margin that the view may move before the things around it are looked through again. */
const SLACK = 0.4;

type PartClass<T extends ManorMapComponent> = (abstract new (...args: any[]) => T) & { Type: number };
interface Wish {
  linkedItem?: ManorMapItem;
  params?: readonly unknown[];
}

export class ManorMapRenderer extends ManorMapViewMod {
  /** All views on the map, also those out of sight. */
  readonly items = new Set<ManorMapRenderable>();
  /** Things that wait for a view, the nearest first. */
  tempItems: ManorMapItem[] = [];
  dirty = false;
  private _renderNum = 15;
  private _renderOffsetFrame = 1;
  private _nowFrame = 0;
  private _lastPerformanceCheckTime = 0;
  /** The cells around the screen as they were last looked through. */
  private readonly around = new IsoRect();
  private isReady = false;

  override onInit(): void {
    ManorMapRenderable.templates.reset();
    // The rating takes a second; the map does not wait for it.
    void devicePerformance.detectPerformance().then((level) => {
      if (!this.isValid) return;
      console.log(`[ManorMapRenderer] 设备性能等级: ${DevicePerformanceLevel[level]}`);
      if (!devicePerformance.isMonitoringActive())
        devicePerformance.startMonitoring(level === DevicePerformanceLevel.Low);
    });
    this.applyLevel();
    this.isReady = true;
    this.dirty = true;
  }

  override onDestroy(): void {
    devicePerformance.stopMonitoring();
    super.onDestroy();
    ManorMapRenderable.clear();
  }

  /** What is shown at once when somebody asks for it. */
  override async onAfterInit(): Promise<void> {
    const { Brief, Flag, Arrow, Point } = ManorMapItemViewType;
    await ManorMapRenderable.preload([Brief, Flag, Arrow, Point]);
  }

  private applyLevel(): void {
    const { renderItemsPerFrame, renderFrameInterval } = devicePerformance.getConfig();
    if (renderItemsPerFrame === this._renderNum && renderFrameInterval === this._renderOffsetFrame) return;
    this._renderNum = renderItemsPerFrame;
    this._renderOffsetFrame = renderFrameInterval;
    console.log(`[ManorMapRenderer] 性能配置: 每帧渲染${renderItemsPerFrame}个物体，间隔${renderFrameInterval}帧`);
  }

  override update(): void {
    if (!this.isReady) return;
    devicePerformance.updateFPS();
    const now = Date.now();
    if (now - this._lastPerformanceCheckTime > CHECK) {
      this._lastPerformanceCheckTime = now;
      devicePerformance.dynamicAdjust();
      this.applyLevel();
    }
    if (this.dirty || this.hasMoved()) this.updateRender();
    this.frameRenderer();
  }

  // ---- what is near

  private get margin(): { m: number; n: number } {
    const { width, height } = this.camera!.isoVisibleRect;
    const { viewportExtendRatio: ratio } = devicePerformance.getConfig();
    return { m: Math.floor((width - 1) * ratio), n: Math.floor((height - 1) * ratio) };
  }

  private hasMoved(): boolean {
    const { mMin, mMax, nMin, nMax } = this.camera!.isoVisibleRect;
    const { m, n } = this.margin;
    const { around } = this;
    const isOff = (from: number, to: number, room: number): boolean => Math.abs(from - to) > room * SLACK;
    return (
      isOff(around.mMin, mMin - m, m) ||
      isOff(around.mMax, mMax + m, m) ||
      isOff(around.nMin, nMin - n, n) ||
      isOff(around.nMax, nMax + n, n)
    );
  }

  /** Shows what has come near, hides what has gone, and lines up what has no view yet. */
  updateRender(): void {
    this.dirty = false;
    const { mMin, mMax, nMin, nMax } = this.camera!.isoVisibleRect;
    const { m, n } = this.margin;
    this.around.fromVec(mMin - m, nMin - n, mMax + m, nMax + n);
    const wanted = this.map.getItemsByIsoRect(this.around);
    const near = new Set(wanted);
    for (const view of this.items) {
      const { linkedItem } = view;
      if (!linkedItem) continue;
      const isNear = near.has(linkedItem);
      if (view.isCulling === isNear) view.isCulling = !isNear;
    }
    this.tempItems = wanted.filter(({ viewRoot }) => !viewRoot);
    this.sortItemsByPriority(this.tempItems);
  }

  /** From the middle of the screen outwards. */
  private sortItemsByPriority(items: ManorMapItem[]): void {
    const middle = this.camera!.isoVisibleRect.center;
    const far = new Map(items.map((item) => [item, distance(item.isoRect.center, middle)]));
    items.sort((a, b) => far.get(a)! - far.get(b)!);
  }

  frameRenderer(): void {
    this._nowFrame = (this._nowFrame + 1) % 10_000;
    if (this.tempItems.length === 0 || this._nowFrame <= this._renderOffsetFrame) return;
    this._nowFrame = 0;
    for (const item of this.tempItems.splice(0, this._renderNum)) {
      if (!item.viewRoot && this.map.getItem(item.id) === item)
        this.createAndAddItem(ManorMapRenderable.getConvertedType(item.type, item.state), { linkedItem: item });
    }
  }

  /** Whether everything near has its view. */
  get isSettled(): boolean {
    return !this.dirty && this.tempItems.length === 0;
  }

  // ---- views

  /** A view of this type, or the part of this class on one. Nothing while its template is still on the way. */
  createAndAddItem(type: number, wish?: Wish): ManorMapRenderable | null;
  createAndAddItem<T extends ManorMapComponent>(type: PartClass<T>, wish?: Wish): T | null;
  createAndAddItem(type: number | PartClass<ManorMapComponent>, { linkedItem, params = [] }: Wish = {}) {
    const kind = typeof type === 'number' ? type : type.Type;
    const again = (): void => {
      if (!this.isValid) return;
      if (linkedItem) this.dirty = true;
    };
    const view = ManorMapRenderable.getItem(kind, this.mapView, again);
    if (!view) return null;
    linkedItem?.setViewRoot(view);
    this.addItem(view, params);
    return typeof type === 'number' ? view : view.getMapComponent(type);
  }

  addItem(view: ManorMapRenderable, params: readonly unknown[] = []): ManorMapRenderable {
    this.items.add(view);
    view.onAdd(params);
    return view;
  }

  removeItem(view: ManorMapRenderable): void {
    if (!this.items.delete(view)) return;
    view.onRemove();
    ManorMapRenderable.putItem(view);
  }

  removeItemByType(type: number): void {
    for (const view of this.getItemsByType(type)) this.removeItem(view);
  }

  removeAllItem(): void {
    for (const view of this.items) this.removeItem(view);
  }

  getItemsByType(type: number): ManorMapRenderable[] {
    return [...this.items].filter((view) => view.type === type);
  }

  onItemAdd(_item: ManorMapItem): void {
    this.dirty = true;
  }

  onItemRemove({ viewRoot }: ManorMapItem): void {
    if (viewRoot) this.removeItem(viewRoot);
  }

  // ---- what is where

  private find(match: (view: ManorMapRenderable) => boolean): ManorMapRenderable | undefined {
    let front: ManorMapRenderable | undefined;
    for (const view of this.items)
      if (view.node.active && match(view) && (!front || view.sortIndex > front.sortIndex)) front = view;
    return front;
  }

  /** The foremost one whose outline holds the point. */
  getItemViewByPolygonRegion(point: Vec2): ManorMapRenderable | undefined {
    return this.find((view) => isInside(point, view.getPolygonRegionInMapSpace()));
  }

  getItemViewByIsoPoint(cell: IsoVec): ManorMapRenderable | undefined {
    return this.find((view) => view.linkedItem?.isoRect.contains(cell) ?? false);
  }

  getItemViewByPoint({ x, y }: Vec2): ManorMapRenderable | undefined {
    return this.find(
      ({ visibleRect: box }) => x >= box.x && y >= box.y && x <= box.x + box.width && y <= box.y + box.height,
    );
  }

  getItemViewsByRect(area: Rect, found = new Set<ManorMapRenderable>()): Set<ManorMapRenderable> {
    for (const view of this.items) if (view.node.active && meet(area, view.visibleRect)) found.add(view);
    return found;
  }

  // ---- land for sale

  /** A flag on every plot that may be opened next. */
  showLandFlags(): void {
    this.removeItemByType(ManorMapItemViewType.Flag);
    for (const [id, rect] of this.map.land.landFlag)
      FlagView.show(this.mapView, rect, this.map.land.getLandIsExpandByID(id));
  }

  // ---- another farm

  override onBeforeMapSwitch(): void {
    this.tempItems = [];
    this.removeAllItem();
  }

  override onMapSwitched(): void {
    this.dirty = true;
  }
}

const distance = (a: IsoVec, b: IsoVec): number => Math.abs(a.m - b.m) + Math.abs(a.n - b.n);

const meet = (a: Rect, b: Rect): boolean =>
  a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height;

function isInside({ x, y }: Vec2, corners: readonly Vec2[]): boolean {
  let inside = false;
  for (let i = 0, j = corners.length - 1; i < corners.length; j = i++) {
    const [a, b] = [corners[i]!, corners[j]!];
    if (a.y > y !== b.y > y && x < ((b.x - a.x) * (y - a.y)) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside;
}
