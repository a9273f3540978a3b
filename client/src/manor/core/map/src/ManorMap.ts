// The model of one farm's map: its items and the ground. It has no pictures; the map view draws it and listens to
// `ItemsChanged`.

import type { SpriteFrame } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { Message } from '#protocol/messages.ts';
import { buildingConfigTable } from '../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { iso, IsoRect, IsoVec } from '../common/IsometricUtils.ts';
import { RectangularMap } from '../common/RectangularMap.ts';
import { manorMapConfig } from '../config/ManorMapConfig.ts';
import { ManorMapTerrainID } from '../config/ManorMapTileConfig.ts';
import { ManorBuildEditManager } from '../mods/builder/ManorBuildEditManager.ts';
import { ManorBuildManager } from '../mods/builder/ManorBuildManager.ts';
import { ManorLandManager } from '../mods/land/ManorLandManager.ts';
import type { ManorMapView } from '../view/ManorMapView.ts';
import { type FarmRecords, itemTypes, ManorMapItem, ManorMapItemState } from './ManorMapItem.ts';
import { type ManorMapMod, ManorMapShortcut } from './ManorMapMod.ts';

declare global {
  interface FarmMembers {
    /** The player's own map; only set while the player is on the farm. */
    map?: ManorMap | undefined;
  }
  interface Doors {
    ManorMap?: typeof ManorMap;
    /** The player's own map; only set while the player is on the farm. */
    manorMap?: ManorMap;
  }
}

type Home = Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>;
type Visit = NonNullable<Message<'manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO'>['manageInfo']>;
export type BuildingRecord = Message<'manage_hall_cmd', 'S2C_MANAGE_BUILD_INFO'>['bInfo'][number];
type Painted = Visit['roadList'];
type ModClass = { new (map: ManorMap): ManorMapMod; readonly Name: string };

const STATES = [ManorMapItemState.Idle, ManorMapItemState.Building, ManorMapItemState.BuildingToBeConfirmed];

const UNDER_CONSTRUCTION = 1;
/** Id of stored items, which have no place. */
const NOWHERE = -1;

export class ManorMap extends ManorMapShortcut {
  /** `ItemsChanged`: an item was added, moved or removed. */
  readonly event = { ItemsChanged: new TinyEvent() };
  /** Each module by its class and by its name. */
  readonly mods = new Map<ModClass | string, ManorMapMod>();
  private readonly items = new Map<number, ManorMapItem>();
  /** The same items by type, so that searching for houses doesn't pass through thousands of trees. */
  private readonly byType = new Map<number, ManorMapItem[]>();
  /** Stored items by type. */
  private readonly acceptItems = new Map<number, ManorMapItem[]>();
  readonly terrain = new RectangularMap<number>();
  readonly road = new RectangularMap<number>();
  readonly defaultTerrain = new RectangularMap<number>();
  readonly defaultRoad = new RectangularMap<number>();
  @val inited = false;
  /** Cache of the building pictures loaded for this map. */
  readonly buildImageSf = new Map<number | string, SpriteFrame>();
  view: ManorMapView | null = null;

  constructor(readonly isSelf: boolean) {
    super();
    if (isSelf) farm.map = this;
  }

  get map(): this {
    return this;
  }

  async init(mods: readonly ModClass[]): Promise<void> {
    if (this.inited) return;
    await manorMapConfig.init();
    for (const type of [ManorBuildManager, ManorLandManager, ManorBuildEditManager, ...mods]) this.addMod(type);
    await Promise.all(this.getAllMods().map((mod) => mod.init()));
    this.inited = true;
  }

  addMod(type: ModClass): ManorMapMod | undefined {
    if (this.mods.has(type)) return undefined;
    const mod = new type(this);
    this.mods.set(type, mod).set(type.Name, mod);
    return mod;
  }

  getMod(key: ModClass | string): ManorMapMod | undefined {
    return this.mods.get(key);
  }

  getAllMods(): ManorMapMod[] {
    return [...new Set(this.mods.values())];
  }

  override destroy(): void {
    this.removeAllItem();
    for (const mod of this.getAllMods().reverse()) mod.destroy();
    this.mods.clear();
    super.destroy();
    this.inited = false;
    if (farm.map === this) farm.map = undefined;
  }

  // ---- server records

