// Shows one farm. The parts of the view are modules on the same node. Items get their views from the renderer, which keeps
// them in an object pool. Visiting another farm reuses the same view.

import { bind, Node, TiledMap, type Vec2 } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { iso, IsoVec } from '../common/IsometricUtils.ts';
import { manorMapConfig } from '../config/ManorMapConfig.ts';
import { ManorCloudEffect } from '../map_ui/ManorCloudEffect.ts';
import type { ManorEditModeManager } from '../mods/edit_mode/ManorEditModeManager.ts';
import type { ManorMap } from '../src/ManorMap.ts';
import type { ManorMapCamera } from './camera/ManorMapCamera.ts';
import type { ManorMapDebugView } from './debug/ManorMapDebugView.ts';
import type { ManorMapGround } from './ground/ManorMapGround.ts';
import type { ManorMapInputManager } from './input/ManorMapInputManager.ts';
import type { ManorMapLodManager } from './lod/ManorMapLodManager.ts';
import type { ManorMapRenderer } from './render/ManorMapRenderer.ts';

/** From back to front. */
export enum ManorMapViewLayer {
  Tile,
  Bottom,
  /** Buildings, sorted by depth. */
  Item,
  /** The item that is being placed or moved. */
  Top,
  Float,
  UI,
  Debug,
}

/** Getters for the parts of the map view. */
export abstract class ManorMapViewShortcut extends XComponent {
  abstract readonly mapView: ManorMapView | null;

  get map(): ManorMap | null {
    return this.mapView?.shown ?? null;
  }
  get isSelfMap(): boolean {
    return this.map?.isSelf ?? false;
  }
  get ground(): ManorMapGround | null {
    return this.mod('ManorMapGround');
  }
  get camera(): ManorMapCamera | null {
    return this.mod('ManorMapCamera');
  }
  get lod(): ManorMapLodManager | null {
    return this.mod('ManorMapLodManager');
  }
  get renderer(): ManorMapRenderer | null {
    return this.mod('ManorMapRenderer');
  }
  get input(): ManorMapInputManager | null {
    return this.mod('ManorMapInputManager');
  }
  get emm(): ManorEditModeManager | null {
    return this.mod('ManorEditModeManager');
  }
  get debug(): ManorMapDebugView | null {
    return this.mod('ManorMapDebugView');
  }

  private mod<T>(name: string): T | null {
    return (this.mapView?.getMod(name) as T | undefined) ?? null;
  }
}

/** Base class for a part of the map view. Its steps may be asynchronous. */
export abstract class ManorMapViewMod extends ManorMapViewShortcut {
  @val inited = false;
  private view: ManorMapView | null = null;

  get mapView(): ManorMapView {
    return (this.view ??= this.node.getComponent(ManorMapView)!);
  }
  override get map(): ManorMap {
    return this.mapView.shown!;
  }

  /** Called once, before the scene shows. */
  onInit?(): unknown;
  /** Called when the map is on the screen, and again after each switch to another farm. */
  onAfterInit?(): unknown;
  onBeforeMapSwitch?(): unknown;
  onMapSwitched?(): unknown;

  async init(): Promise<void> {
    if (this.inited) return;
    await this.onInit?.();
    this.inited = true;
  }
}

type ModClass<T extends ManorMapViewMod = ManorMapViewMod> = new () => T;
type Step = 'init' | 'onAfterInit' | 'onBeforeMapSwitch' | 'onMapSwitched';

/** The clouds part after this time at the latest; until then the map is checked at this interval. */
const MAX_CLOUD_SECONDS = 3;
const CHECK_SECONDS = 0.1;

export class ManorMapView extends ManorMapViewShortcut {
  @bind(Node) input_layer!: Node;
  /** Moved and scaled by the camera. */
  @bind(Node) main_layer!: Node;
  @bind(Node) tile_layer!: Node;
  @bind(Node) bottom_layer!: Node;
  @bind(Node) item_layer!: Node;
  @bind(Node) top_layer!: Node;
  @bind(Node) float_layer!: Node;
  @bind(Node) ui_layer!: Node;
  @bind(Node) debug_layer!: Node;

  /** The farm on the screen. */
  shown: ManorMap | null = null;
  private readonly mods = new Map<ModClass | string, ManorMapViewMod>();
  /** Checks left until the clouds part in any case. */
  private checksLeft = 0;

