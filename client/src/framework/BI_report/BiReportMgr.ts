// Sends all analytics events. The login switches it on.

import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { isObject } from '#client/framework/shared/utils/type-tests.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { logger } from '#engine/log.ts';
import { application } from '../sdk/app/app-entry.ts';
import { device } from '../sdk/device/device-entry.ts';
import { systemInfo } from '../sdk/sysInfo/sysInfo-entry.ts';
import BiReportName, { type ReportEntry } from './BiReportName.ts';
import { EventReport } from './EventReport.ts';

const log = logger('reports');

declare global {
  interface ApcMembers {
    BiReportMgr: BiReportMgr;
  }
}

type Properties = Record<string, unknown>;

/** normal: with its batch; direct: at once, by itself; next: with the next upload. */
export enum ReportMode {
  normal,
  direct,
  next,
}

const APP = { id: '6d1f0c52-8a3e-4b97-9c05-2e7f41b8d630', key: '0b7e93d4c1a85f26e4d07b31c9f6a852' };
const { reportName } = BiReportName;

const isThere = ([, value]: [string, unknown]): boolean => Boolean(value);

class BiReportMgr {
  static readonly instance = new BiReportMgr();

  readonly reportMode = ReportMode;
  readonly reportUrl = globalThis.location?.origin ?? 'http://127.0.0.1:5173';
  /** The app ids of the card game and the farm. */
  readonly appid = [APP.id, APP.id];
  readonly appkey = [APP.key, APP.key];
  /** Events per upload. */
  onceReportNum = 1;
  reportList: Record<string, Properties>[] = [];
  /** Set by the server. */
  isBiOpen = false;
  isLocalBIOpen = true;
  reportObj: EventReport | null = null;

  get isOpenBiReport(): boolean {
    return this.isLocalBIOpen && this.isBiOpen;
  }
  set isOpenBiReport(isOpen: boolean) {
    this.isBiOpen = isOpen;
  }

  initReport(index: 0 | 1): void {
    if (!this.isLocalBIOpen) return;
    const debug = game.SERVERTYPE === ServerType.WX_ONLINE ? 0 : 1;
    this.reportObj = new EventReport(this.reportUrl, this.appid[index]!, this.appkey[index]!, debug);
    events.off('ON_GAME_HIDE', this.onHideReport, this);
    events.on('ON_GAME_HIDE', this.onHideReport, this);
  }

  /** From here on events carry the player's id. */
  initEvent(): void {
    if (!this.isOpenBiReport) return;
    this.reportObj?.identify(user.uid!);
    this.reportObj?.setSuperProperties({
      version: game.ISAPP === 1 ? game.APP_VERSION : game.VERSION,
      pfids: Number(`${game.PFID}${game.USID}`),
      openid: user.openId,
    });
    void this._reportDeviceInfo();
  }

  async _reportDeviceInfo(): Promise<void> {
    const launch = application.ins.getLaunchOptionsSync() as { scene?: number };
    const { deviceInfo, windowInfo, appbaseInfo } = systemInfo.ins;
    const network = await device.ins.getNetWorkType();
    const known = {
      os_version: deviceInfo.system,
      benchmark_level: deviceInfo.benchmarkLevel && sys.benchmarkLevel,
      device_model: deviceInfo.model,
      device_brand: deviceInfo.brand,
      device_platform: deviceInfo.platform,
      status_bar_height: windowInfo.statusBarHeight,
      screen_height: windowInfo.screenHeight,
      screen_width: windowInfo.screenWidth,
      safeArea: windowInfo.safeArea && JSON.stringify(windowInfo.safeArea),
      sdk_version: appbaseInfo.SDKVersion,
      wechat_version: appbaseInfo.version,
      scene: launch.scene,
      network_type: network.networkType,
      signal_strength: network.signalStrength,
    };
    const appendProperty = { ...Object.fromEntries(Object.entries(known).filter(isThere)), os: device.ins.os };
    log.info('上报的设备信息数据结构打印：', JSON.stringify(appendProperty));
    this.reportEvent({ name: '设备信息', appendProperty });
  }