  /** Updates the player's own farm. Items that are already on the map stay and get their new state. */
  refreshFromLoginData({ homeInfo }: Pick<Home, 'homeInfo'>, buildings: readonly BuildingRecord[]): void {
    const records = { crops: homeInfo?.plInfo?.pInfo ?? [], animals: homeInfo?.breedInfo ?? [] };
    this.removeUnknown(buildings);
    for (const record of buildings) {
      this.takeRecord(record, records);
      if (record.state === UNDER_CONSTRUCTION && !record.notPlaced) this.buildManager.updateTask(record);
    }
    this.takeGround(homeInfo);
  }

  /** Removes items that the server no longer knows. Wild trees stay unless a building has taken their place. */
  private removeUnknown(buildings: readonly BuildingRecord[]): void {
    const types = new Map<number, number>();
    for (const { posX, posY, buildId, notPlaced } of buildings)
      if (!notPlaced) types.set(iso.toBitvec(posX, posY), buildId);
    for (const item of this.items.values()) {
      const isTree = item.state === ManorMapItemState.Cannot;
      const isKept = isTree ? !types.has(item.id) : types.get(item.id) === item.type || this.land.isOpening(item);
      if (!isKept) this.removeItem(item);
    }
    this.acceptItems.clear();
    this.buildManager.removeAllTasks();
  }

  refreshAccessData(visit: Visit, buildings: readonly BuildingRecord[]): void {
    const records = { crops: visit.farmlandInfo?.pInfo ?? [], animals: [] };
    for (const record of buildings) this.takeRecord(record, records);
    this.takeGround(visit);
  }

  /** Skips buildings without a table row. */
  private takeRecord(record: BuildingRecord, records: FarmRecords): void {
    const { posX, posY, buildId, direction, state, notPlaced } = record;
    const id = iso.toBitvec(posX, posY);
    const rect = footprint(buildId, direction, new IsoVec(posX, posY));
    if (!rect) return;
    const known = notPlaced ? undefined : this.items.get(id);
    const item = known ?? this.instantiateItem(notPlaced ? NOWHERE : id, buildId);
    item.isoRect = rect;
    item.state = this.serverState2ItemState(state);
    item.direction = direction;
    item.fill?.(records);
    if (!known) this.addItem(item, notPlaced);
  }

  takeGround(painted: { terrainList?: Painted; roadList?: Painted } | null | undefined): void {
    const isNew = [fill(this.terrain, painted?.terrainList), fill(this.road, painted?.roadList)].some(Boolean);
    if (isNew) this.view?.ground?.paint();
  }

  serverState2ItemState(state: number): ManorMapItemState {
    return STATES[state] ?? ManorMapItemState.Idle;
  }

  /** Creates an item without adding it to the map. */
  instantiateItem(id: number, type: number): ManorMapItem {
    const item = new (itemTypes.get(type) ?? ManorMapItem)();
    item.id = id;
    item.type = type;
    return item;
  }

  // ---- items

  /** Returns undefined if the place is taken or the item only goes into the store. */
  addItem(item: ManorMapItem, notPlaced = false): ManorMapItem | undefined {
    if (notPlaced) {
      const stored = this.acceptItems.get(item.type);
      if (stored) stored.push(item);
      else this.acceptItems.set(item.type, [item]);
      return undefined;
    }
    if (this.items.has(item.id)) return undefined;
    this.items.set(item.id, item);
    const alike = this.byType.get(item.type);
    if (alike) alike.push(item);
    else this.byType.set(item.type, [item]);
    this.view?.renderer?.onItemAdd(item);
    this.event.ItemsChanged.emit();
    return item;
  }

  getItem(id: number): ManorMapItem | undefined {
    return this.items.get(id);
  }

  /** Updates the id after the item has moved. The new id must be free. */
  changeItemId(item: ManorMapItem, id: number): void {
    this.items.delete(item.id);
    item.id = id;
    this.items.set(id, item);
    this.event.ItemsChanged.emit();
  }

  removeItem(item: ManorMapItem): void {
    this.removeItemById(item.id);
  }

  /** With `fromStore`, the key is a type, and all stored items of it are removed. */
  removeItemById(key: number, fromStore = false): void {
    if (fromStore) {
      this.acceptItems.delete(key);
      return;
    }
    const item = this.items.get(key);
    if (!item) return;
    this.items.delete(key);
    const alike = this.byType.get(item.type)!;
    alike.splice(alike.indexOf(item), 1);
    this.view?.renderer?.onItemRemove(item);
    item.dispose?.();
    this.event.ItemsChanged.emit();
  }

