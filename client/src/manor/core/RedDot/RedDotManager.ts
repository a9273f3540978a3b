import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { XObject } from '#client/framework/x-object.ts';

declare global {
  interface ApcMembers {
    RedDotId: typeof RedDotId;
  }
}

export enum RedDotId {
  Harvest = 1,
  DaySign,
  LevelGift,
  Achievement,
  DailySignPopUp,
  monthCard,
  friend,
  sevenDay,
  pass,
  Title,
  Shop,
  NewSign,
}

const COUNT = RedDotId.NewSign;

/** The farm's red points, each 0 or 1. Effects that read one run again when it changes. */
export class RedDotManager extends XObject {
  @react redDotInfo = new Map(Array.from({ length: COUNT }, (_, i) => [i + 1, { state: 0 }]));

  get(id: number): { state: number } | undefined {
    return this.redDotInfo.get(id);
  }

  set(id: number | string, state: number): void {
    this.redDotInfo.set(Number(id), { state });
  }

  override destroy(): void {
    this.redDotInfo.clear();
    super.destroy();
  }
}

/** Reactive: effects that read it run again when the red point changes. */
export const isRed = (id: RedDotId): boolean => farm.manor?.RedDotMgr.get(id)?.state === 1;

apc.defineVar('RedDotId', RedDotId);
