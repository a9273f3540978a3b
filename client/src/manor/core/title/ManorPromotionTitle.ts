// The farmer's titles: requirements, one-time rewards and daily rewards.

import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { ok, type Result } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, read } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { TitleReward } from '#protocol/numbers.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { manorRoleTitleConfigTable } from '../../../generated/ManorRoleTitleConfigTable/ManorRoleTitleConfigTable.ts';
import { ManorRoleTitleConfigType } from '../../../generated/ManorRoleTitleConfigTable/ManorRoleTitleConfigType.ts';
import { RedDotId } from '../RedDot/RedDotManager.ts';

declare global {
  interface Doors {
    ManorRoleTitleItemData?: typeof ManorRoleTitleItemData;
  }
}

/** A requirement that the farmer doesn't meet yet. */
export enum ManorPromotionJumpType {
  LEVEL,
  REPUTAIION,
  BEAUTIFUL,
  POPULATION,
}

export enum RewardState {
  Unavailable,
  Available,
  AlreadyGet,
}

export enum PageState {
  uncomplete,
  complete,
}

interface Goods {
  id: number;
  cnt: number;
}
type HallFamily = 'manage_hall_cmd';

const UP_ERRORS: Readonly<Record<number, string>> = {
  1: '参数错误',
  2: '已提升至最大等级',
  3: '庄园等级不足',
  4: '庄园人口不足',
  5: '庄园信誉值不足',
  6: '庄园美观值不足',
};
const REWARD_ERRORS: Readonly<Record<number, string>> = { 1: '参数错误', 2: '重复领取', 3: '仓库负重上限' };
/** Items that raise a value. There is none for the population. */
const SOURCES: Partial<Record<ManorPromotionJumpType, number>> = {
  [ManorPromotionJumpType.LEVEL]: WarehouseID.ManorExp,
  [ManorPromotionJumpType.REPUTAIION]: WarehouseID.Reputation,
  [ManorPromotionJumpType.BEAUTIFUL]: WarehouseID.Beautiful,
};
const MALE = 0;

const goodsOf = (pairs: readonly ItemPair[]): Goods[] => pairs.map(([id, cnt]) => ({ id, cnt }));

/** A title with the state of its rewards. */
export class ManorRoleTitleItemData extends ManorRoleTitleConfigType {
  dayRewardState = RewardState.Unavailable;
  videoRewardState = RewardState.Unavailable;
  normalRewardState = RewardState.Unavailable;
  pageState = PageState.uncomplete;
  readonly targetReward = goodsOf(farm.player?.gender === MALE ? this.titleRewardM : this.titleRewardW);
  readonly dayRewardFormat = goodsOf(this.dailyRewards);
  readonly videoRewardFormat = goodsOf(this.dailyAdverRewards);
}

export class ManorRoleTitleHelper extends XObject {
  /** Current title; 0 for none. */
  @val curPromotionID = 0;
  maxPromotionID = 0;
  /** True if all requirements of the next title are met. */
  @val isPromotion = false;
  @val isPromotionReward = false;
  @val isDayReward = false;
  /** Only filled for the player's own farm. */
  titleData: ManorRoleTitleItemData[] = [];
  readonly event = { refreshUI: new TinyEvent() };

  init(): void {}

  loadTitleDataFromCfg(isForced = false): void {
    if (isForced || this.titleData.length === 0) this.titleData = manorRoleTitleConfigTable.toArr();
    this.refreshIsPromotion();
  }

  getDataFromLevel(level: number): ManorRoleTitleItemData | undefined {
    return this.titleData.find(({ titleLevel }) => titleLevel === level);
  }
  private get held(): ManorRoleTitleItemData | undefined {
    return this.getDataFromLevel(this.curPromotionID);
  }

  getNowPromotionName(): string {
    return this.held?.titleName ?? '';
  }

  // ---- the player's values

  get manorLevel(): number {
    return farm.player?.lv ?? 0;
  }
  get manorPoPulation(): number {
    return farm.player?.staff.nowStaffCount ?? 0;
  }
  get manorReputation(): number {
    return farm.player?.reputation ?? 0;
  }
  get manorBeautiful(): number {
    return farm.player?.beautiful ?? 0;
  }

  // ---- red points

  get titleAllPoint(): boolean {
    return this.isDayReward || this.isPromotionReward || this.isPromotion;
  }

  refreshIsPromotion(): void {
    const next = this.getDataFromLevel(this.curPromotionID + 1);
    this.isPromotion =
      next !== undefined &&
      this.manorLevel >= next.manorLevel &&
      this.manorPoPulation >= next.manorPoPulation &&
      this.manorReputation >= next.reputation &&
      this.manorBeautiful >= next.beautiful;
    this.refreshTitleRedPoint();
  }

  refreshPromotionRewardPoint(): void {
    // Rewards of earlier titles can still be claimed.
    this.isPromotionReward = this.titleData.some((row) => row.normalRewardState === RewardState.Available);
    this.refreshTitleRedPoint();
  }

