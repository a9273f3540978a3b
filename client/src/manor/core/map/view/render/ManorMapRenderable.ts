// Views of items on the map. A view is an instance of a prefab: this component on the root, and further parts on the root or
// its direct children. Unused views wait in an object pool by type.

import { instantiate, type Node, type Prefab, type Rect, type Vec2 } from '#engine';
import { val } from '#client/framework/reactive/react-index.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Retainer } from '#client/framework/retainer/retainer.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { buildingConfigTable } from '../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType, ManorMapItemSubType } from '../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { devicePerformance } from '../../common/DevicePerformance.ts';
import { IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import type { ManorBuildingViewBase } from '../../mods/building/view/base/ManorBuildingViewBase.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { type ManorMapView, ManorMapViewLayer, ManorMapViewShortcut } from '../ManorMapView.ts';
import outlines from './outlines.json';

const log = logger('farm');

/** Types of views that belong to no item. Views of buildings use the building's type. */
export enum ManorMapItemViewType {
  Unknown = 20001,
  Brief,
  Pitch,
  Flag,
  Arrow,
  Point,
}

export const EventType = { ITEM_ADD: 'ITEM_ADD', ITEM_REMOVE: 'ITEM_REMOVE' } as const;

interface Kind {
  route: AssetRoute<Prefab>;
  prefab?: Prefab;
  loading?: Promise<void>;
  free: ManorMapRenderable[];
}

const kinds = new Map<number, Kind>();

/** Outline of each building's picture, relative to the middle of its cells. */
const OUTLINES: Readonly<Record<number, readonly (readonly number[])[]>> = outlines;
/** Tap area of buildings without an outline: from their cells up to the roof, which is narrower. */
const ROOF = { width: 0.55, height: 0.85 };

export class ManorMapRenderable extends ManorMapViewShortcut {
  /** Keeps the prefabs loaded while a map is shown. */
  static readonly templates = new Retainer();

  type: number = ManorMapItemViewType.Unknown;
  /** The cells of a view that belongs to no item. */
  defRect: IsoRect | null = null;
  @val linkedItem: ManorMapItem | null = null;
  @val isSelected = false;
  /** False while the people and animals of the view stand still. */
  @val isShowAnimal = true;
  mapView: ManorMapView | null = null;
  /** Tap area of prefabs without an outline, relative to the view's origin. */
  polygonRegion: readonly Vec2[] = [];
  /** A node floating above the item; a tap on it counts as a tap on the item. */
  sign: Node | null = null;
  /** If false, the item keeps its view at any distance. */
  enableCulling = true;
  private _isCulling = false;
  private parts: readonly ManorMapComponent[] | null = null;

  // ---- types of views

  static registerItem(type: number, route: AssetRoute<Prefab>): void {
    if (kinds.has(type)) log.error('已经注册过渲染物体:', type);
    else kinds.set(type, { route, free: [] });
  }

  /** The type of view for a building. Several building types share one. */
  static getConvertedType(type: number, state?: ManorMapItemState): number {
    const row = buildingConfigTable.getBuildDataByType(type);
    if (!row) return type;
    if (row.buildType === BuildType.Community) return BuildingID.Common;
    if (row.buildType === BuildType.Trimming) {
      if (state === ManorMapItemState.Cannot) return BuildingID.Decorate;
      return row.secondarySubtype >= ManorMapItemSubType.Trees ? BuildingID.Common : type;
    }
    const isOwnKind = type === BuildingID.Compound || type === BuildingID.Warehouse;
    return row.buildType === BuildType.House && !isOwnKind ? BuildingID.Common : type;
  }

  /** Returns null while the prefab is still loading; `loaded` is called afterwards. */
  static getItem(type: number, view: ManorMapView, loaded: () => void): ManorMapRenderable | null {
    const kind = kinds.get(type);
    if (!kind) {
      log.error('未注册渲染物体:', type);
      return null;
    }
    if (!kind.prefab) {
      void this.load(kind).then(loaded);
      return null;
    }
    const root = kind.free.pop() ?? this.make(kind.prefab, type);
    root.retainer.reset();
    root.mapView = view;
    return root;
  }

  private static make(prefab: Prefab, type: number): ManorMapRenderable {
    const root = instantiate(prefab).getComponent(ManorMapRenderable);
    if (!root) throw new Error(`渲染物体必须继承自ManorMapRenderable: ${type}`);
    root.type = type;
    return root;
  }

  private static load(kind: Kind): Promise<void> {
    kind.loading ??= Promise.resolve(this.templates.load(kind.route)).then(({ value }) => {
      delete kind.loading;
      // The player has left the farm meanwhile. Drop the prefab, because its pictures are released, too.
      if (this.templates.disposed) return;
      if (value) kind.prefab = value;
      else log.error(`注册渲染物体: ${kind.route.path}失败`);
    });
    return kind.loading;
  }

  /** Loads the prefabs of overlays in advance, because callers of `show` don't try again. */
  static async preloadOverlays(): Promise<void> {
    await Promise.all(
      [...kinds].flatMap(([type, kind]) => (type > ManorMapItemViewType.Unknown ? this.load(kind) : [])),
    );
  }

  static putItem(root: ManorMapRenderable): void {
    root.retainer.dispose();
    root.linkedItem?.setViewRoot(null);
    root.linkedItem = null;
    root.mapView = null;
    root._isCulling = false;
    root.node.removeFromParent();
    kinds.get(root.type)?.free.push(root);
  }

  /** Releases all views and prefabs when the player leaves the farm. */
  static clear(): void {
    for (const kind of kinds.values()) {
      for (const { node } of kind.free.splice(0)) node.destroy();
      delete kind.prefab;
    }
    this.templates.dispose();
  }

  // ---- parts

  get components(): readonly ManorMapComponent[] {
    this.parts ??= [this.node, ...this.node.children].flatMap((node) => node.getComponents(ManorMapComponent));
    return this.parts;
  }

  updateComponents(): void {
    this.parts = null;
  }

  getMapComponent<T extends ManorMapComponent>(type: abstract new (...args: any[]) => T): T | null {
    return (this.components.find((part) => part instanceof type) as T | undefined) ?? null;
  }

  /** The part that draws a building; null for other views. */
  get building(): ManorBuildingViewBase | null {
    return (this.components.find((part) => 'buildingImage' in part) as ManorBuildingViewBase | undefined) ?? null;
  }

  onAdd(params: readonly unknown[]): void {
    this.isCulling = false;
    for (const part of this.components) part.onReuse?.(...params);
    this.node.emit(EventType.ITEM_ADD);
  }

  onRemove(): void {
    for (const part of this.components) part.onRecycle?.();
    this.node.emit(EventType.ITEM_REMOVE);
  }

  /** Moves all parts after the item has moved. */
  place(): void {
    for (const part of this.components) part.onPlace?.();
  }

  // ---- culling

  /** True while the view is off the screen. Its people and animals then stand still. */
  get isCulling(): boolean {
    return this._isCulling;
  }
  set isCulling(value: boolean) {
    this._isCulling = value;
    this.isShowAnimal = !value && devicePerformance.getConfig().enableAnimation;
  }

  // ---- position

  get visibleRect(): Rect {
    return this.node.getBoundingBox();
  }

  /** Depth: a higher value is drawn in front. */
  get sortIndex(): number {
    const centre = (this.linkedItem?.isoRect ?? this.defRect)?.center;
    return centre ? centre.m + centre.n : 0;
  }

  setZIndex(zIndex: number): void {
    this.node.zIndex = zIndex;
  }

  /** The tap area. */
  getPolygonRegionInMapSpace(): Vec2[] {
    const item = this.linkedItem;
    if (!item || !this.mapView) return [];
    const { x, y } = this.mapView.convertIsoToMapSpace(item.isoRect.center);
    return this.outline(item).map((corner) => ({
      x: x + corner.x * this.node.scaleX,
      y: y + corner.y * this.node.scaleY,
    }));
  }

  /** The outline of a building or skin. */
  getPolygonRegionByType(type: number): Vec2[] | undefined {
    return OUTLINES[type]?.map(([x = 0, y = 0]) => ({ x, y }));
  }

  private outline({ isoRect: { width, height }, type, state, isFarmland, direction }: ManorMapItem): readonly Vec2[] {
    const drawn = this.getPolygonRegionByType(this.building?.picture ?? type) ?? this.getPolygonRegionByType(type);
    // A field's outline doesn't include its crop.
    if (drawn && state === ManorMapItemState.Idle && !isFarmland)
      return drawn.map(({ x, y }) => ({ x: direction === 90 ? -x : x, y }));
    if (this.polygonRegion.length > 0) return this.polygonRegion;
    const [side, ground] = [(width + height) * 52, (width + height) * 26];
    const shift = (width - height) * 52;
    // A building under construction has no roof yet.
    const roof = state === ManorMapItemState.Building ? ground : Math.max(this.building?.top ?? 0, ground);
    const base = [
      { x: side, y: -(width - height) * 26 },
      { x: shift, y: -ground },
      { x: -side, y: (width - height) * 26 },
    ];
    if (roof < ground * 1.1) return [...base, { x: -shift, y: ground }];
    const eaves = roof * ROOF.height;
    return [...base, { x: -side * ROOF.width, y: eaves }, { x: 0, y: roof }, { x: side * ROOF.width, y: eaves }];
  }
}

/** A part of a view, on its root node or on a direct child. */
export abstract class ManorMapComponent extends XComponent {
  /** The type of view that the class belongs to, see `manorClass`. */
  static Type: number = ManorMapItemViewType.Unknown;
  private found: ManorMapRenderable | null = null;

  get root(): ManorMapRenderable {
    this.found ??= this.node.getComponent(ManorMapRenderable) ?? this.node.parent!.getComponent(ManorMapRenderable);
    return this.found!;
  }

  /** True after the part has moved to another layer. @outside */
  get isBreakAway(): boolean {
    return this.node !== this.root.node && this.node.parent !== this.root.node;
  }

  /** Called when the view is put on the map, with the parameters of `show` or `createAndAddItem`. */
  onReuse?(...params: any[]): void;
  /** Called when the view returns to the pool. Parts in other layers move back first. */
  onRecycle?(): void;
  /** Called when the item has moved. */
  onPlace?(): void;
  onMapScaleChange(): void {}

  onMapScaleChangeEvent(): void {
    const camera = this.root.camera;
    if (camera) this.root.retainer.on(camera.event.onCameraScale, this.onMapScaleChange, this);
  }

  /** Moves the part to a layer. In the item layer it is sorted by depth. */
  setLayer(layer: ManorMapViewLayer): void {
    const parent = this.root.mapView?.getLayerNode(layer);
    if (!parent) return;
    if (layer === ManorMapViewLayer.Item) this.node.zIndex = Math.round(this.root.sortIndex * 2);
    if (this.node.parent !== parent) parent.addChild(this.node);
  }

  setPositionFromIso(point: IsoVec): void {
    const place = this.root.mapView?.convertIsoToMapSpace(point);
    if (place) this.setPosition(place);
  }

  setPosition({ x, y }: Vec2): void {
    this.node.setPosition(x, y);
  }
}

/** Base class of views that belong to no item, such as a flag. */
export abstract class ManorMapOverlay extends ManorMapComponent {
  static show<T extends ManorMapOverlay>(
    this: (new () => T) & { Type: number },
    mapView: ManorMapView,
    ...params: unknown[]
  ): T | null {
    return mapView.renderer?.createAndAddItem(this, { params }) ?? null;
  }

  /** Removes one view, or all of this class. */
  static hide(this: { Type: number }, mapView: ManorMapView | null | undefined, part?: ManorMapOverlay): void {
    if (part) mapView?.renderer?.removeItem(part.root);
    else mapView?.renderer?.removeItemByType(this.Type);
  }
}

/** Decorator: registers a class and its prefab for a type of view. */
export const manorClass =
  ({ type, template }: { type: number; template: AssetRoute<Prefab> }) =>
  (part: { Type: number }): void => {
    part.Type = type;
    ManorMapRenderable.registerItem(type, template);
  };

/** Scale of things that float above the map: they grow as the map shrinks. */
export const floatScale = (cameraScale: number, atOne: number, from: number): number =>
  cameraScale < 1 ? from + 1 - cameraScale : atOne;
