// Leads the player to where a task is done: from the lobby or a card table to the farm, then to a building or screen.

import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { lobby } from '#client/core/data/lobby.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { when } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { moduleDispatcher } from '../../../framework/res/ModuleDispatcher.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { buildingConfigTable } from '../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { plantConfigTable } from '../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { goHome, openFriends } from '../friend/friendWays.ts';
import { manorUtils } from '../ManorUtils.ts';
import type { FarmlandBuilding } from '../map/mods/building/src/farmland/FarmlandBuilding.ts';
import type { ManorMapItem } from '../map/src/ManorMapItem.ts';
import { manorShop } from '../shop/ManorShop.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { type ManorTask, ManorTaskTarget } from './ManorTask.ts';
import { showMoreExperience } from './moreExperience.ts';

const NONE = -1;
/** Targets from this number on are outside the farm. */
export const OUTSIDE = 1000;
/** States of a field, see `FarmlandType`. */
const IDLE = 0;
const RIPE = 2;
const STABLES: readonly number[] = [BuildingID.ChickenFarm, BuildingID.DairyFarm, BuildingID.SheepFarm];
/** Factories whose dialogs open without moving the map. */
const FACTORIES: Readonly<Record<number, SkipID>> = {
  [BuildingID.FeedFactory]: SkipID.FeedMillDialog,
  [BuildingID.DairyFactory]: SkipID.MilkMillDialog,
  [BuildingID.SugarFactory]: SkipID.SugarMillDialog,
  [BuildingID.Bakery]: SkipID.BakeryMillDialog,
};
const PAN_SECONDS = 0.3;
const MAX_WAIT_FRAMES = 60;
/** Quit type: the card room stays on the screen until the next scene is ready. */
const TO_ELSEWHERE = 1;

/** Target of a jump, in the columns of the configuration tables. */
export interface Way {
  skipType: ManorTaskTarget;
  skip: number;
  /** The screen's page; -1 for the first one. */
  skipSub?: number;
  isOutside?: boolean;
  /** If true, no message appears when a running hand prevents the jump. */
  isQuiet?: boolean;
  /** Page inside another mini program. */
  path?: string;
  /** Number of buildings or harvests that the task still needs. */
  missing?: number;
}

const isOnFarm = ({ skipType, isOutside }: Way): boolean =>
  (skipType as number) !== NONE && skipType !== ManorTaskTarget.NoSkip && !isOutside;

const buildings = (...types: readonly number[]): ManorMapItem[] =>
  types.flatMap((type) => farm.player?.map?.getItemsByType(type) ?? []);

const sites = (...types: readonly number[]): ManorMapItem[] =>
  types.flatMap((type) => farm.player?.map?.getItemsByBuildTypeAndState(type) ?? []);

/** The finished buildings, or those under construction if none is finished. */
function inUse(...types: readonly number[]): ManorMapItem[] {
  const unfinished = sites(...types);
  const finished = buildings(...types).filter((item) => !unfinished.includes(item));
  return finished.length > 0 ? finished : unfinished;
}

/** The first building under construction, if there are enough of them for the task. */
const begun = (type: number, { missing = 1 }: Pick<Way, 'missing'>): ManorMapItem | undefined => {
  const [first, ...others] = sites(type);
  return others.length + 1 >= missing ? first : undefined;
};

/** True if everything that the task needs is paid, and only waits for its time or a tap. */
export function isPaid({ row: { skipType, skip }, progress, maxCount }: ManorTask): boolean {
  const type = skipType === ManorTaskTarget.Extend ? BuildingID.ExpandLand : Number(skip);
  const isBuilt = skipType === ManorTaskTarget.Build || skipType === ManorTaskTarget.Extend;
  return isBuilt && begun(type, { missing: maxCount - progress }) !== undefined;
}

/** Moves the camera to the item and taps it. Items far away get their view a few frames later. */
function select(item: ManorMapItem): Result {
  const view = farm.player?.map?.view;
  view?.camera?.controller.moveToByIso(item.isoRect.center, PAN_SECONDS, async () => {
    for (let frame = 0; frame < MAX_WAIT_FRAMES && !item.viewRoot; frame++) await nextFrame();
    if (item.viewRoot) view.input?.tap(item.viewRoot);
  });
  return ok();
}

const getFields = (): FarmlandBuilding[] => buildings(BuildingID.Farmland) as FarmlandBuilding[];

