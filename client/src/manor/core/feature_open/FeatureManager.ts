import { farm } from '#client/core/data/farm.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message } from '#protocol/messages.ts';
import { onNewDay } from '../../../common/newDay.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { read } from '../../../net/ask.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';

export type Feature = Message<'manage_hall_cmd', 'S2C_MODULE_INFO'>['moduleInfo'][number];

/** Feature ids by the names of their buttons. */
export const FeatureIdObj = {
  build: 1,
  dress: 2,
  friend: 3,
  order: 4,
  welfare: 5,
  dailySign: 6,
  manorMarket: 7,
  card: 8,
  firstcharge: 9,
  pass: 10,
  rank: 11,
  sevenDay: 12,
  wareHouse: 13,
} as const;

/** The first features, under the names that hosts use. @outside */
export const ManorControlUtils = {
  getFeatureBtnName(ids: readonly number[]): string[] {
    const names = Object.entries(FeatureIdObj).slice(0, FeatureIdObj.firstcharge);
    return names.flatMap(([name, id]) =>
      ids.filter((one) => one === id).map(() => (name === 'manorMarket' ? 'shop' : name)),
    );
  },
};

export enum FeatureOpenType {
  UserLevel = 1,
  TaskChapter,
  ManorBuild,
}

const OPEN = 1;
const ADVANCED_PASS = 2;

/** Which features the server has opened on the farm, and until when. */
export class FeatureManager extends XObject {
  readonly FeatureIdObj = FeatureIdObj;
  @react moduleInfo = new Map<number, Feature>();

  /** Conditions that the client checks itself, by type. */
  readonly [FeatureOpenType.UserLevel] = (level: number): Result =>
    (farm.player?.lv ?? 0) >= level ? ok() : err(`【主公等级开启】系统提示：庄园${level}级开启`);
  readonly [FeatureOpenType.TaskChapter] = (): Result => ok();
  readonly [FeatureOpenType.ManorBuild] = (type: number): Result =>
    farm.map?.getItemsByType(type).length ? ok() : err('建筑未开启');

  init(): void {
    hearPushes(this, {
      manage_hall_cmd: { S2C_MODULE_INFO: ({ moduleInfo }) => this.refreshFeature(moduleInfo, true) },
    });
    onNewDay(this, () => this.lookForNextPass());
  }

  /** A season of the pass ends at midnight. No push announces the next one, so the client asks for it. */
  private async lookForNextPass(): Promise<void> {
    const pass = this.moduleInfo.get(FeatureOpenID.Pass);
    if (pass && Number(pass.closeTime) * 1000 > serverNow()) return;
    const names = ['C2S_GET_PASS_HOME_INFO', 'S2C_RET_PASS_HOME_INFO'] as const;
    const closeTime = (await read('manage_activity_cmd', names, {})).value?.homeInfo?.closeTime;
    if (closeTime) this.refreshFeature([{ moduleId: FeatureOpenID.Pass, status: OPEN, closeTime }]);
  }

  override destroy(): void {
    this.moduleInfo.clear();
    super.destroy();
  }

  /** Pushes do not change the pass; only the login and the farm's record do. */
  refreshFeature(features: readonly Feature[] | undefined, isPush = false): void {
    if (!features?.length) return;
    for (const feature of features) {
      const { moduleId, status, closeTime } = feature;
      if (moduleId === FeatureOpenID.Card && SwitchControl.isReviewed) continue;
      if (moduleId === FeatureOpenID.Pass && isPush) continue;
      const known = this.moduleInfo.get(moduleId);
      if (!known) this.moduleInfo.set(moduleId, feature);
      else Object.assign(known, { moduleId, status, ...(closeTime !== null && { closeTime }) });
    }
    const end = Number(this.moduleInfo.get(FeatureOpenID.SevenDay)?.closeTime ?? 0);
    // The gifts for new players last longer than the farm's first seven days. The lobby has already loaded their end, so
    // only a later time replaces it.
    if (end > Math.max(user.newPlayerActEndTime, serverNow() / 1000)) user.newPlayerActEndTime = end;
  }

  isFeatureOpen(id: number): Result {
    return this.moduleInfo.get(id)?.status === OPEN ? ok() : err('功能未开启');
  }

  /** Open features, in the order of `FeatureIdObj`. @outside */
  getFeatureData(features: readonly Feature[]): { name: keyof typeof FeatureIdObj; v: Feature }[] {
    return (Object.keys(FeatureIdObj) as (keyof typeof FeatureIdObj)[]).flatMap((name) =>
      features
        .filter(({ moduleId, status }) => moduleId === FeatureIdObj[name] && status === OPEN)
        .map((v) => ({ name, v })),
    );
  }

  async getActivityIsBuy(id: number): Promise<boolean | undefined> {
    if (id === FeatureOpenID.Card) return (user.uvip ?? -1) >= 0;
    if (id !== FeatureOpenID.Pass) return undefined;
    const info = await apc.ManorPassHelper?.getPassMainInfo();
    return info?.homeInfo?.passType === ADVANCED_PASS;
  }
}
