// What stands on one farm, and the ground below it. It draws nothing: the map view shows it, and hears from here of
// every thing that comes or goes.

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
    /** The own map, while the player is on the farm. */
    map?: ManorMap | undefined;
  }
  interface Doors {
    ManorMap?: typeof ManorMap;
    /** The own farm's, while the player is on the farm. */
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
/** The id of what is stored. */
const NOWHERE = -1;

export class ManorMap extends ManorMapShortcut {
  /** What stands on the map has changed. */
  readonly event = { ItemsChanged: new TinyEvent() };
  /** Each under its class and under its name. */
  readonly mods = new Map<ModClass | string, ManorMapMod>();
  private readonly items = new Map<number, ManorMapItem>();
  /** The same things: wild trees are many, and whoever counts houses need not meet them. */
  private readonly byType = new Map<number, ManorMapItem[]>();
  /** Owned and not placed, by type. */
  private readonly acceptItems = new Map<number, ManorMapItem[]>();
  readonly terrain = new RectangularMap<number>();
  readonly road = new RectangularMap<number>();
  readonly defaultTerrain = new RectangularMap<number>();
  readonly defaultRoad = new RectangularMap<number>();
  @val inited = false;
  /** Pictures of buildings that were loaded for this map. */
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

  // ---- from the server's records

  /** All of the own farm. What stands here already stays, and is brought up to date. */
  refreshFromLoginData({ homeInfo }: Pick<Home, 'homeInfo'>, buildings: readonly BuildingRecord[]): void {
    const records = { crops: homeInfo?.plInfo?.pInfo ?? [], animals: homeInfo?.breedInfo ?? [] };
    this.removeUnknown(buildings);
    for (const record of buildings) {
      this.takeRecord(record, records);
      if (record.state === UNDER_CONSTRUCTION && !record.notPlaced) this.buildManager.updateTask(record);
    }
    this.takeGround(homeInfo);
  }

  /** Wild trees stay, where nothing else stands. */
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

  /** Passes over a building that the tables do not know. */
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

  /** A new thing that stands nowhere yet. */
  instantiateItem(id: number, type: number): ManorMapItem {
    const item = new (itemTypes.get(type) ?? ManorMapItem)();
    item.id = id;
    item.type = type;
    return item;
  }

  // ---- things

  /** Nothing when its place is taken, and for one that is only stored. */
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

  /** After it has moved. The new id must be free. */
  changeItemId(item: ManorMapItem, id: number): void {
    this.items.delete(item.id);
    item.id = id;
    this.items.set(id, item);
    this.event.ItemsChanged.emit();
  }

  removeItem(item: ManorMapItem): void {
    this.removeItemById(item.id);
  }

  /** From the store, the key is a type, and all of it goes. */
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

  /** The one that was stored first. */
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

  /** Of a category, and under construction. */
  getItemsByTypeAndState(buildType: number): ManorMapItem[] {
    return this.getItemsByBuildType(buildType).filter(isUnderConstruction);
  }

  /** Of one type, and under construction. */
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

  /** Cells with this road; without an id, with any road. Sidewalks are none. */
  getRoadByIsoRect(rect: IsoRect, id?: number): IsoVec[] {
    return [...rect.cells()].filter(({ m, n }) => {
      const road = this.getRoad(m, n);
      return id === undefined ? buildingConfigTable.isRoadID(road) === 1 : road === id;
    });
  }

  /** 1 dry cells, 2 cells of water. */
  getTerrainByIsoRect(mode: number, rect: IsoRect): IsoVec[] {
    return [...rect.cells()].filter(({ m, n }) => (this.getTerrain(m, n) === ManorMapTerrainID.Water) === (mode !== 1));
  }
}

const isUnderConstruction = ({ state }: ManorMapItem): boolean =>
  state === ManorMapItemState.Building || state === ManorMapItemState.BuildingToBeConfirmed;

/** Whether that changes anything. */
function fill(layer: RectangularMap<number>, painted: Painted = []): boolean {
  const cells = painted.flatMap(({ bId, posList }) => posList.map(({ posX, posY }) => [posX, posY, bId] as const));
  const size = [...layer.map.values()].reduce((sum, row) => sum + row.size, 0);
  if (size === cells.length && cells.every(([m, n, id]) => layer.get(m, n) === id)) return false;
  layer.clear();
  for (const cell of cells) layer.set(...cell);
  return true;
}

/** The cells of a building at this corner; nothing for one without a row. */
export function footprint(type: number, direction: number, corner: IsoVec): IsoRect | null {
  const [a, b] = buildingConfigTable.getBuildDataByType(type)?.specifications ?? [];
  if (!a || !b) return null;
  return new IsoRect().fromSize(corner, direction === 90 ? { width: a, height: b } : { width: b, height: a });
}

apc.defineVar('ManorMap', ManorMap);
apc.defineGetter('manorMap', () => farm.map);
