import type { SpriteFrame } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { react, val } from '#client/framework/reactive/react-index.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message } from '#client/protocol/messages.ts';
import { WarehouseID } from '../../../generated/WarehouseConfigTable/WarehouseID.ts';
import { manorLevelConfigTable } from '../../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { ManorWarehouse } from '../warehouse/ManorWarehouse.ts';

export enum ManorPlayerGender {
  Male,
  Woman,
}

declare global {
  interface ApcMembers {
    ManorPlayer: typeof ManorPlayer;
    /** The player's own farm. None before the first login. */
    manorPlayer?: ManorPlayer | undefined;
  }
}

type BaseInfo = NonNullable<NonNullable<Message<'common', 'S2C_USER_INFO'>['managInfo']>['roleBaseInfo']>;

/** Why the farm's people suggest a game of cards. */
const SUGGESTIONS: Readonly<Record<number, string>> = {
  1: '庄主，您赚了大量游戏豆，不妨去斗地主试试手气',
  2: '庄主，等待的时间，不妨去斗地主试试手气',
};
const RICH = 1;
const WAITING = 2;
const WAIT = 600_000;

const own: { player?: ManorPlayer } = {};

/** One farm player: the own one, or one who is visited. */
export class ManorPlayer extends XObject {
  @val name = '';
  @val manorName = '';
  @val avatar = '';
  @val border = 0;
  @val gender: number = ManorPlayerGender.Male;
  @val lv = 0;
  @val uid = 0;
  @val beautiful = 0;
  @val reputation = 0;
  likeNum = 0;
  likeState = 0;
  /** A new level that was not shown yet. */
  levelData: Message<'manage_hall_cmd', 'S2C_MANOR_UPLV'> | null = null;
  @react freeRenameCount = -1;
  @react manorRedPointStatus = {
    orderStandby: 0,
    orderComplete: 0,
    shopRefreshRed: 0,
    firstChargeRed: 0,
    firstChargeIsPay: 0,
    titleRedPoint: 0,
  };
  /** Kinds of suggestions that wait, ascending; milliseconds since 1970 until which the farm keeps silent. */
  @react tipsToLandLord: number[] = [];
  tipsToLandLordTime = 0;

  readonly warehouse = new ManorWarehouse();

  // Each is set by its own module once it is built.
  staff?: { nowStaffCount: number; maxStaffCount: number };
  cargo?: { updateDeliveryOrderNum(): void };
  /** `getFirstTaskState`: the first task of the farm waits. */
  tasks?: { getFirstTaskState(): boolean };
  mail?: { commandMail(): Promise<Result<unknown>> };
  feature?: { refreshFeature(modules: unknown): void };
  manorHarvestInfo?: { firstFree: number };
  roleTitle?: {
    loadTitleDataFromCfg(isForced: boolean): void;
    /** 0 none. */
    curPromotionID: number;
    getDataFromLevel(title: number): { titleBg: string; titleIcon: string } | null;
    getIdentityIcon(owner: object, icon: string): Promise<Result<SpriteFrame> | undefined>;
  };

  constructor(isOwn = false) {
    super();
    if (isOwn) own.player = this;
  }

  /** What the bars show; a new total goes to the store. */
  get exp(): number {
    return own.player?.warehouse.expNum ?? 0;
  }
  set exp(total: number) {
    if (own.player) own.player.warehouse.get(WarehouseID.ManorExp).count = total;
  }

  get needExp(): number | undefined {
    return manorLevelConfigTable.get(this.lv)?.needExp;
  }

  get myPlayer(): boolean {
    return this.uid === apc.user.uid;
  }

  /** From the record that every login to the card game brings. */
  refreshBaseLoginData({ managInfo }: Message<'common', 'S2C_USER_INFO'>): void {
    if (!managInfo) return;
    if (managInfo.roleBaseInfo) this.takeRole(managInfo.roleBaseInfo);
    [this.warehouse.usedCapacity = 0, this.warehouse.maxCapacity = 0] = managInfo.loads;
    this.warehouse.refreshisShowTips();
    this.roleTitle?.loadTitleDataFromCfg(false);
  }

  private takeRole({ roleName, manorName, sex, manorLevel, manorExper }: BaseInfo): void {
    const { uid, uname, uface, borderId } = apc.user;
    this.uid = uid ?? 0;
    this.name = roleName || uname;
    this.manorName = manorName;
    this.avatar = uface;
    this.border = borderId;
    this.gender = sex === 0 ? ManorPlayerGender.Male : ManorPlayerGender.Woman;
    this.lv = manorLevel;
    this.exp = manorExper;
  }

  // Suggestions to play cards

  updateTipsLandLord(kind: number): void {
    if (!this.tipsToLandLord.includes(kind)) this.tipsToLandLord = [...this.tipsToLandLord, kind].sort((a, b) => a - b);
  }

  getTipsLandLordTxt(): string {
    return SUGGESTIONS[this.tipsToLandLord[0]!] ?? '';
  }

  updateTipsToLandLordTime(): void {
    this.tipsToLandLordTime = Date.now() + WAIT;
  }

  resetTipsToLandLord(): void {
    if (this.tipsToLandLord.includes(RICH)) own.player?.warehouse.resetBeanChange();
    if (this.tipsToLandLord.includes(WAITING)) this.updateTipsToLandLordTime();
    this.tipsToLandLord = [];
  }
}

apc.defineVar('ManorPlayer', ManorPlayer);
apc.defineGetter('manorPlayer', () => own.player);
