// The player's noble rank, which grows with payments: level, experience and the privileges of each level.

import { today } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';

const log = logger('noble');

/** Goods that nobles get more of, by kind of privilege. */
const MORE: Readonly<Record<number, string>> = {
  20: '每日特惠',
  25: '购买游戏豆',
  26: '购买钻石',
  30: '补豆礼包',
};
/** Text of a privilege that isn't in the table; empty if it isn't granted. The rate is in hundredths of a percent. */
const defaultText = (kind: number, rate: number): string => (MORE[kind] ? `${MORE[kind]}加赠${rate / 100}%` : '');

declare global {
  interface ApcMembers {
    nobleControl: NobleControl;
    privilegeShowType: typeof privilegeShowType;
  }
}

/** Compared with the level below: increased, new or unchanged. */
export enum privilegeShowType {
  up,
  add,
  normal,
}

type Level = Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf'][number];

const POINTS_PER_YUAN = 10;

export class NobleControl {
  /** 0: no rank. */
  @react nobleLv = 0;
  /** Experience since the last level. */
  nobleExp = 0;
  /** All levels from 1. Null until the server has sent them. */
  nobleConf: Level[] | null = null;
  /** Levels whose reward the player has claimed. */
  getNobleLv: number[] = [];

  setNobleConf(levels: Level[]): void {
    this.nobleConf = levels;
  }

  setNobleLv(level: number): void {
    this.nobleLv = level || 0;
    this._refreshDailyRed();
  }

  /** @outside */
  getCurNobleLv(): number {
    return this.nobleLv;
  }

  private level(level: number): Level | undefined {
    return this.nobleConf?.find(({ nobleLv }) => nobleLv === level);
  }

  /** Experience needed from the level below. */
  getTargetExp(level: number): number {
    return this.level(level)?.nobleExp ?? 0;
  }

  /** Yuan missing until a level, at least until the next one. */
  getCurLvNeedCharge(target: number): number {
    let missing = this.getTargetExp(this.nobleLv + 1) - this.nobleExp;
    for (let level = this.nobleLv + 2; level <= target; level++) missing += this.getTargetExp(level);
    return Math.ceil(missing / POINTS_PER_YUAN);
  }

  getCurLvPrivallegeData(level: number): { desc: string; type: privilegeShowType }[] {
    const below = this.level(level - 1)?.privilegeInfo;
    const all = (this.level(level)?.privilegeInfo ?? []).map(({ privilegeId, privilegeType, addVal }) => {
      const helper = apc.manorPrivilegeHelper;
      const row = helper?.getPrivilegeInfoFormPid(privilegeId);
      const amount = row ? helper!.getChangeNumFormPidNew(row.privilegeType, Math.abs(addVal)) : '';
      const before = below?.find((privilege) => privilege.privilegeType === privilegeType);
      const grew = before && addVal > before.addVal ? privilegeShowType.up : privilegeShowType.normal;
      return {
        desc: row ? row.effectDec.replace('{0}', () => amount) : defaultText(privilegeType, addVal),
        type: before ? grew : privilegeShowType.add,
      };
    });
    return all.filter(({ desc }) => desc !== '');
  }

  // Red dots

  private hasReward({ nobleLv }: Level): boolean {
    return nobleLv <= this.nobleLv && !this.getNobleLv.includes(nobleLv);
  }

  /** Red dots for the pages before and after the given one. */
  isNeedShowRewardRed(page: number): [before: number, after: number] {
    const red = (level: number): number => {
      const found = this.level(level);
      return found && this.hasReward(found) ? 1 : 0;
    };
    return [red(page - 1), red(page + 1)];
  }

  updateNobleRedState(): void {
    user.redPointStatus.nobleRed = this.nobleConf?.some((level) => this.hasReward(level)) ? 1 : 0;
  }

  /** Reminds players without a rank once a day, until they have looked. */
  _refreshDailyRed(): void {
    const { redPointStatus } = user;
    const day = today();
    const { date, show } = storage.get('nobleDailyRedData');
    redPointStatus.nobleDailyRed = this.nobleLv >= 1 || (date === day && show) ? 0 : 1;
    if (this.nobleLv < 1 && date !== day) storage.set('nobleDailyRedData', { date: day, show: false });
  }

  showNobleUpgrade({ nobleLv, nobleExp }: Message<'common', 'S2C_NOBLE_UP_LV'>): void {
    if (nobleLv <= this.nobleLv) {
      log.info('等级变化异常', this.nobleLv, nobleLv);
      return;
    }
    this.nobleLv = nobleLv;
    this.nobleExp = nobleExp;
    if (apc.manorRewardDialog && ui.get(apc.manorRewardDialog))
      popQueueIns.append(apc.NobleUpgradeDialog, PopupUILayer.nobleUpGrade);
    else void ui.waitsOpen(apc.NobleUpgradeDialog);
  }
}

export const nobleControl = new NobleControl();
apc.defineVar('nobleControl', nobleControl);
apc.defineVar('privilegeShowType', privilegeShowType);