const hasCrop = ({ nowPlant }: FarmlandBuilding, crop: number): boolean =>
  crop === NONE || plantConfigTable.getHarvestByType(nowPlant?.seedId ?? 0)[0]?.[0] === crop;

/** The fields on which the crop grows or is ripe. */
const getSown = (crop: number): FarmlandBuilding[] =>
  getFields().filter((field) => field.nowState !== IDLE && hasCrop(field, crop));

function selectField(fits: (field: FarmlandBuilding) => boolean, none: string): Result {
  const fields = getFields();
  if (fields.length === 0) return err('未建造农田');
  const field = manorUtils.randArray(fields.filter(fits));
  return field ? select(field) : err(none);
}

/** True if there is a ripe field, or an empty one that the harvest task needs. */
export function canFarm({ row: { skip }, progress, maxCount }: ManorTask): boolean {
  const states: readonly number[] = getFields().map(({ nowState }) => nowState);
  return states.includes(RIPE) || (states.includes(IDLE) && getSown(Number(skip)).length < maxCount - progress);
}

export const selectRipeField = (isWanted: (field: FarmlandBuilding) => boolean): Result =>
  selectField((field) => field.nowState === RIPE && isWanted(field), '暂无待收割农田');

/** Selects an empty field, or else a ripe one to harvest. */
function selectForSowing(): Result {
  const idle = selectField(({ nowState }) => (nowState as number) === IDLE, '暂无空闲农田');
  return idle.ok || !selectRipeField(() => true).ok ? idle : ok();
}

function collect(crop: number, { missing = 1 }: Way): Result {
  const found = selectRipeField((field) => hasCrop(field, crop));
  if (found.ok) return found;
  // No ripe field: lead to an empty field, or to the growing crop.
  const growing = getSown(crop);
  const sows = growing.length < missing && selectForSowing().ok;
  if (!sows && !selectField((field) => growing.includes(field), '').ok) return found;
  // Returns ok so that the task dialog closes, and explains with a toast why there is nothing to harvest.
  const name = warehouseConfigTable.get(crop)?.name ?? '作物';
  toast.show(growing.length === 0 ? `请先种植${name}` : `${name}还在长，先去打一局斗地主吧`);
  return ok();
}

function feed(type: number): Result {
  const stable = manorUtils.randArray(type === NONE ? inUse(...STABLES) : inUse(type));
  if (stable) return select(stable);
  return err(type === NONE ? '请先建造养殖场' : `请先建造${buildingConfigTable.getBuildDataByType(type)?.name ?? ''}`);
}

/** Screens that need more than a plain jump. */
const SCREENS: Readonly<Partial<Record<SkipID, (page: number) => unknown>>> = {
  [SkipID.CreateRoleDialog]: () => moduleDispatcher.toManor(),
  [SkipID.ManorRankDialog]: () => apc.GameRankShowCrl?.openGameRank(),
  [SkipID.TaskDialog]: () => skipManager.skip(SkipID.TaskDialog, { selectIndex: 1 }),
  [SkipID.FriendsDialog]: openFriends,
  [SkipID.ManorRechargeView]: () => moduleDispatcher.showShop(),
  [SkipID.PathWayDialog]: () => showMoreExperience(),
};

export async function toMarket(): Promise<Result> {
  const [site] = sites(BuildingID.Market);
  if (!site) return manorShop.visit();
  await goHome();
  return select(site);
}

async function openScreen(id: SkipID, { skipSub = NONE }: Way): Promise<Result> {
  if (id === SkipID.ManorShopDialog) return toMarket();
  const open = SCREENS[id];
  if (open) void open(skipSub);
  else await skipManager.skip(id);
  return ok();
}

function expand(_: number, way: Way): Result {
  const site = begun(BuildingID.ExpandLand, way);
  if (site) return select(site);
  const { land, view } = farm.player?.map ?? {};
  const plot = manorUtils.randArray([...(land?.landFlag.values() ?? [])]);
  if (!plot) return err('没有可扩建土地');
  view?.camera?.controller.moveToByIso(plot.center, PAN_SECONDS);
  return ok();
}

type Go = (parameter: number, way: Way) => Result | Promise<Result>;
const nothing: Go = () => ok();
const unlessNone =
  (go: Go): Go =>
  (parameter, way) =>
    parameter === NONE ? ok() : go(parameter, way);

