import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { val, when } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, type Granted, NO_REPLY, type Refusals } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { cloudMgr } from '../../common/cloundSetting/CloudSettingMgr.ts';
import { manorRadioManager, RadioSceneType } from '../../common/ManorRadioManager.ts';
import { RealTimeMgr } from '../../common/realTimeMgr/RealTimeMgr.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import { hearPushes } from '../../net/websocket/pushes/handlers.ts';
import { mainSocket, CLAIM } from '../../net/websocket/TovrakSocketClient.ts';
import { ManorAchievement } from './achievement/ManorAchievement.ts';
import { ManorAudioID, ManorAudioManager } from './audio/ManorAudioManager.ts';
import { manorFeedMill } from './factory/ManorFeedMill.ts';
import { FeatureManager } from './feature_open/FeatureManager.ts';
import { ManorNoviceHelper } from './guide/ManorNoviceHelper.ts';
import { ManorMail } from './mail/ManorMail.ts';
import { manorUtils } from './ManorUtils.ts';
import type { ManorPlayer } from './player/ManorPlayer.ts';
import { RedDotId, RedDotManager } from './RedDot/RedDotManager.ts';
import { ManorSevenDayTasks } from './sevenDay/ManorSevenDayTasks.ts';
import { manorShop } from './shop/ManorShop.ts';
import { SkipID, skipManager } from './skip/SkipManager.ts';

const log = logger('farm');

declare global {
  interface FarmMembers {
    manor?: Manor | undefined;
  }
  interface ApcMembers {
    manor?: Manor | undefined;
  }
  interface Doors {
    Manor?: typeof Manor;
  }
  interface HubEvents {
    /** A building has become available. */
    REFESH_BTN_BUILD_REDPOINT: [];
    /** A factory's production has changed. */
    MANOR_ADDSPEED_FATCTORY_UPDATE: [];
  }
}

type Home = Message<'manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'>;
type Buildings = Message<'manage_hall_cmd', 'S2C_MANAGE_BUILD_INFO'>;
type Factories = Message<'manage_factory_cmd', 'S2C_FACTORYS_OPERATION'>;

/** Result of entering the farm. */
export enum ManorState {
  Open = 1,
  Failed,
  /** The player has not created a farm yet. */
  NoRole,
}

export const REPLY_WITHIN = { timeout: 4000 };
/** Long enough for the client to notice a dropped connection, reconnect and retry. */
const ENTRY_OPTIONS = { ...CLAIM, timeout: 15_000, isOrder: false };
const NO_ROLE = 1;
const FIRST_ENTRY = 3;
const COLLECTED = 5;
const NOBLE = 13;
const LEVEL_UP_DELAY_MS = 5000;

export const NO_GOLD_FOR_NAME = 3;
const RENAME_ERRORS: Refusals = {
  1: '您尚未编辑您庄园的名称',
  2: '庄园名已被占用',
  [NO_GOLD_FOR_NAME]: '金条不够',
  4: '免费次数不足',
  5: '存在敏感词',
};

/** The root object of the farm. It exists once per login, also while the player is elsewhere. */
export class Manor extends XObject {
  @val player: ManorPlayer | undefined = undefined;
  /** The farmer whose farm the player is visiting. */
  @val accessPlayer: ManorPlayer | undefined = undefined;
  lastAccessPlayer: ManorPlayer | undefined;
  /** The map and the models around it are ready. */
  @val inited = false;
  /** The player's own map is on the screen, so buildings can be added. */
  @val mapCompFinish = false;
  @val mapCompFinishFriend = false;
  /** The player's own buildings are on the map. */
  @val mapBuildDataFinish = false;
  /** The last farm record from the server. */
  coreData: Home | undefined;
  friendCoreData: Message<'manage_hall_cmd', 'S2C_RET_PLAYER_MANAGE_INFO'>['manageInfo'] | undefined;

  /** Listens to pushes for the whole login. The retainer of `Manor` itself ends with each stay on the farm. */
  private readonly everywhere = new XObject();
  readonly featureMgr = new FeatureManager();
  readonly RedDotMgr = new RedDotManager();
  readonly achievement = new ManorAchievement();
  readonly sevenDayTasks = new ManorSevenDayTasks();
  readonly mail = new ManorMail();
  audio = new ManorAudioManager();
  readonly guideHelper = new ManorNoviceHelper();
  private _needShowCreateRole = false;
  /** The last level that the player was told about. */
  private toldLevel = 0;
  /** Counts the farm records received. Buildings that wait for the map are dropped when a newer record arrives. */
  private recordCount = 0;
  /** Leaving the farm. The next entry waits until it is complete. */
  private leaving = Promise.resolve();