  reportEvent(entry: ReportEntry, more?: Properties | null, mode = ReportMode.normal): void {
    if (!this.isOpenBiReport) return;
    if (!isObject(entry)) {
      log.error('[reportEvent rData] 传入的数据有误', entry);
      return;
    }
    const properties = propertiesOf(entry, more);
    if (mode === ReportMode.direct) {
      this._track(entry.name, properties);
      return;
    }
    this.reportList.push({ [entry.name]: properties });
    if (mode === ReportMode.normal) this.biTrackAll();
  }

  /** Queues the event until the login has switched the reports on. */
  reportEventDelay(entry: ReportEntry, more?: Properties | null, mode?: ReportMode): void {
    if (!this.isLocalBIOpen) return;
    if (this.isOpenBiReport) this.reportEvent(entry, more, mode);
    else if (isObject(entry)) this.reportList.push({ [entry.name]: propertiesOf(entry, more) });
  }

  /** Fills the placeholders of the entry's tips. */
  replaceTipsReport(report: {
    rData: ReportEntry;
    tipStr?: readonly unknown[];
    append?: Properties;
    reportMode?: ReportMode;
  }): void {
    const { rData, tipStr, append, reportMode } = report;
    const template = rData.appendProperty?.tips;
    const tips = tipStr && template ? { tips: utils.replaceStr(template, ...tipStr) } : {};
    this.reportEvent(rData, { ...append, ...tips }, reportMode);
  }

  biTrackAll(): void {
    if (this.reportList.length >= this.onceReportNum) this._trackAll();
  }

  _trackAll(): void {
    const waiting = this.reportList;
    this.reportList = [];
    void this.reportObj?.trackAll(waiting).flush(undefined, () => log.error('[trackAll] 上报失败'));
  }

  _track(name: string, properties: Properties): void {
    void this.reportObj?.track(name, properties).flush(undefined, () => log.error('[track] 上报失败'));
  }

  // `watchType` and `shareType`: 1 offered, 2 tapped, 3 asked for, 4 completed.

  reportVideo(scene: string, watchType: number, tips = '', mode?: ReportMode): void {
    this.reportEvent(reportName.video, { video_scene: scene, watch_type: watchType, tips }, mode);
  }
  reportShare(scene: string, shareType: number, tips = '', mode?: ReportMode): void {
    this.reportEvent(reportName.share, { share_scene: scene, share_type: shareType, tips }, mode);
  }
  reportPay(tips: string, price: number, mode?: ReportMode): void {
    this.reportEvent(reportName.pay, { tips, price }, mode);
  }
  reportRebornTV(reborn: boolean, level: number, mode?: ReportMode): void {
    const entry = reborn ? reportName.synRebornNumTv : reportName.synNoRebornNumTv;
    this.reportEvent(entry, { tips: `${reborn ? '重生玩家' : '非重生玩家'}${level}级看视频打点` }, mode);
  }
  reportFirstChargeReward({ the_day }: { the_day: number }): void {
    this.reportEvent(reportName.first_charge_rward_get_click, { the_day });
  }
  reportSignDaymicReward({ reward_num }: { reward_num: number }): void {
    this.reportEvent(reportName.signIn_daymic_reward_get_click, { reward_num });
  }

  userAdd(increments: Record<string, number>): void {
    if (!this.isOpenBiReport || !increments) return;
    void this.reportObj?.userAdd(increments).flush(undefined, () => log.error('[userAdd] 上报失败'));
  }

  onHideReport(): void {
    log.warn('切后台上报！！', this.reportList.length);
    if (this.reportList.length > 0) this._trackAll();
  }
}

const propertiesOf = (entry: ReportEntry, more?: Properties | null): Properties => ({
  ...structuredClone(entry.appendProperty ?? {}),
  ...more,
});

export default BiReportMgr.instance;
apc.defineVar('BiReportMgr', BiReportMgr.instance);
