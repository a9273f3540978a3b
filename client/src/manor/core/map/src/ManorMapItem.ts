import { farm } from '#client/core/data/farm.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { Message } from '#protocol/messages.ts';
import { buildingConfigTable } from '../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../../../generated/BuildingConfigTable/BuildingID.ts';
import { iso, IsoRect, IsoVec } from '../common/IsometricUtils.ts';
import type { ManorMapRenderable } from '../view/render/ManorMapRenderable.ts';

export enum ManorMapItemState {
  Idle,
  /** New and not yet told to the server. */
  PrepareBuilding,
  Building,
  BuildingToBeConfirmed,
  Moving,
  /** A wild tree: nobody selects or moves it. */
  Cannot,
  ChangeSkin,
}

/** Ground that a building keeps away from, or keeps to. */
const LAND_ONLY = 1;
const WATER_ONLY = 2;

type Home = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>['homeInfo']>;

/** What the server tells of the things on a farm. Of a visited one the animals are not known. */
export interface FarmRecords {
  crops: NonNullable<Home['plInfo']>['pInfo'];
  animals: Home['breedInfo'];
}

/** Kinds of buildings that are more than a picture. */
export const itemTypes = new Map<number, new () => ManorMapItem>();

/** Makes the class that of all buildings of a type. */
export const manorItem =
  (type: BuildingID) =>
  (item: new () => ManorMapItem): void =>
    void itemTypes.set(type, item);

export interface Placement {
  isIntersect: boolean;
  /** Why it may not stand here. */
  intersectData: string | undefined;
}

/** Anything that stands on the map. Kinds with a behaviour of their own derive from it. */
export class ManorMapItem {
  /** The key of its corner cell; -1 while it is new or stored. */
  id = 0;
  @val type!: number;
  @val state: ManorMapItemState = ManorMapItemState.Idle;
  /** Its cells. Give it a new rectangle: changes inside of one are not noticed. */
  @val isoRect: IsoRect = iso.rect();
  /** 0, or 90 when it is turned. */
  @val direction = 0;
  viewRoot: ManorMapRenderable | null = null;

  /** When it leaves the map. */
  dispose?(): void;
  /** What the server's records say of it besides. */
  fill?(records: FarmRecords): void;

  setViewRoot(view: ManorMapRenderable | null): void {
    if (this.viewRoot) this.viewRoot.linkedItem = null;
    this.viewRoot = view;
    if (view) view.linkedItem = this;
  }

  /** @outside */
  get isWarehouse(): boolean {
    return this.type === BuildingID.Warehouse;
  }
  get isFarmland(): boolean {
    return this.type === BuildingID.Farmland;
  }
  get isChickenFarm(): boolean {
    return this.type === BuildingID.ChickenFarm;
  }
  get isDairyFarm(): boolean {
    return this.type === BuildingID.DairyFarm;
  }
  get isSheepFarm(): boolean {
    return this.type === BuildingID.SheepFarm;
  }
  /** @outside */
  get isBreedingFarm(): boolean {
    return this.isChickenFarm || this.isDairyFarm || this.isSheepFarm;
  }
  get isLandExpand(): boolean {
    return this.type === BuildingID.ExpandLand;
  }

  /** Whether it may stand there on the own farm. Its placement grid shows where it may not. */
  checkAttackItem(rect = this.isoRect): Placement {
    const conflicts = this.findConflicts(rect);
    const view = this.viewRoot?.building;
    view?.setPrepareGridsColor();
    if (conflicts.length > 0) view?.setPrepareGridsColor(conflicts.map(({ where }) => where));
    return { isIntersect: conflicts.length > 0, intersectData: conflicts[0]?.why };
  }

  private findConflicts(rect: IsoRect): { where: IsoRect | IsoVec; why: string }[] {
    const map = farm.map;
    if (!map) return [];
    const because =
      (why: string) =>
      <T extends IsoRect | IsoVec>(where: T) => ({ where, why });
    const rule = Number(buildingConfigTable.getByType(this.type)[0]?.terrainRestrictions);
    return [
      ...map.land.checkPolygonIsOfUnextendedLand(rect).map(because('先购买扩建！')),
      ...map
        .getItemsByIsoRect(rect)
        .filter((item) => item.id !== this.id)
        .map(({ isoRect }) => isoRect)
        .map(because('空间被占用')),
      ...(rule === LAND_ONLY
        ? [
            ...map.getTerrainByIsoRect(2, rect).map(because('该建筑不能建在水上!')),
            ...map.land.checkPolygonIsOfIsNotCanExpandLand(rect).map(because('该土地不可用！')),
          ]
        : []),
      ...(rule === WATER_ONLY ? map.getTerrainByIsoRect(1, rect).map(because('该建筑只能建在水上!')) : []),
      ...map.getRoadByIsoRect(rect).map(because('空间占用!')),
    ];
  }
}