  constructor() {
    super();
    farm.manor = this;
  }

  /** @outside */
  get isPlayerCreated(): boolean {
    return this.player !== undefined;
  }

  /** Unix time in milliseconds. */
  get serverTimestamp(): number {
    return RealTimeMgr.ins.clientTimeMs;
  }

  /** Unix time in whole seconds, as in the farm's records. */
  get serverTime(): number {
    return Math.floor(this.serverTimestamp / 1000);
  }

  /** Called once after the login. From here on the farm receives its pushes everywhere. */
  loginInit(): void {
    this.achievement.init();
    hearPushes(this.everywhere, {
      manage_hall_cmd: {
        S2C_MANAGE_HALL_INFO: (data) => {
          this.recordCount++;
          void this.takeHome(data);
        },
        S2C_MANOR_UPLV: (data) => this.takeLevel(data),
        S2C_MANAGE_BUILD_INFO: (data) => this.takeBuildings(data),
        S2C_RET_PLAYER_MANAGE_BUILD: (data) => this.takeVisited(data),
        S2C_BROADCAST_MESSAGES: ({ messageH5Str }) => manorRadioManager.addRadio([messageH5Str], RadioSceneType.Manor),
        S2C_SET_SKIN: ({ errCode, skinInfo }) => {
          if (errCode === 0) this.player?.skin?.refreshInUseSkinInfo(skinInfo);
        },
        S2C_REDDOT_INFO: ({ tipsIds }) => this.takeRedDots(tipsIds),
      },
      manage_build: {
        S2C_PUSH_POPULATION_INFO: ({ peopleInfo }) => {
          this.player?.staff.refreshStaffCount(peopleInfo?.nowPopulation ?? 0, peopleInfo?.populationUp ?? 0);
          this.player?.roleTitle.refreshIsPromotion();
        },
      },
      manage_factory_cmd: { S2C_FACTORYS_OPERATION: (data) => takeFactories(data) },
    });
    this.everywhere.retainer.on('S2C_USERINFO', this.catchUp, this);
    this.featureMgr.init();
    this.clearTaskStorage();
    manorShop.init();
    this.player?.warehouse.init();
  }

  override destroy(): void {
    this.everywhere.destroy();
    this.featureMgr.destroy();
    manorShop.destroy();
    this.player?.forget();
    this.guideHelper.offEvent();
    this.RedDotMgr.destroy();
    this.forgetVisits();
    super.destroy();
    if (farm.manor === this) farm.manor = undefined;
  }

  // ---- entering

  async init(): Promise<ManorState> {
    await this.leaving;
    if (!this.inited) {
      await this.player?.initMap();
      await this.player?.reLoadMap();
      await apc.loadBuildBalloonTooltips?.();
      this.clearTaskStorage();
      apc.manorAddSpeedHelper?.init();
      this.inited = true;
    }
    return this.connectServer();
  }

  async connectServer(): Promise<ManorState> {
    if (!(await this.getHomeInfo()).ok) return ManorState.Failed;
    if (this._needShowCreateRole) return ManorState.NoRole;
    await this.createToManor();
    if (apc.newHall) ui.closeAs(apc.newHall);
    return ManorState.Open;
  }

  /**
   * Called after a login and on a new day. If the player is on the farm, loads it again as soon as nothing is being edited.
   */
  async catchUp(): Promise<void> {
    this.player?.warehouse.refreshBean();
    if (!farm.scene) return;
    await when(() => farm.scene?.mapViewComp.emm?.inNoneMode ?? true);
    if (farm.scene) await this.getHomeInfo(true);
    // Updates the experience without an animation.
    this.player?.warehouse.refreshBean(WarehouseID.ManorExp);
  }

  /** `isBack`: the player has stayed on the farm, for example during a reconnect. */
  async getHomeInfo(isBack = false): Promise<Result> {
    const reply = await mainSocket.sendSync(
      ['manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO'],
      isBack ? { isBack, level: this.toldLevel } : null,
      ['manage_hall_cmd', 'S2C_MANAGE_HALL_INFO'],
      isBack ? REPLY_WITHIN : ENTRY_OPTIONS,
    );
    return reply ? ok() : err(NO_REPLY);
  }

