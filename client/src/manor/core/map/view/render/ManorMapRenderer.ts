// Gives items a view when they come near the screen, a few per frame, and takes it back when they are far away. While the
// map pans, only the distance moved is checked.

import { engine, type Rect, type Vec2 } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { logger } from '#engine/log.ts';
import { devicePerformance, DevicePerformanceLevel } from '../../common/DevicePerformance.ts';
import { type IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { FlagView } from '../../mods/land/view/flag/FlagView.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';
import { type ManorMapComponent, ManorMapItemViewType, ManorMapRenderable } from './ManorMapRenderable.ts';

const log = logger('farm');

const PERFORMANCE_CHECK_MS = 5000;
/** How far the map may pan before the items around it are searched again, as a fraction of the margin. */
const UPDATE_MARGIN = 0.5;
/** Distance at which an item loses its view, in margins. */
const RELEASE_MARGIN = 1.5;
/** Distance outside the screen at which people and animals stand still. */
const CULL_DISTANCE = 100;
/** Size of a building's picture per cell of its sides. */
const REACH = 80;
const LARGEST = 9 * REACH;
/** Maximum number of views that are added in one frame. */
const MAX_ADDED = 45;
/** Views created per frame while the clouds cover the map. */
const CREATED_WHEN_COVERED = 20;

type PartClass<T extends ManorMapComponent> = (abstract new (...args: any[]) => T) & { Type: number };
interface Wish {
  linkedItem?: ManorMapItem;
  params?: readonly unknown[];
}

export class ManorMapRenderer extends ManorMapViewMod {
  /** All views on the map, including those off the screen. */
  readonly items = new Set<ManorMapRenderable>();
  /** Items that need a view, nearest first. */
  tempItems: ManorMapItem[] = [];
  /** Views that are created but not added to the map yet. */
  private made: [ManorMapItem, ManorMapRenderable][] = [];
  dirty = false;
  /** The clouds cover the map, so frames may take longer. */
  isCovered = false;
  private _renderNum = 15;
  private _renderOffsetFrame = 1;
  private _nowFrame = 0;
  private _lastPerformanceCheckTime = 0;
  /** Visible area at the last search for nearby items, and at the last culling. */
  private readonly around: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly culled: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private isReady = false;

  override onInit(): void {
    ManorMapRenderable.templates.reset();
    // Rating the device takes a second. The map doesn't wait for it.
    void devicePerformance.detectPerformance().then((level) => {
      if (!this.isValid) return;
      log.info(`[ManorMapRenderer] 设备性能等级: ${DevicePerformanceLevel[level]}`);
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

  override onAfterInit(): Promise<void> {
    return ManorMapRenderable.preloadOverlays();
  }

  private applyLevel(): void {
    const { renderItemsPerFrame, renderFrameInterval } = devicePerformance.getConfig();
    if (renderItemsPerFrame === this._renderNum && renderFrameInterval === this._renderOffsetFrame) return;
    this._renderNum = renderItemsPerFrame;
    this._renderOffsetFrame = renderFrameInterval;
    log.info(`[ManorMapRenderer] 性能配置: 每帧渲染${renderItemsPerFrame}个物体，间隔${renderFrameInterval}帧`);
  }

  override update(): void {
    if (!this.isReady) return;
    devicePerformance.updateFPS();
    const now = serverNow();
    if (now - this._lastPerformanceCheckTime > PERFORMANCE_CHECK_MS) {
      this._lastPerformanceCheckTime = now;
      devicePerformance.dynamicAdjust();
      this.applyLevel();
    }
    if (this.dirty || this.hasMoved(this.around, this.margin * UPDATE_MARGIN)) this.updateRender();
    else if (this.hasMoved(this.culled, CULL_DISTANCE)) this.rest();
    this.frameRenderer();
  }

  // ---- nearby and visible items

  /** Distance outside the screen at which items get their views in advance. */
  private get margin(): number {
    return this.camera!.visibleRect.width * devicePerformance.getConfig().viewportExtendRatio * 0.25;
  }

  /** True if the map has panned further than `room`, or zoomed, since then. */
  private hasMoved(place: Rect, room: number): boolean {
    const { x, y, width } = this.camera!.visibleRect;
    return Math.abs(x - place.x) > room || Math.abs(y - place.y) > room || width !== place.width;
  }

  /** Queues items that have come near, and releases the views of those far away. */
  updateRender(): void {
    this.dirty = false;
    const { margin } = this;
    const seen = Object.assign(this.around, this.camera!.visibleRect);
    const isNear = ({ x, y }: Vec2, room: number): boolean =>
      x > seen.x - room && x < seen.x + seen.width + room && y > seen.y - room && y < seen.y + seen.height + room;
    for (const view of this.items) {
      const isFree = view.linkedItem && view.enableCulling && !view.isSelected;
      if (isFree && !isNear(view.node, margin * RELEASE_MARGIN + LARGEST)) this.removeItem(view);
    }
    this.tempItems = [];
    const middle = { x: seen.x + seen.width / 2, y: seen.y + seen.height / 2 };
    const away = new Map<ManorMapItem, number>();
    // The map has thousands of items, so the loop reuses these objects.
    const [center, place] = [new IsoVec(), { x: 0, y: 0 }];
    this.map.getItems().forEach((item) => {
      if (item.viewRoot) return;
      const { mMin, nMin, width, height } = item.isoRect;
      center.m = mMin + width / 2;
      center.n = nMin + height / 2;
      this.mapView.convertIsoToMapSpace(center, place);
      if (!isNear(place, margin + (width + height) * REACH)) return;
      away.set(item, Math.abs(place.x - middle.x) + 2 * Math.abs(place.y - middle.y));
      this.tempItems.push(item);
    });
    this.tempItems.sort((a, b) => away.get(a)! - away.get(b)!);
  }

  /** Stops people and animals that are off the screen. */
  private rest(): void {
    const { x, y, width, height } = Object.assign(this.culled, this.camera!.visibleRect);
    for (const view of this.items) {
      const { node } = view;
      const isOff =
        node.x < x - CULL_DISTANCE ||
        node.x > x + width + CULL_DISTANCE ||
        node.y < y - CULL_DISTANCE ||
        node.y > y + height + CULL_DISTANCE;
      if (view.isCulling !== isOff) view.isCulling = isOff;
    }
  }

  /**
   * Creates a few views per frame and adds them to the map together, because adding many costs as much as adding one. Items
   * on the screen are added at once.
   */
  frameRenderer(): void {
    this._nowFrame = (this._nowFrame + 1) % 10_000;
    if (this.tempItems.length === 0 && this.made.length === 0) return;
    if (!this.isCovered && this._nowFrame <= this._renderOffsetFrame) return;
    this._nowFrame = 0;
    if (!this.isCovered && this.isDue) return this.showMade();
    for (const item of this.tempItems.splice(0, this.isCovered ? CREATED_WHEN_COVERED : this._renderNum)) {
      const view = this.isWanted(item) && this.take(viewTypeOf(item), item);
      if (!view) continue;
      engine.renderer?.prepare(view.node);
      this.made.push([item, view]);
    }
    if (this.isCovered) this.showMade();
  }

  private get isDue(): boolean {
    const { made } = this;
    return this.tempItems.length === 0 || made.length >= MAX_ADDED || made.some(([item]) => this.isInSight(item));
  }

  private showMade(): void {
    for (const [item, view] of this.made.splice(0)) {
      if (this.isWanted(item)) this.put(view, item);
      else ManorMapRenderable.putItem(view);
    }
    this.rest();
  }

  private isInSight({ isoRect }: ManorMapItem): boolean {
    const { x, y } = this.mapView.convertIsoToMapSpace(isoRect.center);
    const seen = this.camera!.visibleRect;
    return x > seen.x && x < seen.x + seen.width && y > seen.y && y < seen.y + seen.height;
  }

  private isWanted(item: ManorMapItem): boolean {
    return !item.viewRoot && this.map.getItem(item.id) === item;
  }

  /** True if every nearby item has its view. */
  get isSettled(): boolean {
    return !this.dirty && this.tempItems.length === 0 && this.made.length === 0;
  }

  /** True if every nearby item also has its picture. */
  get isPictured(): boolean {
    return this.isSettled && [...this.items].every(({ building }) => building?.hasPicture ?? true);
  }

  // ---- views

  /** Creates a view of this type, or the view with this part. Returns null while its prefab is still loading. */
  createAndAddItem(type: number, wish?: Wish): ManorMapRenderable | null;
  createAndAddItem<T extends ManorMapComponent>(type: PartClass<T>, wish?: Wish): T | null;
  createAndAddItem(type: number | PartClass<ManorMapComponent>, { linkedItem, params = [] }: Wish = {}) {
    const view = this.take(typeof type === 'number' ? type : type.Type, linkedItem);
    if (!view) return null;
    this.put(view, linkedItem, params);
    return typeof type === 'number' ? view : view.getMapComponent(type);
  }

  private take(type: number, item?: ManorMapItem): ManorMapRenderable | null {
    return ManorMapRenderable.getItem(type, this.mapView, () => {
      if (this.isValid && item) this.dirty = true;
    });
  }

  private put(view: ManorMapRenderable, item?: ManorMapItem, params?: readonly unknown[]): void {
    item?.setViewRoot(view);
    this.addItem(view, params);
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

  // ---- search by position

  private find(match: (view: ManorMapRenderable) => boolean): ManorMapRenderable | undefined {
    let front: ManorMapRenderable | undefined;
    for (const view of this.items)
      if (view.node.active && match(view) && (!front || view.sortIndex > front.sortIndex)) front = view;
    return front;
  }

  /** The frontmost item whose outline contains the point. Wild trees are ignored. */
  getItemViewByPolygonRegion(point: Vec2): ManorMapRenderable | undefined {
    return this.find(
      (view) =>
        view.linkedItem?.state !== ManorMapItemState.Cannot && isInside(point, view.getPolygonRegionInMapSpace()),
    );
  }

  /** The item whose sign is at this point of the screen. */
  getItemViewBySign(point: Vec2): ManorMapRenderable | undefined {
    return this.find(({ sign }) => sign?.children.some((part) => part.hitTest(point)) ?? false);
  }

  /** @outside */
  getItemViewByIsoPoint(cell: IsoVec): ManorMapRenderable | undefined {
    return this.find((view) => view.linkedItem?.isoRect.contains(cell) ?? false);
  }

  /** @outside */
  getItemViewByPoint({ x, y }: Vec2): ManorMapRenderable | undefined {
    return this.find(
      ({ visibleRect: box }) => x >= box.x && y >= box.y && x <= box.x + box.width && y <= box.y + box.height,
    );
  }

  /** @outside */
  getItemViewsByRect(area: Rect, found = new Set<ManorMapRenderable>()): Set<ManorMapRenderable> {
    for (const view of this.items) if (view.node.active && meet(area, view.visibleRect)) found.add(view);
    return found;
  }

  /** Views that overlap these cells. @outside */
  getItemViewsByISORect({ mMin, nMin, mMax, nMax }: IsoRect, found?: Set<ManorMapRenderable>): Set<ManorMapRenderable> {
    const corners = [
      [mMin, nMin],
      [mMax + 1, nMin],
      [mMin, nMax + 1],
      [mMax + 1, nMax + 1],
    ].map(([m, n]) => this.mapView.convertIsoToMapSpace(new IsoVec(m, n)));
    const [x, y] = [Math.min(...corners.map((one) => one.x)), Math.min(...corners.map((one) => one.y))];
    const width = Math.max(...corners.map((one) => one.x)) - x;
    const height = Math.max(...corners.map((one) => one.y)) - y;
    return this.getItemViewsByRect({ x, y, width, height }, found);
  }

  // ---- land for sale

  /** Puts a flag on every plot that can be bought next. */
  showLandFlags(): void {
    this.removeItemByType(ManorMapItemViewType.Flag);
    // Visitors can't buy land.
    if (!this.mapView.isSelfMap) return;
    for (const [id, rect] of this.map.land.landFlag)
      FlagView.show(this.mapView, rect, this.map.land.getLandIsExpandByID(id));
  }

  // ---- switching farms

  override onBeforeMapSwitch(): void {
    this.tempItems = [];
    for (const [, view] of this.made.splice(0)) ManorMapRenderable.putItem(view);
    this.removeAllItem();
  }

  override onMapSwitched(): void {
    this.dirty = true;
  }
}

const viewTypeOf = ({ type, state }: ManorMapItem): number => ManorMapRenderable.getConvertedType(type, state);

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
