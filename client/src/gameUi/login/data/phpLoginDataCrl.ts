// Applies the reply of the web login to all models. Fields that are missing in the reply stay unchanged.

import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { copyProp } from '#client/framework/shared/utils/records.ts';
import type { Address, LoginRecord, ServerConfig } from '#protocol/webApi.ts';
import { cloudMgr } from '../../../common/cloundSetting/CloudSettingMgr.ts';
import { isThisPfid } from '../../../common/mod/functions/screens.ts';
import { ModData } from '../../../common/mod/LobbyState.ts';
import { shareCfg } from '../../../common/ShareCfgMgr.ts';
import { ConfigMgr } from '../../../config/ConfigMgr.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import { WITHOUT_VIDEOS } from '../../../framework/sdk/base/enums/type.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { SocketKey, socketUtilsOld } from '../../../net/websocket/SocketUtils.ts';
import type { ShowOptions } from './LoginData.ts';

declare global {
  interface HubEvents {
    /** Another account has logged in on this device. */
    ONLINE_SERVER_REPLY: [];
  }
}

type Parts<T> = { [K in keyof T]?: T[K] extends object ? Parts<T[K]> : T[K] };
type Config = Parts<ServerConfig>;

/** Sets the fields that have a value. */
const take = <T extends object>(target: T, values: { [K in keyof T]?: unknown }): void => copyProp(values, target);

export class phpLoginDataCrl {
  /** The host's data about the player. */
  LoginInfo: object | null = null;
  /** How the host opened the game. */
  appOpenInfo: ShowOptions | null = null;
  dataCache: LoginRecord | null = null;

  parseSystemData({ dt }: HttpReply): void {
    const { mkey, session_key } = dt.res as LoginRecord;
    take(sys, { session: mkey, session_key });
  }

  parseUserData({ dt }: HttpReply): void {
    const res = dt.res as LoginRecord;
    const config = res.serverCfg as Config;
    this.dataCache = res;
    this.takePlayer(res, config);
    this.takeShares(config);
    this.takeSwitches(res, config);
    cloudMgr.syncSetting(res.serverCfg.settings);
    this.takeServers(config);
    this.rememberAccount();
    this.takeSex();
    this.takeGroup(config);
    take(ConfigMgr.serverCfg, { cfg: config.cfg, cfgNew: config.cfgNew });
    this.startReports(config);
    take(ModData.xipaiData, { freeCount: config.act?.shuffle?.surplusTimes, price: config.act?.shuffle?.price });
  }

  private takePlayer({ openid, info, act }: Parts<LoginRecord>, config: Config): void {
    const { uid, uname, usex, uface = '', oldface, vip, pamt, puid } = info ?? {};
    take(user, {
      openId: openid,
      uid,
      uname,
      usex,
      uface,
      oldface,
      uvip: vip?.vlevel,
      uvipExpire: vip && serverNow() + 1000 * (vip.end ?? 0),
      pamt,
      puid,
      welfare: act?.welfare,
      phpSubscrite: act?.subscribe,
      dayLoginTimes: act?.loginTimes,
      needShareCount: config.share?.setting,
      vwSign: config.act?.vwSign,
    });
  }

  private takeShares({ shareSetting }: Config): void {
    const { pic, text, list } = shareSetting?.settings ?? {};
    take(shareCfg, { pic, text, cfg: list, urlPrefix: shareSetting?.url });
  }

  private takeSwitches(res: Parts<LoginRecord>, config: Config): void {
    const { act = {} } = config;
    take(SwitchControl, {
      varsionShield: res.versionShield,
      redirectMini: res.redirectMini,
      iosShield: res.iShield,
      authorize: res.act?.authorize,
      skyShareRed: res.act?.shareRedPacket ?? 0,
      distributeOpen: res.act?.distributeOpen,
      vipTips: res.act?.vipTips,
      firstPayOpen: act.firstPayOpen,
      newFirstPayOpen: act.firstPayNew?.open,
      newFirstPayStatus: act.firstPayNew?.status,
      flashSaleOpen: act.limitSale,
      firstPayData: act.firstPaySetting,
      skyWildActiveShow: act.skyWildActiveShow,
      skyWildPopShow: act.skyWildPopShow,
      freeGift: act.freeGift,
      freeRedpacket: act.freeRedpacket,
      lottery: act.lottery,
      returnGift: act.recurrence,
      newYearsDayOpen: act.newyearOpen,
      invertOpen: act.invertOpen,
      springWelfare: act.springWelfare,
      xipaiOpen: act.shuffle?.status,
      adverOpen: config.ad,
      powerShow: config.powerShow,
      powerLevel: config.powerLevel,
      skyWildGuideShow: config.skyWildGuideShow,
      entityOpen: config.entityOpen,
      newPlayerWelfareOpen: config.newPlayerWelfareOpen,
      customerCloseOpen: config.customerCloseOpen,
      friendsClose: config.friendsClose,
      matchOpen: config.matchOpen,
      liveOpen: config.liveOpen,
      shengguan: config.shengguan,
      newerGuideType: config.newerGuideType,
      manorOpen: config.manorOpen,
      continueBombOpen: config.continueBombOpen,
      isFirstToManor: config.isFirstToManor,
      dayFastCrl: config.mendGType || 1,
      newIosMiniGamePayOpen: config.payNewType,
      gameTypeGuide: config.gameTypeGuide ?? [0, 0],
      hideAllAdvert: config.hideAdvertPfid === 1 || isThisPfid(WITHOUT_VIDEOS),
    });
    if (SwitchControl.isReviewed) SwitchControl.manorOpen = 0;
    SwitchControl.checkPrefernOpen();
  }

  private takeServers(config: Config): void {
    const { gjhost, cardhost, matchhost, simulatehost } = config;
    take(sys, { Host: config.host?.svip });
    const set = (key: SocketKey, address: Parts<Address> | undefined): void => {
      const socket = socketUtilsOld.getSocketConfig(key);
      if (socket) take(socket, { host: address?.svip, port: address?.svport && String(address.svport) });
    };
    set(SocketKey.synthesis, gjhost);
    set(SocketKey.card, cardhost);
    set(SocketKey.match, matchhost);
    set(SocketKey.manor, simulatehost);
    set(SocketKey.manordev, simulatehost);
  }

  private rememberAccount(): void {
    const { uid } = user;
    const last = Number(storage.get('UID'));
    if (last && last !== uid && game.SERVERTYPE === ServerType.WX_ONLINE) events.emit('ONLINE_SERVER_REPLY');
    storage.set('UID', uid!);
  }

  /** Applies the gender that the player has chosen. */
  private takeSex(): void {
    const chosen = storage.get('sexStorage');
    if (chosen !== '' && chosen !== null && chosen !== undefined) user.usex = Number(chosen);
  }

  private takeGroup({ act }: Config): void {
    const { id, sourceUrl } = act?.qun ?? {};
    const isShow = Object.keys(act?.qun ?? {}).length > 0;
    Object.assign(ModData.communicationDt, { isShow, ...(isShow && { id, sourceUrl }) });
  }

  private startReports({ bi }: Config): void {
    if (!bi?.open) return;
    BiReportMgr.isOpenBiReport = bi.open === 1;
    BiReportMgr.onceReportNum = bi.onceReportNum || 1;
    BiReportMgr.initEvent();
    BiReportMgr.biTrackAll();
  }
}

export const webLogin = new phpLoginDataCrl();