  refreshDayRewardPoint(): void {
    const { held } = this;
    const hasVideo = held?.videoRewardState === RewardState.Available && !SwitchControl.hideAllAdvert;
    if (held) this.isDayReward = held.dayRewardState === RewardState.Available || hasVideo;
    this.refreshTitleRedPoint();
  }

  refreshTitleRedPoint(): void {
    const state = this.titleAllPoint ? 1 : 0;
    if (farm.player) farm.player.manorRedPointStatus.titleRedPoint = state;
    farm.manor?.RedDotMgr.set(RedDotId.Title, state);
  }

  refreshAllPoint(): void {
    this.refreshIsPromotion();
    this.refreshPromotionRewardPoint();
    this.refreshDayRewardPoint();
  }

  /** Loads the titles and updates the red points. */
  async refresh(): Promise<void> {
    this.loadTitleDataFromCfg();
    await this.getRoleTitleInfo();
    this.refreshAllPoint();
  }

  // ---- requests

  async getRoleTitleInfo(): Promise<Result<Message<HallFamily, 'S2C_RET_ROLE_TITLE_INFO'>>> {
    const reply = await read('manage_hall_cmd', ['C2S_GET_ROLE_TITLE_INFO', 'S2C_RET_ROLE_TITLE_INFO'], null);
    if (!reply.ok) return reply;
    const { tlv, dayRwd, videoRwd, getLvRwd } = reply.value;
    const { Available, AlreadyGet, Unavailable } = RewardState;
    this.curPromotionID = tlv;
    this.sortPages();
    for (const row of this.titleData) {
      const isHeld = row.titleLevel === tlv;
      const isReached = row.titleLevel <= tlv;
      row.normalRewardState = getLvRwd.includes(row.titleLevel) ? AlreadyGet : isReached ? Available : Unavailable;
      row.dayRewardState = !isHeld ? Unavailable : dayRwd ? Available : AlreadyGet;
      row.videoRewardState = !isHeld || dayRwd ? Unavailable : videoRwd ? Available : AlreadyGet;
    }
    return reply;
  }

  async upTitleLevel(): Promise<Result<Message<HallFamily, 'S2C_UP_TITLE_LEVEL'>>> {
    // Read before the request: after a reconnect, a push may raise the title before the reply arrives.
    const next = this.curPromotionID + 1;
    const names = ['C2S_UP_TITLE_LEVEL', 'S2C_UP_TITLE_LEVEL'] as const;
    const risen = await claim('manage_hall_cmd', names, null, UP_ERRORS);
    if (!risen.ok) return risen;
    this.curPromotionID = next;
    this.sortPages();
    for (const row of this.titleData) {
      const isHeld = row === this.held;
      row.dayRewardState = isHeld ? RewardState.Available : RewardState.Unavailable;
      row.videoRewardState = RewardState.Unavailable;
      if (isHeld && row.normalRewardState !== RewardState.AlreadyGet) row.normalRewardState = RewardState.Available;
    }
    return risen;
  }

  private sortPages(): void {
    for (const row of this.titleData)
      row.pageState = row.titleLevel <= this.curPromotionID ? PageState.complete : PageState.uncomplete;
  }

  async getLevelReward(cType: TitleReward, tlv: number): Promise<Result<Message<HallFamily, 'S2C_TITLE_LEVEL_REWRD'>>> {
    const names = ['C2S_TITLE_LEVEL_REWRD', 'S2C_TITLE_LEVEL_REWRD'] as const;
    const claimed = await claim('manage_hall_cmd', names, { cType, tlv }, REWARD_ERRORS);
    if (!claimed.ok) return claimed;
    const row = this.getDataFromLevel(claimed.value.tlv);
    if (row) noteReward(row, claimed.value.cType);
    return claimed;
  }

  // ---- for screens

  /** Shows ways to raise a missing value. */
  async jumpOther(jumpType: ManorPromotionJumpType, cnt: number): Promise<Result<number> | undefined> {
    const id = SOURCES[jumpType];
    if (id === undefined) return undefined;
    const callBack = (): void => {
      if (apc.ManorPromotionTitleDialog) ui.closeAs(apc.ManorPromotionTitleDialog);
    };
    await ui.waitsOpen(apc.PathWayDialog, { id, cnt, callBack });
    return ok(1);
  }

  /** The picture is released with its owner. */
  async getIdentityIcon(owner: { retainer: Retainer }, name: string): Promise<Result<SpriteFrame> | undefined> {
    if (name === '' || name === '-1') return undefined;
    return owner.retainer.load(R['manor-res'].intoRes(SpriteFrame, 'title', name));
  }
}

function noteReward(row: ManorRoleTitleItemData, kind: TitleReward): void {
  if (kind === TitleReward.Promotion) row.normalRewardState = RewardState.AlreadyGet;
  if (kind === TitleReward.Video) row.videoRewardState = RewardState.AlreadyGet;
  if (kind !== TitleReward.Day) return;
  row.dayRewardState = RewardState.AlreadyGet;
  row.videoRewardState = RewardState.Available;
}

apc.defineVar('ManorRoleTitleItemData', ManorRoleTitleItemData);
