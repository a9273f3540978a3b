import { lobby, NO_FARM } from '#client/core/data/lobby.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { SingletonBase } from '#client/src/framework/singleton/singleton-base.ts';
import { HallCenterAreaMgr } from './centerArea/HallCenterAreaMgr.ts';
import { HallPopActivityData } from './HallPopActivityData.ts';

declare global {
  interface Doors {
    hallData?: HallData;
  }
}

/** State of the lobby that is kept while it is closed. */
export class HallData extends SingletonBase {
  readonly hallCenterAreaMgr = new HallCenterAreaMgr();
  readonly hallPopActData = new HallPopActivityData();
  readonly secondHallTips = {
    classic: '经典场',
    wild: '癞子场',
    four: '四人场',
    blood: '血流场',
    match: '比赛场',
    newWild: '天地癞子',
    continueBomb: '连炸玩法',
  } as const;

  get hallCenterTips(): typeof lobby.hallCenterTips {
    return lobby.hallCenterTips;
  }

  get secondhallType(): number {
    return lobby.secondhallType;
  }
  set secondhallType(page: number) {
    lobby.secondhallType = page;
  }

  get supplementGuide(): (() => void) | null {
    return lobby.supplementGuide;
  }
  set supplementGuide(guide: (() => void) | null) {
    lobby.supplementGuide = guide;
  }

  /** @outside */
  getManorCanGetSurplusTime(): number {
    return Math.max(0, Math.floor(this.hallCenterTips.canGetTime - serverNow() / 1000));
  }

  /** @outside */
  getManorIsNotCreate(): boolean {
    return this.hallCenterTips.canGetTime === NO_FARM;
  }
}

export const hallData = HallData.getIns();

apc.defineVar('hallData', hallData);
