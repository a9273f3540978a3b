import { farm } from '#client/core/data/farm.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message } from '#protocol/messages.ts';
import { buildingConfigTable } from '../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { plantConfigTable } from '../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';

export enum SpeedType {
  BuildSpeed = 1,
  Farm,
  FeedMill,
  Plant,
  LandExpand,
  Video,
}

export enum CntType {
  Used,
  Max,
}

type Infos = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>['homeInfo']>['aspInfos'];
type Counts = Record<CntType, number>;

const keyOf = (kind: number, index: number): string => `${kind} ${index}`;

/** Used free speed-ups, by kind and by item or building. */
export class ManorFreeSpeed extends XObject {
  @react freeSpeedInfo: Record<string, Counts> = {};

  /** Listens for the player's own speed-ups while on the farm. */
  init(): void {
    hearPushes(this, {
      manage_hall_cmd: {
        S2C_FREEASPINFO: ({ aspType, aspIndex, useCount }) => this.setUseCntByType(aspType, aspIndex, useCount),
      },
    });
  }

  refreshFreeSpeedInfo(infos: Infos): void {
    this.freeSpeedInfo = Object.fromEntries(
      infos.flatMap(({ aspType, counts }) =>
        counts.map((one) => [
          keyOf(aspType, one.aspIndex),
          { [CntType.Used]: one.useCount, [CntType.Max]: one.upCount },
        ]),
      ),
    );
  }

  getUseCntByType(kind: SpeedType, index: number): number {
    return this.freeSpeedInfo[keyOf(kind, index)]?.[CntType.Used] ?? 0;
  }

  getMaxCntByType(kind: SpeedType, index: number): number {
    return this.freeSpeedInfo[keyOf(kind, index)]?.[CntType.Max] ?? 0;
  }

  getSurplusUseCntByType(kind: SpeedType, index: number): number {
    return this.getMaxCntByType(kind, index) - this.getUseCntByType(kind, index);
  }

  setUseCntByType(kind: SpeedType, index: number, used: number): void {
    const counts = { [CntType.Used]: used, [CntType.Max]: this.getMaxCntByType(kind, index) };
    this.freeSpeedInfo = { ...this.freeSpeedInfo, [keyOf(kind, index)]: counts };
  }

  getUseCntByVideo(): number {
    return this.getSurplusUseCntByType(SpeedType.Video, 1);
  }

  /** True if the player has a free speed-up left on the own farm. */
  getSpeedIsFree(kind: SpeedType, index: number): boolean {
    const used = farm.player?.manorFreeSpeed.getUseCntByType(kind, index) ?? 0;
    return used < freeSpeedUps(kind, index);
  }
}

function freeSpeedUps(kind: SpeedType, index: number): number {
  if (kind === SpeedType.Plant) return plantConfigTable.get(index)?.freeAcceleration ?? 0;
  if (kind === SpeedType.BuildSpeed) return buildingConfigTable.getBuildDataByType(index)?.freeAcceleration ?? 0;
  return 0;
}
