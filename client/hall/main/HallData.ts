import { apc } from '#client/framework/apc.ts';
import { SingletonBase } from '#client/src/framework/singleton/singleton-base.ts';
import { HallCenterAreaMgr } from './centerArea/HallCenterAreaMgr.ts';
import { HallPopActivityData } from './HallPopActivityData.ts';

declare global {
  interface ApcMembers {
    hallData: HallData;
  }
}

/** The page on which the lobby opens. */
export enum HallPage {
  First = 0,
  Classic = 1,
  Wild = 2,
  Blood = 3,
  NewWild = 4,
  Four = 5,
  ContinueBomb = 7,
  /** The hall of the stamina challenge, a layer above the lobby. */
  Stamina = 8,
}

const NO_FARM = -999;

/** What the lobby remembers between its openings. */
export class HallData extends SingletonBase {
  readonly hallCenterAreaMgr = new HallCenterAreaMgr();
  readonly hallPopActData = new HallPopActivityData();
  /** `canGetTime`: when the farm has the next thing to collect, in seconds since 1970. */
  hallCenterTips = { tipType: 1, canGetTime: NO_FARM };
  readonly secondHallTips = {
    classic: '经典场',
    wild: '癞子场',
    four: '四人场',
    blood: '血流场',
    match: '比赛场',
    newWild: '天地癞子',
    continueBomb: '连炸玩法',
  } as const;
  secondhallType: number = HallPage.First;
  /** A guide that waits for the first hall. */
  supplementGuide: (() => void) | null = null;

  getManorCanGetSurplusTime(): number {
    return Math.max(0, Math.floor(this.hallCenterTips.canGetTime - Date.now() / 1000));
  }

  getManorIsNotCreate(): boolean {
    return this.hallCenterTips.canGetTime === NO_FARM;
  }
}

export const hallData = HallData.getIns();

apc.defineVar('hallData', hallData);
