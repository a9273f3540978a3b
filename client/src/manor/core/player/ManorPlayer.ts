import { assets } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { lobby } from '#client/core/data/lobby.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { react, val } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';
import { XObject } from '#client/framework/x-object.ts';
import { answerOf, claim, NO_REPLY, read } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { manorLevelConfigTable } from '../../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { socketSend } from '../../../net/websocket/ServerSend.ts';
import { ManorPlayerAbilitys } from '../ability/ManorPlayerAbilitys.ts';
import { manorFarm } from '../animal/ManorFarm.ts';
import { ManorCargoStores } from '../cargo/ManorCargoStores.ts';
import { manorFeedMill } from '../factory/ManorFeedMill.ts';
import { ManorFreeSpeed } from '../freeSpeed/ManorFreeSpeed.ts';
import { ManorFriend, type Visit } from '../friend/ManorFriend.ts';
import { ManorLuckyRoom } from '../lucky/ManorLuckyRoom.ts';
import type { ManorMap } from '../map/src/ManorMap.ts';
import { ManorMonthCard } from '../monthCard/ManorMonthCard.ts';
import { ManorPlant } from '../plant/ManorPlant.ts';
import { ManorRank } from '../rank/ManorRank.ts';
import { RedDotId } from '../RedDot/RedDotManager.ts';
import { ManorSkins } from '../skin/ManorSkins.ts';
import { ManorStaff } from '../staff/ManorStaff.ts';
import { ManorTasks } from '../task/ManorTasks.ts';
import { ManorRoleTitleHelper } from '../title/ManorPromotionTitle.ts';
import { ManorWarehouse } from '../warehouse/ManorWarehouse.ts';

export enum ManorPlayerGender {
  Male,
  Woman,
}

declare global {
  interface FarmMembers {
    /** The player's own farmer. */
    player?: ManorPlayer | undefined;
  }
  interface HubEvents {
    /** More beans are ready to be collected. */
    MANOR_HARVEST_GROWN: [beans: number];
  }
  interface ApcMembers {
    /** The player's own farmer; undefined before the first login. */
    manorPlayer?: ManorPlayer | undefined;
  }
  interface Doors {
    ManorPlayer?: typeof ManorPlayer;
  }
}

type BaseInfo = NonNullable<Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>['homeInfo']>['mbInfo'];
type Home = Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>;
type Harvest = Message<'manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO'>;
type Faces = WebPayload<'VizWx.face init'>;
type Skin = Message<'common', 'S2C_ALL_SKIN_INFO'>['allSkinInfo'][number];
type HallFamily = 'manage_hall_cmd';

/** Texts that suggest a card game. */
const SUGGESTIONS: Readonly<Record<number, string>> = {
  1: '庄主，您赚了大量游戏豆，不妨去斗地主试试手气',
  2: '庄主，等待的时间，不妨去斗地主试试手气',
};
const RICH = 1;
const WAITING = 2;
const SUGGESTION_INTERVAL_MS = 600_000;

/** Guides point at rewards up to this level. */
const LAST_OF_BEGINNERS = 4;