  /**
   * Creates the farm of a new player and opens it. Returns undefined when the server refuses the name or the farm doesn't
   * open.
   */
  async commandManorEnter(sex: number, name: string, isWelcomed = true): Promise<Result<UILayer | null> | undefined> {
    if (!(await this.changePlayerInfo(FIRST_ENTRY, name, sex)).ok) return undefined;
    const { setting } = cloudMgr;
    if (setting.firstGoManor === 0) {
      setting.firstGoManor = 1;
      void cloudMgr.updateCloud('firstGoManor', 1);
    }
    storage.set('manorGuideStep', []);
    storage.set('manorGuideNum', [0]);
    this.audio.playManorMusic(ManorAudioID.ManorMusic);
    const scene = await this.createToManor();
    // The player may have logged out meanwhile.
    if (!farm.scene) return undefined;
    if (isWelcomed) await skipManager.skip(SkipID.ConversationsDialog, { taskId: 1, call: () => farm.scene?.hideUI() });
    return scene;
  }

  async createToManor(): Promise<Result<UILayer | null>> {
    // The reply is not used, so nothing waits for it.
    void this.getFirstChargeData();
    return skipManager.skip(SkipID.ManorMapUI);
  }

  async getFirstChargeData(): Promise<unknown> {
    const device = { gameid: game.GAMEID, device: sys.Model };
    const reply = await TovrakHttp.send('request', { request: 'VizWx.mnInit' }, device);
    return reply.code === SUCCESS ? reply : undefined;
  }

  async changePlayerInfo(
    type: number,
    name: string,
    sex?: number,
  ): Promise<Granted<Message<'manage_hall_cmd', 'S2C_MODIFY_MANAGE_NAME'>>> {
    const names = ['C2S_MODIFY_MANAGE_NAME', 'S2C_MODIFY_MANAGE_NAME'] as const;
    const fields = { type, name, ...(sex !== undefined && { sex }) };
    const renamed = await claim('manage_hall_cmd', names, fields, RENAME_ERRORS, { failure: '' });
    if (!renamed.ok) {
      toast.show(renamed.err);
      return renamed;
    }
    const { player } = this;
    if (player) {
      player.manorName = name;
      player.freeRenameCount = renamed.value.freeRenameCount;
      if (sex !== undefined && sex !== player.gender) player.changeGender(sex);
    }
    return renamed;
  }

  /** @outside */
  async createPlayer(name: string, sex: number): Promise<Result> {
    const reply = await mainSocket.sendSync(
      ['manage_hall_cmd', 'C2S_MANOR'],
      { name, sex },
      ['manage_hall_cmd', 'S2C_MANOR'],
      REPLY_WITHIN,
    );
    return reply ? ok() : err(NO_REPLY);
  }

  async enter(): Promise<void> {
    if (!this.inited) {
      log.info('庄园系统未初始化');
      return;
    }
    this.audio.playManorMusic(ManorAudioID.ManorMusic);
    this.retainer.reset();
    this.guideHelper.onEvent();
  }

  /** Leaves the farm for the lobby, or for the screen that the caller opens. */
  exit(toLobby = true): Promise<void> {
    this.leaving = this.leave(toLobby);
    return this.leaving;
  }

  private async leave(toLobby: boolean): Promise<void> {
    if (!this.inited) return;
    const camera = this.player?.map?.view?.camera;
    if (camera) {
      const { x, y } = camera.getPosition();
      const place = { scale: camera.scale, pos: { x, y } };
      cloudMgr.setting.camera = place;
      void cloudMgr.updateCloud('camera', place);
    }
    this.guideHelper.offEvent();
    void this.player?.exitAllMode();
    // The farm stays visible until the lobby is open.
    if (toLobby) await ui.waitsOpen(apc.newHall);
    this.player?.destroy();
    if (farm.scene) ui.close(farm.scene);
    this.forgetVisits();
    this.retainer.dispose();
    this.inited = this.mapCompFinish = this.mapCompFinishFriend = this.mapBuildDataFinish = false;
    apc.buildBalloonTooltips?.clear();
    BiReportMgr.initReport(0);
    this.coreData = undefined;
    this.friendCoreData = undefined;
    // Wait until the scene has closed; otherwise an entry that starts now would find it still open.
    while (farm.scene) await nextFrame();
  }

  /** Keeps the last visited farm alive, because the ground is still being drawn from it. */
  leaveBehind(visited: ManorPlayer | undefined): void {
    if (this.lastAccessPlayer !== visited) this.lastAccessPlayer?.destroy();
    this.lastAccessPlayer = visited;
  }

  forgetVisits(): void {
    this.leaveBehind(this.accessPlayer);
    this.accessPlayer = undefined;
    this.leaveBehind(undefined);
  }

  // ---- pushes