  get mapView(): this {
    return this;
  }

  async init(map: ManorMap, mods: readonly ModClass[]): Promise<void> {
    this.link(map);
    for (const type of mods) this.addMod(type);
    this.node.widget?.updateAlignment();
    await this.all('init');
  }

  private link(map: ManorMap): void {
    if (this.shown) this.shown.view = null;
    this.shown = map;
    map.view = this;
  }

  private async all(step: Step): Promise<void> {
    await Promise.all(this.getAllMods().map((mod) => mod[step]?.()));
  }

  /** When a scene is drawn on its own there is no farm, and nothing starts. */
  override start(): void {
    if (this.shown) void this.begin();
  }

  private async begin(): Promise<void> {
    await waits.for(() => this.all('onAfterInit'));
    if (!this.isValid) return;
    // The ground takes this frame. The items follow in the next one.
    this.scheduleOnce(() => {
      if (farm.manor) farm.manor.mapCompFinish = true;
      this.part();
    }, 0);
  }

  private get clouds(): ManorCloudEffect | null {
    return this.node.parent?.getComponentInChildren(ManorCloudEffect) ?? null;
  }

  get isClouded(): boolean {
    return this.clouds?.node.activeInHierarchy ?? false;
  }

  /** Parts the clouds when everything near the screen is drawn, or after the maximum time. */
  private part(): void {
    this.renderer!.isCovered = true;
    this.checksLeft = MAX_CLOUD_SECONDS / CHECK_SECONDS;
    this.schedule(this.partWhenReady, CHECK_SECONDS);
  }

  private readonly partWhenReady = (): void => {
    const renderer = this.renderer!;
    const isTold = !this.isSelfMap || farm.manor?.mapBuildDataFinish;
    if (--this.checksLeft > 0 && !(isTold && renderer.isPictured)) return;
    this.unschedule(this.partWhenReady);
    renderer.isCovered = false;
    this.clouds?.go();
  };

  override onDestroy(): void {
    super.onDestroy();
    if (this.shown) this.shown.view = null;
  }

  // ---- another farm

  async enterOtherMap(map: ManorMap): Promise<void> {
    // If the player travels on before the clouds have parted, they stay until the last farm is ready.
    this.unschedule(this.partWhenReady);
    this.clouds?.cover();
    await this.switchMap(map);
    // Shows the house first.
    this.camera?.controller.moveToByMap(undefined, undefined, 0);
    this.refreshUI();
    this.showLandFlags();
    void waits.for(() => this.all('onAfterInit')).then(() => this.isValid && this.part());
  }

  async switchMap(map: ManorMap): Promise<void> {
    await this.all('onBeforeMapSwitch');
    this.link(map);
    await this.all('onMapSwitched');
  }

  /** Adds wild trees everywhere except on opened land. */
  refreshUI(): void {
    this.ground?.growTrees();
  }

  showLandFlags(): void {
    this.renderer?.showLandFlags();
  }

  // ---- modules and layers

  getLayerNode(layer: ManorMapViewLayer): Node | undefined {
    const { tile_layer, bottom_layer, item_layer, top_layer, float_layer, ui_layer, debug_layer } = this;
    return [tile_layer, bottom_layer, item_layer, top_layer, float_layer, ui_layer, debug_layer][layer];
  }

  get tiledMap(): TiledMap | null {
    return this.tile_layer.getComponentInChildren(TiledMap);
  }
  /** @outside */
  get tilesInfo(): TiledMap['tilesets'] {
    return this.tiledMap?.tilesets ?? [];
  }

  getMod(key: ModClass | string): ManorMapViewMod | undefined {
    return this.mods.get(key);
  }

  addMod<T extends ManorMapViewMod>(type: ModClass<T>): T {
    const mod = this.node.addComponent(type);
    this.mods.set(type, mod).set(type.name, mod);
    return mod;
  }

  getAllMods(): ManorMapViewMod[] {
    return [...new Set(this.mods.values())];
  }

  convertIsoToMapSpace(point: IsoVec, out?: Vec2): Vec2 {
    return iso.toMapSpace(point, manorMapConfig.tileSize, out);
  }

  convertMapToIsoSpace(point: Vec2, out?: IsoVec): IsoVec {
    return iso.toIsoSpace(point, manorMapConfig.tileSize, out);
  }
}