  /** Removes the item that was stored first. */
  removeAcceptItemByType(type: number): void {
    this.acceptItems.get(type)?.shift();
  }

  removeAllItem(): void {
    for (const id of this.items.keys()) this.removeItemById(id);
    this.acceptItems.clear();
  }

  removeCannotItemByRect(rect: IsoRect): void {
    for (const item of this.getItemsByIsoRect(rect)) if (item.state === ManorMapItemState.Cannot) this.removeItem(item);
  }

  getItems(): ReadonlyMap<number, ManorMapItem> {
    return this.items;
  }

  getAcceptItems(): ReadonlyMap<number, readonly ManorMapItem[]> {
    return this.acceptItems;
  }

  private filter(match: (item: ManorMapItem) => boolean): ManorMapItem[] {
    const found: ManorMapItem[] = [];
    for (const item of this.items.values()) if (match(item)) found.push(item);
    return found;
  }

  getItemsByType(type: number, fromStore = false): ManorMapItem[] {
    return fromStore ? (this.acceptItems.get(type) ?? []) : [...(this.byType.get(type) ?? [])];
  }

  getItemsByBuildType(buildType: number): ManorMapItem[] {
    return this.filter((item) => buildingConfigTable.getBuildTypeByType(item.type) === buildType);
  }

  /** Items of a category that are under construction or wait to be unwrapped. */
  getItemsByTypeAndState(buildType: number): ManorMapItem[] {
    return this.getItemsByBuildType(buildType).filter(isUnderConstruction);
  }

  /** Items of a type that are under construction or wait to be unwrapped. */
  getItemsByBuildTypeAndState(type: number): ManorMapItem[] {
    return this.getItemsByType(type).filter(isUnderConstruction);
  }

  getItemsByIsoRect(rect: IsoRect): ManorMapItem[] {
    return this.filter((item) => item.isoRect.intersects(rect));
  }

  getItemByIsoPoint(cell: IsoVec): ManorMapItem | undefined {
    for (const item of this.items.values()) if (item.isoRect.contains(cell)) return item;
    return undefined;
  }

  // ---- ground

  getTerrain(m: number, n: number): number | undefined {
    return this.terrain.get(m, n) || this.defaultTerrain.get(m, n);
  }
  setTerrain(m: number, n: number, id: number): void {
    this.terrain.set(m, n, id);
  }
  getRoad(m: number, n: number): number | undefined {
    return this.road.get(m, n) || this.defaultRoad.get(m, n);
  }
  setRoad(m: number, n: number, id: number): void {
    this.road.set(m, n, id);
  }

  /** Cells with this road, or with any road if no id is given. Sidewalks don't count. */
  getRoadByIsoRect(rect: IsoRect, id?: number): IsoVec[] {
    return [...rect.cells()].filter(({ m, n }) => {
      const road = this.getRoad(m, n);
      return id === undefined ? buildingConfigTable.isRoadID(road) === 1 : road === id;
    });
  }

  /** `mode`: 1 returns land cells, 2 water cells. */
  getTerrainByIsoRect(mode: number, rect: IsoRect): IsoVec[] {
    return [...rect.cells()].filter(({ m, n }) => (this.getTerrain(m, n) === ManorMapTerrainID.Water) === (mode !== 1));
  }
}

const isUnderConstruction = ({ state }: ManorMapItem): boolean =>
  state === ManorMapItemState.Building || state === ManorMapItemState.BuildingToBeConfirmed;

/** Replaces the cells of a layer. Returns false if nothing has changed. */
function fill(layer: RectangularMap<number>, painted: Painted = []): boolean {
  const cells = painted.flatMap(({ bId, posList }) => posList.map(({ posX, posY }) => [posX, posY, bId] as const));
  const size = [...layer.map.values()].reduce((sum, row) => sum + row.size, 0);
  if (size === cells.length && cells.every(([m, n, id]) => layer.get(m, n) === id)) return false;
  layer.clear();
  for (const cell of cells) layer.set(...cell);
  return true;
}

/** The cells of a building at this corner; null if the type has no table row. */
export function footprint(type: number, direction: number, corner: IsoVec): IsoRect | null {
  const [a, b] = buildingConfigTable.getBuildDataByType(type)?.specifications ?? [];
  if (!a || !b) return null;
  return new IsoRect().fromSize(corner, direction === 90 ? { width: a, height: b } : { width: b, height: a });
}

apc.defineVar('ManorMap', ManorMap);
apc.defineGetter('manorMap', () => farm.map);
