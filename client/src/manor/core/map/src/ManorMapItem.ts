import { farm } from '#client/core/data/farm.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { Message } from '#protocol/messages.ts';
import { buildingConfigTable } from '../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../../../generated/BuildingConfigTable/BuildingID.ts';
import { iso, IsoRect, IsoVec } from '../common/IsometricUtils.ts';
import type { ManorMapRenderable } from '../view/render/ManorMapRenderable.ts';

export enum ManorMapItemState {
  Idle,
  /** New, and not sent to the server yet. */
  PrepareBuilding,
  Building,
  BuildingToBeConfirmed,
  Moving,
  /** A wild tree, which can't be selected or moved. */
  Cannot,
  ChangeSkin,
}

/** Values of the table: the building needs land, or water. */
const LAND_ONLY = 1;
const WATER_ONLY = 2;

type Home = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>['homeInfo']>;

/** The server's records about items. For a visited farm the animals are missing. */
export interface FarmRecords {
  crops: NonNullable<Home['plInfo']>['pInfo'];
  animals: Home['breedInfo'];
}

/** Item classes of buildings with a behaviour of their own, by type. */
export const itemTypes = new Map<number, new () => ManorMapItem>();

/** Decorator: registers the class for all buildings of a type. */
export const manorItem =
  (type: BuildingID) =>
  (item: new () => ManorMapItem): void =>
    void itemTypes.set(type, item);

export interface Placement {
  isIntersect: boolean;
  /** The reason, as a text for the player. */
  intersectData: string | undefined;
}

/** An item on the map. Types with a behaviour of their own have a subclass. */
export class ManorMapItem {
  /** The packed corner cell; -1 while the item is new or stored. */
  id = 0;
  @val type!: number;
  @val state: ManorMapItemState = ManorMapItemState.Idle;
  /** The item's cells. Assign a new rectangle to move it: changes inside the old one are not noticed. */
  @val isoRect: IsoRect = iso.rect();
  /** In degrees: 0, or 90 when turned. */
  @val direction = 0;
  viewRoot: ManorMapRenderable | null = null;

  /** Called when the item leaves the map. */
  dispose?(): void;
  /** Takes further state from the server's records. */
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

  /** Checks whether the item can stand there. Also colours its cells on the map: red where it can't. */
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
