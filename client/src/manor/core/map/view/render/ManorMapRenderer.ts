// Gives things a view while they are in sight or near it, a few in each frame, and hides what is out of sight. Panning
// costs no more than a look at whether anything new comes near.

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

const CHECK = 5000; // ms
/** Parts of the margin that the view may move before the things around it are looked through again. */
const SLACK = 0.5;
/** Margins beyond which a view goes back. */
const FAR = 1.5;
/** Units that the screen may move before the figures that have left it stand still. */
const STEP = 100;
/** From the middle of a building to the end of its picture, for each cell along its sides. */
const REACH = 80;
const LARGEST = 9 * REACH;
/** Views that appear in one frame. */
const TOGETHER = 45;
/** Views of a frame below the clouds, where nobody sees them come. */
const COVERED = 20;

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
  /** Views that wait to be shown with others. */
  private made: [ManorMapItem, ManorMapRenderable][] = [];
  dirty = false;
  /** Nobody sees the map yet: frames may take longer. */
  isCovered = false;
  private _renderNum = 15;
  private _renderOffsetFrame = 1;
  private _nowFrame = 0;
  private _lastPerformanceCheckTime = 0;
  /** Where the screen was when the things around it were looked through, and when the rest was hidden. */
  private readonly around: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private readonly culled: Rect = { x: 0, y: 0, width: 0, height: 0 };
  private isReady = false;

  override onInit(): void {
    ManorMapRenderable.templates.reset();
    // The rating takes a second; the map does not wait for it.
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
    if (now - this._lastPerformanceCheckTime > CHECK) {
      this._lastPerformanceCheckTime = now;
      devicePerformance.dynamicAdjust();
      this.applyLevel();
    }
    if (this.dirty || this.hasMoved(this.around, this.margin * SLACK)) this.updateRender();
    else if (this.hasMoved(this.culled, STEP)) this.rest();
    this.frameRenderer();
  }

  // ---- what is near, and what is on the screen

  /** Things so far beyond the screen get their views ahead. */
  private get margin(): number {
    return this.camera!.visibleRect.width * devicePerformance.getConfig().viewportExtendRatio * 0.25;
  }

  /** Since the things around that place were looked through. */
  private hasMoved(place: Rect, room: number): boolean {
    const { x, y, width } = this.camera!.visibleRect;
    return Math.abs(x - place.x) > room || Math.abs(y - place.y) > room || width !== place.width;
  }

  /** Lines up what has come near and has no view yet, and takes the views of what is far away. */
  updateRender(): void {
    this.dirty = false;
    const { margin } = this;
    const seen = Object.assign(this.around, this.camera!.visibleRect);
    const isNear = ({ x, y }: Vec2, room: number): boolean =>
      x > seen.x - room && x < seen.x + seen.width + room && y > seen.y - room && y < seen.y + seen.height + room;
    for (const view of this.items) {
      const isFree = view.linkedItem && view.enableCulling && !view.isSelected;
      if (isFree && !isNear(view.node, margin * FAR + LARGEST)) this.removeItem(view);
    }
    this.tempItems = [];
    const middle = { x: seen.x + seen.width / 2, y: seen.y + seen.height / 2 };
    const away = new Map<ManorMapItem, number>();
    // There are thousands of things: none of them makes an object here.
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

  /** Figures beyond the screen stand still. */
  private rest(): void {
    const { x, y, width, height } = Object.assign(this.culled, this.camera!.visibleRect);
    for (const view of this.items) {
      const { node } = view;
      const isOff = node.x < x - STEP || node.x > x + width + STEP || node.y < y - STEP || node.y > y + height + STEP;
      if (view.isCulling !== isOff) view.isCulling = isOff;
    }
  }

  /**
   * Makes a few views in each frame and shows them together in a frame of their own: a change costs the same for one as for
   * many. What stands in sight, as after a jump to another place, does not wait for the rest.
   */
  frameRenderer(): void {
    this._nowFrame = (this._nowFrame + 1) % 10_000;
    if (this.tempItems.length === 0 && this.made.length === 0) return;
    if (!this.isCovered && this._nowFrame <= this._renderOffsetFrame) return;
    this._nowFrame = 0;
    if (!this.isCovered && this.isDue) return this.showMade();
    for (const item of this.tempItems.splice(0, this.isCovered ? COVERED : this._renderNum)) {
      const view = this.isWanted(item) && this.take(viewTypeOf(item), item);
      if (!view) continue;
      engine.renderer?.prepare(view.node);
      this.made.push([item, view]);
    }
    if (this.isCovered) this.showMade();
  }

  private get isDue(): boolean {
    const { made } = this;
    return this.tempItems.length === 0 || made.length >= TOGETHER || made.some(([item]) => this.isInSight(item));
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

  /** Whether everything near has its view. */
  get isSettled(): boolean {
    return !this.dirty && this.tempItems.length === 0 && this.made.length === 0;
  }

  /** Also its picture. */
  get isPictured(): boolean {
    return this.isSettled && [...this.items].every(({ building }) => building?.hasPicture ?? true);
  }

  // ---- views

  /** A view of this type, or the part of this class on one. Nothing while its template is still on the way. */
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

  // ---- what is where

  private find(match: (view: ManorMapRenderable) => boolean): ManorMapRenderable | undefined {
    let front: ManorMapRenderable | undefined;
    for (const view of this.items)
      if (view.node.active && match(view) && (!front || view.sortIndex > front.sortIndex)) front = view;
    return front;
  }

  /** The foremost one whose outline holds the point. Wild trees hide nothing from a finger. */
  getItemViewByPolygonRegion(point: Vec2): ManorMapRenderable | undefined {
    return this.find(
      (view) =>
        view.linkedItem?.state !== ManorMapItemState.Cannot && isInside(point, view.getPolygonRegionInMapSpace()),
    );
  }

  /** The one whose sign is at this point of the screen. */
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

  /** Around these cells. @outside */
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

  /** A flag on every plot that may be opened next. */
  showLandFlags(): void {
    this.removeItemByType(ManorMapItemViewType.Flag);
    // Visitors buy no land.
    if (!this.mapView.isSelfMap) return;
    for (const [id, rect] of this.map.land.landFlag)
      FlagView.show(this.mapView, rect, this.map.land.getLandIsExpandByID(id));
  }

  // ---- another farm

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