/** A farmer: the player's own, or that of a visited farm. */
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
  /** A new level that the player has not seen yet. */
  levelData: Message<'manage_hall_cmd', 'S2C_MANOR_UPLV'> | null = null;
  @react manorHarvestInfo: Harvest | undefined = undefined;
  /** Server time in seconds since which income has been accumulating. */
  private harvestSince = 0;
  @react freeRenameCount = -1;
  @react manorRedPointStatus = {
    orderStandby: 0,
    orderComplete: 0,
    shopRefreshRed: 0,
    firstChargeRed: 0,
    firstChargeIsPay: 0,
    titleRedPoint: 0,
  };
  playerCountInfo: Message<'manage_hall_cmd', 'S2C_ROLE_HALL_INFO'>['countInfo'] = [];
  /** Reasons for a suggestion, ascending. No suggestion is made before `tipsToLandLordTime` (Unix time in milliseconds). */
  @react tipsToLandLord: number[] = [];
  tipsToLandLordTime = 0;

  readonly warehouse = new ManorWarehouse();
  readonly staff = new ManorStaff();
  readonly rank = new ManorRank();
  readonly manorFreeSpeed = new ManorFreeSpeed();
  readonly plantInfo = new ManorPlant();
  readonly friend = new ManorFriend(() => new ManorPlayer());
  readonly cargo = new ManorCargoStores();
  readonly lucky = new ManorLuckyRoom();
  readonly skin = new ManorSkins();
  readonly monthCard = new ManorMonthCard();
  readonly abilitys = new ManorPlayerAbilitys();
  readonly roleTitle = new ManorRoleTitleHelper();
  /** Only set while the player is on the farm. */
  map: ManorMap | undefined;

  /** Only for the player's own farmer. */
  readonly tasks?: ManorTasks;

  constructor(readonly isOwn = false) {
    super();
    if (!isOwn) return;
    farm.player = this;
    this.tasks = new ManorTasks();
  }

  /** Starts listening for pushes; only for the player's own farmer. */
  init(): void {
    hearPushes(this, {
      manage_hall_cmd: {
        S2C_PUSH_MANOR_HARVEST: ({ addVal, sumVal }) => {
          if (this.manorHarvestInfo) this.manorHarvestInfo.newVal = sumVal;
          events.emit('MANOR_HARVEST_GROWN', Number(addVal));
        },
      },
    });
    const { manorFreeSpeed, abilitys, tasks, friend, monthCard, skin, roleTitle, lucky } = this;
    for (const model of [manorFreeSpeed, abilitys, tasks, friend, monthCard, skin, roleTitle, lucky]) model?.init?.();
  }

  /** Called at logout: stops listening for pushes. */
  forget(): void {
    const { warehouse, manorFreeSpeed, abilitys, tasks, friend, monthCard, skin, lucky } = this;
    for (const model of [warehouse, manorFreeSpeed, abilitys, tasks, friend, monthCard, skin, lucky]) model?.destroy();
    super.destroy();
  }

  // ---- the map

  async initMap(): Promise<void> {
    await this.map?.init([]);
  }

  /** Each stay on the farm has a new map. */
  async reLoadMap(): Promise<void> {
    if (this.map) return;
    this.map = new apc.ManorMap!(this.isOwn);
    await this.initMap();
  }

  createTree(): void {
    this.map?.view?.refreshUI();
  }

  /** Ends all edit modes and closes all screens above the farm. */
  async exitAllMode(): Promise<void> {
    const modes = [
      'exitItemSelectMode',
      'exitItemPrepareMode',
      'exitItemEditMode',
      'exitRoadSelectMode',
      'exitSidewalkSelectMode',
      'exitTerrainSelectMode',
      'exitChooseMode',
    ] as const;
    const emm = this.map?.view?.emm;
    // Don't return to the build menu.
    if (emm) emm.isBuildSelect = false;
    for (const leave of modes) await this.map?.view?.emm?.[leave]();
    const { newHall, RoomControl, ConversationsDialog, NoviceGuideDialog } = apc;
    const kept = [newHall, RoomControl, ConversationsDialog, NoviceGuideDialog] as (LayerClass | undefined)[];
    ui.closeAll([farm.scene, ...kept.map((type) => type && ui.get(type))].filter((layer) => layer != null));
  }

  /** Called when the player leaves the farm. Models of the login continue. */
  override destroy(): void {
    this.map?.destroy();
    this.map = undefined;
    if (!this.isOwn) return;
    manorFeedMill.stopTimeWork();
    manorFarm.clear();
    this.cargo.removeAllInfo();
  }

  /** @outside */
  exiteGame(): void {
    this.destroy();
  }

  // ---- farmer

  /** True while guides still point at the next step. */
  get isBeginner(): boolean {
    return this.lv <= LAST_OF_BEGINNERS;
  }

  /** Reads the experience shown in the bars; setting it changes the total in the warehouse. */
  get exp(): number {
    return farm.player?.warehouse.expNum ?? 0;
  }
  set exp(total: number) {
    if (farm.player) farm.player.warehouse.get(WarehouseID.ManorExp).count = total;
  }

  get needExp(): number | undefined {
    return manorLevelConfigTable.get(this.lv)?.needExp;
  }

  /** @outside */
  get myPlayer(): boolean {
    return this.uid === user.uid;
  }

  changeGender(sex: number): void {
    this.gender = sex;
    this.skin.refreshInUseSkinInfo({ skinId: this.skin.getNormalSkin(sex) });
    this.roleTitle.loadTitleDataFromCfg(true);
  }

  /** Takes over the farm's record from the server. */
  async refreshFromLoginData(data: Home): Promise<void> {
    const home = data.homeInfo;
    if (!home) return;
    this.takeRole(home.mbInfo);
    this.tasks?.refreshTaskAllInfo(home.newTaskInfo);
    this.staff.refreshStaffCount(home.peopleInfo?.nowPopulation ?? 0, home.peopleInfo?.populationUp ?? 0);
    this.manorFreeSpeed.refreshFreeSpeedInfo(home.aspInfos);
    this.map?.takeGround(home);
    this.map?.land?.refreshLandInfo(home.lInfo);
    manorFeedMill.init(home.factoryList);
    manorFarm.init(home.breedInfo);
    this.cargo.initDeliveryOrderNum(home.stationInfo);
    this.skin.initInUseSkins(home.inUseSkins);
    this.takeTitle(home.mbInfo);
    this.roleTitle.loadTitleDataFromCfg();
    // Knowledge and pass privileges shorten working times, so screens need them. Between the requests the farm can be drawn.
    await assets.host.pause?.();
    void this.commandRoleInfo();
    void apc.ManorPassHelper?.getPassMainInfo();
    await assets.host.pause?.();
    await this.commandHarvestInfo();
  }

  /** Takes over the farm's part of the login record. */
  refreshBaseLoginData({ managInfo }: Message<'common', 'S2C_USER_INFO'>): void {
    if (!managInfo) return;
    this.takeRole(managInfo.roleBaseInfo);
    this.tasks?.refreshTaskAllInfo(managInfo.manageTaskInfo);
    this.staff.refreshStaffCount(managInfo.peopleInfo[0] ?? 0, managInfo.peopleInfo[1] ?? 0);
    this.skin.initInUseSkins(managInfo.inUseSkins);
    [this.warehouse.usedCapacity = 0, this.warehouse.maxCapacity = 0] = managInfo.loads;
    this.takeTitle(managInfo.roleBaseInfo);
    this.warehouse.refreshisShowTips();
    this.roleTitle.loadTitleDataFromCfg();
  }

  /** Takes over the record of a visited farm. */
  takeVisit(visit: Visit): void {
    const { plInfo, lInfo, buildingInfo } = visit;
    this.uid = visit.uid;
    if (plInfo) {
      this.name = plInfo.roleName;
      this.avatar = plInfo.head;
      this.manorName = plInfo.manorName;
      this.lv = plInfo.manorLevel;
      this.gender = genderOf(plInfo.sex);
      this.likeNum = plInfo.LikeNum;
      this.likeState = plInfo.LikeState;
      if (this.roleTitle) this.roleTitle.curPromotionID = plInfo.titleLv;
      this.skin.initInUseSkins(plInfo.inUseSkins);
    }
    this.map?.land.refreshLandInfo(lInfo);
    this.map?.refreshAccessData(visit, buildingInfo);
  }

  private takeTitle(info: BaseInfo): void {
    if (info) this.roleTitle.curPromotionID = info.titleLv;
  }

  private takeRole(info: BaseInfo): void {
    if (!info) return;
    const { uid, uname, uface, borderId } = user;
    this.uid = uid ?? 0;
    this.name = info.roleName || uname;
    this.manorName = info.manorName;
    this.avatar = uface;
    this.border = borderId;
    this.gender = genderOf(info.sex);
    this.lv = info.manorLevel;
    this.exp = Number(info.manorExper);
  }

  async commandRoleInfo(): Promise<Result> {
    const reply = await read('manage_hall_cmd', ['C2S_ROLE_HALL_INFO', 'S2C_ROLE_HALL_INFO'], null);
    if (!reply.ok) return reply;
    const { mbInfo, freeRenameCount, countInfo, abilityInfo } = reply.value;
    if (mbInfo) {
      this.gender = genderOf(mbInfo.sex);
      this.name = mbInfo.roleName || user.uname;
      this.manorName = mbInfo.manorName;
      this.lv = mbInfo.manorLevel;
      this.exp = Number(mbInfo.manorExper);
    }
    this.freeRenameCount = freeRenameCount;
    this.playerCountInfo = countInfo;
    this.abilitys.refreshAbilityInfo(abilityInfo);
    return ok();
  }

  async commandHeadInfo(): Promise<Result<Faces>> {
    return answerOf(await httpSend.getHeadInfo());
  }

  /** Changes the avatar and returns its URL. */
  async commandHeadReplace(id: number): Promise<Result<string>> {
    return answerOf(await httpSend.changeHead(id));
  }

  /** A player's avatar frame. @outside */
  async commandBorderInfo(uid: number): Promise<Result<Skin | undefined, string>> {
    const worn = await socketSend.getSkinInfo(uid);
    return worn ? ok(worn.allSkinInfo.find(({ type }) => type === GoodKind.Border)) : err(NO_REPLY);
  }

  /** @outside */
  async commandChangeSkin(skinId: number): Promise<Result<void, string>> {
    const done = await socketSend.changeSkin(GoodKind.Border, skinId);
    return done?.errCode === 0 ? ok() : err('网络请求错误');
  }

  // ---- the farm's income

  async commandHarvestInfo(): Promise<Result<Harvest>> {
    const reply = await read('manage_hall_cmd', ['C2S_MANOR_HARVEST_INFO', 'S2C_MANOR_HARVEST_INFO'], null);
    if (!reply.ok) return reply;
    this.manorHarvestInfo = reply.value;
    this.harvestSince = (farm.manor?.serverTime ?? 0) - (reply.value.timeInfo[0] ?? 0);
    this.tellLobby();
    return reply;
  }

  /** `getType`: 1 collects; 2 speeds up `accelerateTimes` times, then collects. */
  async commandHarvestReward(
    getType = 1,
    accelerateTimes = 0,
  ): Promise<Result<Message<HallFamily, 'S2C_GET_MANOR_HARVEST'>['reward']>> {
    const names = ['C2S_GET_MANOR_HARVEST', 'S2C_GET_MANOR_HARVEST'] as const;
    const got = await claim('manage_hall_cmd', names, { getType, accelerateTimes }, { 1: '暂无产出' });
    if (!got.ok) return got;
    farm.manor?.RedDotMgr.set(RedDotId.Harvest, 0);
    if (this.manorHarvestInfo) {
      this.harvestSince = farm.manor?.serverTime ?? 0;
      this.manorHarvestInfo.newVal = 0;
      this.manorHarvestInfo.timeInfo = [0, ...this.manorHarvestInfo.timeInfo.slice(1)];
      // Updates the price of the next speed-up without waiting for the server.
      const [used = 0, ...prices] = this.manorHarvestInfo.accelerateInfo;
      this.manorHarvestInfo.accelerateInfo = [used + accelerateTimes, ...prices];
      if (accelerateTimes > 0) this.manorHarvestInfo.firstFree = 0;
    }
    this.tellLobby();
    return ok(got.value.reward);
  }

  /** Seconds since the last collection, and seconds until the store is full. */
  get harvestTime(): { run: number; full: number } {
    const [, full = 0] = this.manorHarvestInfo?.timeInfo ?? [];
    return { run: Math.min(full, (farm.manor?.serverTime ?? 0) - this.harvestSince), full };
  }

  /** The lobby shows a hint when the income can be collected. */
  private tellLobby(): void {
    const { manor } = farm;
    if (manor) lobby.hallCenterTips.canGetTime = manor.serverTime + (this.manorHarvestInfo?.timeInfo[1] ?? 0);
  }

  // ---- suggestions to play cards

  updateTipsLandLord(kind: number): void {
    if (!this.tipsToLandLord.includes(kind)) this.tipsToLandLord = [...this.tipsToLandLord, kind].sort((a, b) => a - b);
  }

  getTipsLandLordTxt(): string {
    return SUGGESTIONS[this.tipsToLandLord[0]!] ?? '';
  }

  /** Called when the farm opens. Beans won or lost elsewhere don't count for a suggestion. */
  startTipsToLandLord(): void {
    this.warehouse.refreshBean();
    this.resetTipsToLandLord();
    this.updateTipsToLandLordTime();
  }

  updateTipsToLandLordTime(): void {
    this.tipsToLandLordTime = serverNow() + SUGGESTION_INTERVAL_MS;
  }

  resetTipsToLandLord(): void {
    if (this.tipsToLandLord.includes(RICH)) farm.player?.warehouse.resetBeanChange();
    if (this.tipsToLandLord.includes(WAITING)) this.updateTipsToLandLordTime();
    this.tipsToLandLord = [];
  }
}

const genderOf = (sex: number): ManorPlayerGender => (sex === 0 ? ManorPlayerGender.Male : ManorPlayerGender.Woman);

apc.defineVar('ManorPlayer', ManorPlayer);
apc.defineGetter('manorPlayer', () => farm.player);
