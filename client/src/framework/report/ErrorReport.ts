import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { dotQuery } from '../../net/http/signatures.ts';
import { device } from '../sdk/device/device-entry.ts';

export interface ErrorInput {
  /** Where the error was seen: 1 client or host, 2 web API, 3 game server. */
  portType: number;
  /** 1 ads, 2 payment, 3 login and connection, 4 assets. */
  moduleType?: number;
  errCode?: number | string;
  adOrigin?: number;
  payOrigin?: number;
  otherData?: string;
}

export const ErrorReport = {
  customErrCode: {
    noWxCode: 2001,
    noPassPHP: 2002,
    socketFail: 2003,
    handShakeFail: 2004,
    timeOutUserInfo: 2005,
    timeOutLoginParam: 2006,
  },
  /** Channels and stores. */
  origin: {
    vivoAd: 1,
    wxmini: 2,
    vivo: 3,
    oppo: 4,
    oppoAd: 5,
    xiaomi: 6,
    huawei: 7,
    tovrak: 8,
    tovrakExpress: 9,
    ios: 10,
    qqmini: 11,
    oppomini: 12,
    huaweimini: 13,
    xiaomimini: 14,
    wx: 15,
    qq: 16,
  },
  adOrigin: { BUAd: 17, GDTAd: 18, KSAd: 19, Admob: 20, GoogleAd: 21 },

  /** Sends a record at once, without waiting for a reply. */
  async sendErrorDot(input: ErrorInput): Promise<HttpReply> {
    const { sign, num } = dotQuery();
    const { networkType } = await device.ins.getNetWorkType();
    const record = {
      pfid: game.PFID,
      usid: game.USID,
      uid: user.uid || '',
      gameid: game.GAMEID,
      type: input.portType,
      subType: input.moduleType ?? '',
      code: input.errCode || '',
      version: game.VERSION,
      openid: sys.session || '',
      device: sys.Model || '',
      loginType: user.getLoginOrigin() || '',
      os: device.ins.os || '',
      adType: input.adOrigin ?? 0,
      payOrigin: input.payOrigin ?? 0,
      network: networkType || '',
      data: input.otherData ?? '',
    };
    return TovrakHttp.send('ma', { sign, m: 'dot', a: 'errorDot', num }, record);
  },
};
