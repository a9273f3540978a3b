// The lucky house: a pool of prizes that can each be won once. The server draws. The pool is renewed after a while, or
// earlier for a video or gold bars.

import type { SpriteFrame } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, type Granted, read, type Refusal, type Refusals } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { ModLoadAsset } from '../../../common/mod/ModLoadAsset.ts';
import { LuckyHouseBasicConfigTable } from '../../../generated/LuckyHouseBasicConfigTable/LuckyHouseBasicConfigTable.ts';
import { askForRoom } from '../warehouse/askForRoom.ts';

type Info = Message<'manage_activity_cmd', 'S2C_LUCKY_TURNTABLE'>;
export type LuckyPrize = Info['prizePool'][number];

const NO_ROOM = 2;
const DRAW_REFUSALS: Refusals = { 1: '物品不足!', [NO_ROOM]: '仓库不足!' };
const RENEWAL_REFUSALS: Refusals = { 1: '没有免费次数!', 2: '物品不足!' };
const REFUSED = '请求失败!';
const DRAW_WORDS = { silence: '抽奖错误!', failure: REFUSED };
const RENEWAL_WORDS = { silence: '请求错误!', failure: REFUSED };

/** Shows why a draw failed. If the warehouse is full, offers to enlarge it. */
export function tellNoDraw({ code, err: why }: Refusal): void {
  if (code === NO_ROOM) askForRoom(why);
  else toast.show(why);
}

export class ManorLuckyRoom extends XObject {
  /** `showDrawTween`: several draws have been made at once. */
  readonly event = { showDrawTween: new TinyEvent() };
  /** Price of one draw. */
  drawCost: Info['value'] = [];
  /** In the order of the wheel. */
  luckyRewardData: LuckyPrize[] = [];
  /** Indexes of the prizes already won. */
  drawNumList: number[] = [];
  /** Prizes of the last draw that the player has not seen yet. */
  nowReward: LuckyPrize[] = [];
  /** Renewals by video: used and allowed. */
  freeCount = [0, 0];
  /** Unix time in seconds. */
  endRefreshTime = 1685535057;

  /** A draw or a renewal is in progress. Other paid actions must wait. */
  isPaying = false;

  get goldNum(): number {
    return farm.player?.warehouse.Gold ?? 0;
  }

  /** The item that a draw costs, and how many. Read from the table until the server has sent it. */
  get ticket(): { id: number; cnt: number } {
    const [cost] = this.drawCost;
    const [id = 0, cnt = 0] = cost ? [cost.id, cost.cnt] : (LuckyHouseBasicConfigTable.getData()?.cost[0] ?? []);
    return { id: Number(id), cnt: Number(cnt) };
  }

  init(): void {
    this.retainer.reset();
  }

  async getLuckRoomInfo(): Promise<Granted<string>> {
    const reply = await read('manage_activity_cmd', ['C2S_LUCKY_TURNTABLE', 'S2C_LUCKY_TURNTABLE'], null);
    if (!reply.ok) return reply;
    const { refreshCountdown, value, prizePool, freeInfo, rewardOobtained } = reply.value;
    this.drawCost = value;
    this.drawNumList = [...rewardOobtained];
    this.takePool({ refreshCountdown, prizePool, freeInfo });
    return ok('');
  }

  private takePool({
    refreshCountdown,
    prizePool,
    freeInfo,
  }: Pick<Info, 'refreshCountdown' | 'prizePool' | 'freeInfo'>) {
    this.endRefreshTime = Number(refreshCountdown);
    this.luckyRewardData = prizePool;
    this.freeCount = [freeInfo[0] ?? 0, freeInfo[1] ?? 0];
  }

  async drawReward(openCnt: number): Promise<Granted<LuckyPrize[]>> {
    const names = ['C2S_OPEN_LUCKY_TURNTABLE', 'S2C_OPEN_LUCKY_TURNTABLE'] as const;
    this.isPaying = true;
    const asking = claim('manage_activity_cmd', names, { openCnt }, DRAW_REFUSALS, DRAW_WORDS);
    const drawn = await asking;
    this.isPaying = false;
    if (!drawn.ok) return drawn;
    const { openReward } = drawn.value;
    this.drawNumList.push(...openReward.map(({ index }) => index));
    this.nowReward = openReward;
    return ok(openReward);
  }

  /** Renews the pool: free after a video, otherwise for gold bars. */
  async commandRefreshReward(free: boolean): Promise<Granted<string>> {
    const names = ['C2S_REFRESH_PRIZE_POOL', 'S2C_REFRESH_PRIZE_POOL'] as const;
    this.isPaying = true;
    const asking = claim('manage_activity_cmd', names, { free }, RENEWAL_REFUSALS, RENEWAL_WORDS);
    const renewed = await asking;
    this.isPaying = false;
    if (!renewed.ok) return renewed;
    const { result } = renewed.value;
    if (!result) return err(REFUSED);
    this.drawNumList = [];
    this.takePool(result);
    return ok('');
  }

  /** Number of prizes left. */
  getDrawNum(): number {
    return this.luckyRewardData.length - this.drawNumList.length;
  }

  checkItemIsGain(index: number): boolean {
    return this.drawNumList.includes(index);
  }

  /** A prize's position on the wheel. */
  getIndexOfLuckyRewardData(index: number): number | undefined {
    const place = this.luckyRewardData.findIndex((prize) => prize.index === index);
    return place < 0 ? undefined : place;
  }

  getItemIcon(itemId: number): Promise<SpriteFrame | null> {
    return ModLoadAsset.loadRes(itemId, this.retainer);
  }

  /** Formats the two largest units: 01天01时, 02分05秒, 07秒 */
  secondTimestamp2TimeHM(seconds: number, day = '天', hour = '时', minute = '分', second = '秒'): string {
    return seconds < 1 ? `00${second}` : secondeTime2DHMS(seconds, day, hour, minute, second);
  }
}
