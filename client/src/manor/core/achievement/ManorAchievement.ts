// Achievements of the farm and the card tables: progress, rewards to claim, and jumps to the place where a step is done.

import { type SpriteFrame, stopTweens } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { react, val } from '#client/framework/reactive/react-index.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { ask, claim, read } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { ModLoadAsset } from '../../../common/mod/ModLoadAsset.ts';
import { achievementConfigTable } from '../../../generated/AchievementConfigTable/AchievementConfigTable.ts';
import type { StageReward } from '../../../generated/AchievementStageConfigTable/AchievementStageConfigTable.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { loadPrivilegeIcon } from '../privilegeIcon.ts';
import { RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { selectRipeField, toMarket } from '../task/taskJump.ts';

const log = logger('farm');

type Family = 'manage_task_cmd';
export type Hall = Message<Family, 'S2C_ACHIEVEMENT_INFO'>;
type Claim = Message<Family, 'S2S_FINSH_ACHIEVEMENT'>;
export type Achievement = Hall['achievementList'][number];

export enum ClaimKind {
  Achievement = 1,
  Stage = 2,
}

/** The jump to the farm's market. */
export const MARKET = 100_004;
const NO_ICON = -1;
const REFUSALS: Readonly<Record<number, string>> = { 1: '重复领取!', 2: '不满足条件!', 3: '仓库容量不足!' };

export class ManorAchievement extends XObject {
  @val curStar = 0;
  @val targetStar = 0;
  /** Stars that the last claimed stage needed. */
  @val obtainedStar = -1;
  /** Id of the stage to claim next. */
  @val curStarAId = 0;
  @val maxStar = 0;
  @val obtainedIdTask: readonly number[] = [];
  @val starRewards: readonly StageReward[] = [];
  @val achievementRewards: readonly Achievement[] = [];
  /** Completed achievements that the banner has yet to show. */
  @react pushCompeleteData: Achievement[] = [];
  AchievementRed = 0;
  starRed = 0;
  /** Jump id → crop whose ripe field the jump selects. */
  readonly _skipFarmland = new Map([
    [100_001, 4],
    [100_002, 5],
    [100_003, 6],
  ]);
  /** `onReceived`: the player has followed a jump from the list. */
  readonly event = { onReceived: new TinyEvent() };

  init(): void {
    this.retainer.reset();
    hearPushes(this, { manage_task_cmd: { PUSH_ACHIEVEMENT_COUNT_VAL: (data) => this.take(data) } });
  }

  override destroy(): void {
    const banner = NodeTool.getCanvas()?.getChildByName('AchievementReach');
    if (banner) {
      stopTweens(banner);
      banner.destroy();
    }
    super.destroy();
  }

  // ---- requests

  async getAchievementInfo(): Promise<Hall | null> {
    return ask(this, read('manage_task_cmd', ['C2S_ACHIEVEMENT_INFO', 'S2C_ACHIEVEMENT_INFO'], null));
  }

  async getAchievementFnishInfo(aType: ClaimKind, aid: number): Promise<Claim | null> {
    const names = ['C2S_FINSH_ACHIEVEMENT', 'S2S_FINSH_ACHIEVEMENT'] as const;
    return ask(this, claim('manage_task_cmd', names, { aType, aid }, REFUSALS));
  }

  private take(data: Message<Family, 'PUSH_ACHIEVEMENT_COUNT_VAL'> | null): void {
    if (!data) {
      log.info('PUSH_ACHIEVEMENT_COUNT_VAL => 返回数据为Null');
      return;
    }
    const { achievementList, reachAchievement } = data;
    const known = new Set(this.achievementRewards.map(({ aid }) => aid));
    const pushed = new Map(achievementList.map((one) => [one.aid, one]));
    if (achievementList.length > 0)
      this.achievementRewards = [
        ...this.achievementRewards.map((one) => pushed.get(one.aid) ?? one),
        ...achievementList.filter(({ aid }) => !known.has(aid)),
      ];
    const complete = achievementList.filter(isComplete);
    if (complete.length > 0) this.setRed({ AchievementRed: 1 });
    const reached = complete.filter(({ aid }) => reachAchievement.includes(aid));
    if (reached.length > 0) this.pushCompeleteData = [...this.pushCompeleteData, ...reached];
  }

  // ---- the list

  isClaimable(one: Achievement): boolean {
    return isComplete(one) && !this.obtainedIdTask.includes(one.aid);
  }

  /** Order: claimable, in progress, claimed. */
  sortAchievementReward(records: readonly Achievement[]): Achievement[] {
    const place = (one: Achievement): number => (this.isClaimable(one) ? 0 : isComplete(one) ? 2 : 1);
    const isKnown = ({ aid }: Achievement): boolean => {
      if (this.getConfig(aid)) return true;
      log.info('成就数据id:', aid, ' 无法被正确搜索');
      return false;
    };
    return records.filter(isKnown).sort((a, b) => place(a) - place(b) || a.aid - b.aid);
  }

  clearAchievementRewards(): void {
    this.achievementRewards = [];
  }

  updateAchievementRed(): void {
    this.setRed({ AchievementRed: this.achievementRewards.some((one) => this.isClaimable(one)) ? 1 : 0 });
  }

  setRed(change: Partial<Pick<ManorAchievement, 'AchievementRed' | 'starRed'>>): void {
    Object.assign(this, change);
    farm.manor?.RedDotMgr.set(RedDotId.Achievement, this.AchievementRed || this.starRed);
  }

  /** The next step of the chain replaces the claimed one. */
  takeClaim({ aid, addStar, newInfo }: Claim): void {
    this.curStar += addStar;
    this.obtainedIdTask = [...this.obtainedIdTask, aid];
    const rest = this.achievementRewards.filter((one) => one.aid !== newInfo?.aid);
    this.achievementRewards = this.sortAchievementReward(newInfo ? [...rest, newInfo] : rest);
    this.updateAchievementRed();
  }

  // ---- pictures

  getConfig(aid: number) {
    return achievementConfigTable.getTaskData(aid);
  }

  getItemIcon(itemId: number): Promise<SpriteFrame | null> {
    return ModLoadAsset.loadRes(itemId, this.retainer);
  }

  async getAchievemtItemIcon(iconId: number, owner: { retainer: Retainer }): Promise<SpriteFrame | null> {
    return iconId === NO_ICON ? null : loadPrivilegeIcon(owner.retainer, iconId);
  }

  // ---- jumps

  async skipToTarget(skipId: number): Promise<Result> {
    if (game.SCENE === Scene.Room) return err('在牌局中无法前往哦');
    if (typeof skipId !== 'number') return err(`skipid异常:${String(skipId)}`);
    const crop = this._skipFarmland.get(skipId);
    if (crop !== undefined) return selectRipeField(({ nowPlant }) => nowPlant?.seedId === crop);
    return skipId === MARKET ? toMarket() : ok();
  }
}

function isComplete({ aid, nowVal }: Achievement): boolean {
  const row = achievementConfigTable.getTaskData(aid);
  return row !== null && Number(nowVal) >= row.checkVal;
}

skipManager.register(SkipID.AchievementManorDialog, async () =>
  ok(await ui.waitsOpen(apc.PersonalNewDialog, { uid: user.uid, index: PageIndexType.Achievement })),
);
