// Brings the player to where a task is done: from lobby or table to the farm, and there to the building or the screen.
import { apc } from '#client/framework/apc.ts';
import { when } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { buildingConfigTable } from '../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { plantConfigTable } from '../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { manorUtils } from '../ManorUtils.ts';
import type { FarmlandBuilding } from '../map/mods/building/src/farmland/FarmlandBuilding.ts';
import type { ManorMapItem } from '../map/src/ManorMapItem.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { type ManorTask, ManorTaskTarget } from './ManorTask.ts';

const LOBBY = 0;
const ROOM = 1;
const NONE = -1;
/** What counts from here on happens outside of the farm. */
const OUTSIDE = 1000;
/** States of a field. */
const IDLE = 0;
const RIPE = 2;
const STABLES: readonly number[] = [BuildingID.ChickenFarm, BuildingID.DairyFarm, BuildingID.SheepFarm];
const MOVE = 0.3; // s

const targetOf = ({ row }: ManorTask): ManorTaskTarget => row.skipType;
const parameterOf = ({ row }: ManorTask): number => Number(row.skip);

function isOnFarm(task: ManorTask): boolean {
  const target = targetOf(task) as number;
  return target !== NONE && target !== ManorTaskTarget.NoSkip && task.row.targetType < OUTSIDE;
}

const buildings = (...types: readonly number[]): ManorMapItem[] =>
  types.flatMap((type) => apc.manorPlayer?.map?.getItemsByType(type) ?? []);

/** As if the player had tapped it. */
function select(item: ManorMapItem): Result {
  const view = apc.manorPlayer?.map?.view;
  view?.camera?.controller.moveToByIso(item.isoRect.center, MOVE, () => {
    if (item.viewRoot) view.input?.selectByBuilding(item.viewRoot);
  });
  return ok();
}

function selectField(fits: (field: FarmlandBuilding) => boolean, none: string): Result {
  const fields = buildings(BuildingID.Farmland) as FarmlandBuilding[];
  if (fields.length === 0) return err('未建造农田');
  const field = manorUtils.randArray(fields.filter(fits));
  return field ? select(field) : err(none);
}

function collect(crop: number): Result {
  const gives = (seed: number): number | undefined => plantConfigTable.getHarvestByType(seed)[0]?.[0];
  const isWanted = ({ nowPlant }: FarmlandBuilding): boolean => crop === NONE || gives(nowPlant?.seedId ?? 0) === crop;
  return selectField((field) => field.nowState === RIPE && isWanted(field), '暂无待收割农田');
}

function feed(type: number): Result {
  const stable = manorUtils.randArray(type === NONE ? buildings(...STABLES) : buildings(type));
  if (stable) return select(stable);
  return err(type === NONE ? '请先建造养殖场' : `请先建造${buildingConfigTable.getBuildDataByType(type)?.name ?? ''}`);
}

async function openScreen(id: SkipID): Promise<Result> {
  if (id === SkipID.CreateRoleDialog) void apc.moduleDispatcher.toManor();
  else if (id === SkipID.ManorRankDialog) void apc.GameRankShowCrl?.openGameRank();
  else await skipManager.skip(id);
  return ok();
}

function expand(): Result {
  const { land, view } = apc.manorPlayer?.map ?? {};
  const plot = manorUtils.randArray([...(land?.landFlag.values() ?? [])]);
  if (!plot) return err('没有可扩建土地');
  view?.camera?.controller.moveToByIso(plot.center, MOVE);
  return ok();
}

type Go = (parameter: number, task: ManorTask) => Result | Promise<Result>;
const nothing: Go = () => ok();
const unlessNone =
  (go: Go): Go =>
  (parameter, task) =>
    parameter === NONE ? ok() : go(parameter, task);

const GO: Readonly<Partial<Record<ManorTaskTarget, Go>>> = {
  [ManorTaskTarget.Build](type) {
    const { emm } = apc.manorPlayer?.map?.view ?? {};
    void (type === NONE ? emm?.enterItemSelectMode() : emm?.enterItemSelectMode(kindOf(type), true));
    return ok();
  },
  [ManorTaskTarget.BuildOperation]: unlessNone((type) => {
    const [first] = buildings(type);
    return first ? select(first) : err('建筑未建造');
  }),
  [ManorTaskTarget.Planting]: () => selectField(({ nowState }) => (nowState as number) === IDLE, '暂无空闲农田'),
  [ManorTaskTarget.collect]: collect,
  [ManorTaskTarget.Feeding]: feed,
  async [ManorTaskTarget.Production]() {
    const [mill] = buildings(BuildingID.FeedFactory);
    if (!mill) return err('请先建造饲料厂');
    await skipManager.skip(SkipID.FeedMillDialog, { pos: mill.isoRect });
    return ok();
  },
  [ManorTaskTarget.UI]: unlessNone(openScreen),
  [ManorTaskTarget.Extend]: unlessNone(expand),
  [ManorTaskTarget.Poker](page) {
    if (apc.hallData) apc.hallData.secondhallType = Math.max(0, page);
    void apc.manor?.exit();
    return ok();
  },
  [ManorTaskTarget.OtherGame](appid, { jumpInfo: path }) {
    (application.ins.navigateToMiniProgram as (target: object) => void)({ appid, path });
    return ok();
  },
};

const kindOf = (type: number): number | undefined => buildingConfigTable.getBuildTypeByType(type);

/** Into the farm, if the task is done there: "stay" when the way ends before that. */
async function getThere(task: ManorTask): Promise<'go on' | 'not now' | 'stay'> {
  const isPoker = targetOf(task) === ManorTaskTarget.Poker;
  if (apc.game.SCENE === ROOM) {
    if (!apc.rData.isNotPlayInGame || isPoker) return 'not now';
    if (!isOnFarm(task)) return 'go on';
    if (!(await apc.rData.toManor())) return 'stay';
  } else if (apc.game.SCENE === LOBBY) {
    if (isPoker) {
      if (apc.hallData) apc.hallData.secondhallType = Math.max(0, parameterOf(task));
      (ui.get(apc.newHall!) as { setIntoHall?(): void } | null)?.setIntoHall?.();
      return 'stay';
    }
    if (!isOnFarm(task)) return 'go on';
    if (!(await apc.moduleDispatcher.toManor())) return 'stay';
  } else return 'go on';
  await when(() => apc.manor?.mapBuildDataFinish === true);
  return 'go on';
}

export async function taskJump(task: ManorTask): Promise<Result> {
  const way = await getThere(task);
  if (way === 'not now') return err('当前无法前往');
  if (way === 'stay') return ok();
  return (GO[targetOf(task)] ?? nothing)(parameterOf(task), task);
}