const GO: Readonly<Partial<Record<ManorTaskTarget, Go>>> = {
  [ManorTaskTarget.Build](type, way) {
    const { emm } = farm.player?.map?.view ?? {};
    const site = begun(type, way);
    if (site) return select(site);
    void (type === NONE ? emm?.enterItemSelectMode() : emm?.enterItemSelectMode(kindOf(type), true));
    return ok();
  },
  [ManorTaskTarget.BuildOperation]: unlessNone((type) => {
    const [first] = inUse(type);
    return first ? select(first) : err('建筑未建造');
  }),
  [ManorTaskTarget.Planting]: selectForSowing,
  [ManorTaskTarget.collect]: collect,
  [ManorTaskTarget.Feeding]: feed,
  async [ManorTaskTarget.Production](type) {
    const kind = FACTORIES[type] === undefined ? BuildingID.FeedFactory : type;
    const [mill] = inUse(kind);
    if (!mill) return err(`请先建造${buildingConfigTable.getBuildDataByType(kind)?.name ?? ''}`);
    if (sites(kind).includes(mill)) return select(mill);
    await skipManager.skip(FACTORIES[kind]!, { pos: mill.isoRect });
    return ok();
  },
  [ManorTaskTarget.UI]: unlessNone(openScreen),
  [ManorTaskTarget.Extend]: unlessNone(expand),
  [ManorTaskTarget.Poker](page) {
    lobby.secondhallType = Math.max(0, page);
    void farm.manor?.exit();
    return ok();
  },
  [ManorTaskTarget.OtherGame](appid, { path }) {
    (application.ins.navigateToMiniProgram as (target: object) => void)({ appid, path });
    return ok();
  },
};

const kindOf = (type: number): number | undefined => buildingConfigTable.getBuildTypeByType(type);

/** Goes to the farm if the task is done there. Returns "stay" if the jump ends before that. */
async function getThere(way: Way): Promise<'go on' | 'not now' | 'stay'> {
  const isPoker = way.skipType === ManorTaskTarget.Poker;
  if (game.SCENE === Scene.Room) {
    if (!table.isNotPlayInGame() || isPoker) return 'not now';
    if (!isOnFarm(way)) return 'go on';
    // A friend room keeps the player's seat between two hands, so the next one would begin without the player.
    if (table.isThisPattern([GamePattern.FRIEND])) return 'not now';
    // During matchmaking, a hand could still be dealt while the player is on the farm.
    if ((await apc.rData!.quitRoomFormQuitType(TO_ELSEWHERE)) === false) return 'not now';
    if (!(await apc.rData!.toManor())) return 'stay';
  } else if (game.SCENE === Scene.Lobby) {
    if (isPoker) {
      lobby.secondhallType = Math.max(0, way.skip);
      (ui.get(apc.newHall!) as { setIntoHall?(): void } | null)?.setIntoHall?.();
      return 'stay';
    }
    if (!isOnFarm(way)) return 'go on';
    if (!(await moduleDispatcher.toManor())) return 'stay';
  } else {
    // Dialogs open anywhere; other targets are on the player's own farm.
    if (way.skipType !== ManorTaskTarget.UI) await goHome();
    return 'go on';
  }
  await when(() => farm.manor?.mapBuildDataFinish === true);
  return 'go on';
}

export async function jumpTo(way: Way): Promise<Result> {
  if (game.SCENE === Scene.Rankings) {
    // Close the leaderboards. One frame later the scene is the lobby or the farm again.
    apc.GameRankShowCrl?.hideGameRank();
    await nextFrame();
  }
  const end = await getThere(way);
  if (end === 'not now' && !way.isQuiet) return err('当前无法前往');
  if (end !== 'go on') return ok();
  const gone = await (GO[way.skipType] ?? nothing)(way.skip, way);
  // Close a guide that opened on the way, because it would lead the player back.
  if (gone.ok && apc.NoviceGuideDialog) ui.closeAs(apc.NoviceGuideDialog);
  return gone;
}

export const taskJump = ({ row, jumpInfo, progress, maxCount }: ManorTask): Promise<Result> =>
  jumpTo({
    skipType: row.skipType,
    skip: Number(row.skip),
    isOutside: row.targetType >= OUTSIDE,
    path: jumpInfo,
    missing: maxCount - progress,
  });