  private async takeHome(data: Home): Promise<void> {
    const isNew = data.errCode === NO_ROLE;
    if (isNew || data.renameTip === 1) {
      this.clearStorage();
      manorUtils.setManorNames(data.szName);
    }
    this._needShowCreateRole = isNew || data.renameTip === 1;
    if (isNew) return;
    this.coreData = data;
    this.toldLevel = data.homeInfo?.mbInfo?.manorLevel ?? 0;
    await this.player?.refreshFromLoginData(data);
    this.featureMgr.refreshFeature(data.homeInfo?.moduleInfo);
    if (this.inited && !farm.scene) await this.player?.exitAllMode();
  }

  /**
   * Adds the buildings once the map is ready, one step per frame so that the clouds keep moving. Stops when a newer farm
   * record has arrived.
   */
  private async takeBuildings({ bInfo }: Buildings): Promise<void> {
    const { recordCount } = this;
    await when(() => this.mapCompFinish);
    const steps: ((player: ManorPlayer, data: Home) => void)[] = [
      ({ map }, data) => map!.refreshFromLoginData(data, bInfo),
      ({ map }, { homeInfo }) => map!.land.refreshLandInfo(homeInfo?.lInfo),
      (player) => player.createTree(),
    ];
    for (const step of steps) {
      const { player, coreData } = this;
      if (recordCount !== this.recordCount || !player?.map || !coreData) return;
      step(player, coreData);
      await nextFrame();
    }
    if (recordCount !== this.recordCount) return;
    this.mapBuildDataFinish = true;
    events.emit('REFESH_BTN_BUILD_REDPOINT');
  }

  private async takeVisited({ bInfo }: Buildings): Promise<void> {
    await when(() => this.mapCompFinishFriend);
    const map = this.accessPlayer?.map;
    if (!map || !this.friendCoreData) return;
    map.land.refreshLandInfo(this.friendCoreData.lInfo);
    map.refreshAccessData(this.friendCoreData, bInfo);
    map.view?.refreshUI();
  }

  private takeLevel(data: Message<'manage_hall_cmd', 'S2C_MANOR_UPLV'>): void {
    const { player } = this;
    if (!data.level || !player) {
      log.info('庄园升级失败');
      return;
    }
    player.lv = this.toldLevel = data.level;
    player.exp = Number(data.exper);
    if (data.preLevel === data.level) return;
    if (player.levelData) apc.ManorUpgradeDialog?.open(player.levelData);
    player.levelData = data;
    player.warehouse.refreshisShowTips();
    // The dialog normally opens when the experience has flown in. Some experience does not fly, so it opens after a delay as
    // well.
    const showLate = (): void => {
      if (player.levelData !== data) return;
      player.warehouse.refreshBean(WarehouseID.ManorExp);
      apc.ManorUpgradeDialog?.open(data);
    };
    this.retainer.setTimeout(showLate, LEVEL_UP_DELAY_MS);
  }

  private takeRedDots(ids: readonly number[]): void {
    this.redNotice(ids);
    const { redPointStatus } = user;
    if (ids.includes(RedDotId.NewSign)) redPointStatus.newSignRed = 1;
    if (ids.includes(NOBLE)) redPointStatus.nobleRed = 1;
  }

  redNotice(ids: readonly number[]): void {
    for (const id of ids) {
      const dot = this.RedDotMgr.get(id);
      if (id === RedDotId.Title) void this.player?.roleTitle.refresh();
      else if (dot) dot.state = 1;
      if (id === RedDotId.NewSign) user.redPointStatus.newSignRed = 1;
    }
  }

  // ---- stored on the device

  /** Clears what an earlier farm with the same player id has stored on this device. */
  clearStorage(): void {
    storage.set(user.manorGuideNpckey, []);
    const tags = storage.get('manorUnlockTag');
    const own = tags.find(({ uid }) => uid === user.uid);
    if (!own) return;
    own.bId = [];
    own.itemId = [];
    storage.set('manorUnlockTag', tags);
  }

  clearTaskStorage(): void {
    const { uid } = user;
    if (uid !== null && storage.get('conversation').uid !== uid) storage.set('conversation', { uid, taskId: -1 });
  }

  /** @outside */
  loginErrCodeTips(code: number): void {
    toast.show(code === 33 ? '服务器未开启' : '链接服务器超时，请重试');
  }
}

function takeFactories({ errCode, operationType, factoryInfo }: Factories): void {
  if (errCode !== 0 || operationType === COLLECTED) return;
  manorFeedMill.init(
    factoryInfo.map((info) => ({
      buildId: info.factoryId,
      posX: info.pos?.posX ?? 0,
      posY: info.pos?.posY ?? 0,
      factoryInfo: info,
    })),
  );
  events.emit('MANOR_ADDSPEED_FATCTORY_UPDATE');
}

apc.defineVar('Manor', Manor);
apc.defineGetter('manor', () => farm.manor);
