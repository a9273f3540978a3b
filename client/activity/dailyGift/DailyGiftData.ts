import { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hasVideos, isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';

declare global {
  interface Doors {
    DailyGiftDt?: DailyGiftData;
  }
}

type Route = AssetRoute<Prefab>;

export interface DailyGiftRow {
  actId: number;
  resInfo: {
    selfPath: Route;
    /** True for a dialog of its own. Otherwise it is a page of the hub `parentPath`. */
    isDialog: boolean;
    parentPath: Route | null;
    /** The page's number in the hub. */
    inParentIndex: number;
    bundleName: string;
  };
  /** The two lines of its tab. */
  actName: string;
  write: () => string;
  /** Whether it is offered now. */
  showCondition: () => boolean;
}

const BUNDLE = 'activity-assets';
const TRIES = 3;
const RETRY_MS = 500;

const prefab = (path: string): Route => R[BUNDLE].intoRes(Prefab, path);
const PAGE_BOX = prefab('dailyGift/prefab/DailyGiftPageBox');

const always = (): boolean => true;
const never = (): boolean => false;
const isChannel = (...channels: ChannelType[]): boolean => isThisPfid(channels);
/** Whether the host has friends to invite. The plain web page shares its channel number with one that has. */
const hasFriends = (...channels: ChannelType[]): boolean => isChannel(...channels) && !isWebDeveloper();

interface Opening {
  path: string;
  index?: number;
  bundleName?: string;
}

const row =
  (isDialog: boolean) =>
  (
    actId: number,
    [actName, text]: readonly [string, string],
    { path, index = 0, bundleName = '' }: Opening,
    showCondition: () => boolean,
  ): DailyGiftRow => ({
    actId,
    resInfo: {
      selfPath: prefab(path),
      isDialog,
      parentPath: isDialog ? null : PAGE_BOX,
      inParentIndex: index,
      bundleName,
    },
    actName,
    write: () => text,
    showCondition,
  });
const dialog = row(true);
const page = row(false);

const BEANS = '大量游戏豆';

const ROWS: readonly DailyGiftRow[] = [
  dialog(
    1,
    ['特惠道具', '超级优惠'],
    { path: 'preferentialPropDialog/prefab/preferentialPropDialogNew' },
    () => SwitchControl.preferenPropOpen === 1 && !SwitchControl.isReviewed,
  ),
  dialog(
    2,
    ['好运连连', '抽超级奖励'],
    { path: 'luckyContinuation/prefab/luckyContinuationDialog', index: 2 },
    () => SwitchControl.luckyContinuation && !SwitchControl.isReviewed,
  ),
  dialog(4, ['每日签到', BEANS], { path: 'signinDialog/prefab/signInDialog' }, never),
  page(5, ['幸运转盘', BEANS], { path: 'turnplateDialog/prefab/luckyTurnPlateDialog', index: 1 }, hasVideos),
  page(
    6,
    ['邀请好友', '大量道具'],
    { path: 'inviteFriend/prefab/inviteFriendPage', index: 2, bundleName: BUNDLE },
    () => hasFriends(ChannelType.WechatGame, ChannelType.QQGame),
  ),
  dialog(25, ['相遇好礼', BEANS], { path: 'meetGift/prefab/meetGiftDialog' }, () => hasFriends(ChannelType.WechatGame)),
  page(
    19,
    ['豆子翻倍', BEANS],
    { path: 'multipleLotteryDialog/prefab/multipleLotteryDialog2', index: 9, bundleName: BUNDLE },
    () => hasVideos() && SwitchControl.lottery === 1,
  ),
  page(7, ['每日特惠', '特别便宜'], { path: 'dailyOddsDialog/prefab/dailyOdds', index: 3 }, never),
  page(
    8,
    ['免费福券', '大量福券'],
    { path: 'freeFuQuanDialog/prefeb/freeFuQuanDialog', index: 4, bundleName: BUNDLE },
    () => SwitchControl.freeRedpacket === 1 && !SwitchControl.hideAllAdvert,
  ),
  page(
    9,
    ['免费好礼', BEANS],
    { path: 'freeGiftDialog/prefeb/freeGiftDialog', index: 5, bundleName: BUNDLE },
    () => SwitchControl.freeGift === 1 && !SwitchControl.hideAllAdvert,
  ),
  page(10, ['免费抽奖', BEANS], { path: 'millionsBeansActDialog/prefab/millonBeansDialog', index: 6 }, never),
  page(
    11,
    ['前往直播', BEANS],
    { path: 'channelsLiveDialog/prefab/channelsLiveDialog', index: 7 },
    () => SwitchControl.liveOpen !== 0 && isChannel(ChannelType.WechatGame),
  ),
  page(12, ['礼包码兑换', '兑换奖励'], { path: 'giftExchangeDialog/prefab/giftExchangePanel', index: 8 }, always),
  dialog(15, ['投资好礼', '稳赚不亏'], { path: 'InvestmentGiftDialog/prefab/InvestmentGiftDialog2', index: 1 }, never),
];

/** The rows by number. Texts of the number work, too. */
class RowMap extends Map<number, DailyGiftRow> {
  override get(id: number | string): DailyGiftRow | undefined {
    return super.get(Number(id));
  }
}

/** Gifts that can set the red point of the daily gifts, with the names of their marks. */
export const RED_MARKS = { 4: 'newSignRed', 5: 'turnplate', 15: 'invert', 19: 'bounsLottery' } as const;

/** How and when each of the daily gifts opens. */
export class DailyGiftData extends XComponent {
  /** Milliseconds since 1970. */
  freeGiftEndTime = 0;
  readonly cfg_btnList = new RowMap(ROWS.map((row) => [row.actId, row]));

  checkDailyGiftRedPoint(): boolean {
    const { allRechState, rechWelState, dayCousumeState, scoreExchState } = user;
    const hasLadder = allRechState === 1 || rechWelState === 1 || dayCousumeState === 1;
    if (hasLadder && scoreExchState === 1) return true;
    return [4, 5, 15, 19].some((id) => this._checkIdRedPoint(this.cfg_btnList.get(id)!));
  }

  _checkIdRedPoint({ actId, showCondition }: DailyGiftRow): boolean {
    const mark = RED_MARKS[actId as keyof typeof RED_MARKS];
    return mark !== undefined && user.redPointStatus[mark] === 1 && showCondition();
  }

  async updateHallWelfareState(): Promise<void> {
    for (let tries = 0; tries < TRIES; tries++) {
      if (tries > 0) await utils.sleep(RETRY_MS);
      const { code, dt } = await httpSend.hallWelfareState();
      if (code !== SUCCESS) return;
      if (dt.res?.code !== SUCCESS) continue;
      user.redPointStatus.hallWelfare = dt.res.data;
      return;
    }
  }
}

export const DailyGiftDt = new DailyGiftData();
apc.defineVar('DailyGiftDt', DailyGiftDt);
