import type { LoginRecord, ServerConfig, ShareScene } from '#protocol/webApi.ts';
import { isNewYear } from './activities/newYear.ts';
import { membershipOf, trialHasEnded } from './calls/membership.ts';
import { shuffleOffer } from './daily/shuffle.ts';
import { secondsOfGift, welcomeBack } from './extras/returnGift.ts';
import { isFirstChargeOpen, isFlashSaleOpen } from './offers/packs.ts';
import type { Player } from './player.ts';
import { redPacketStatus, welfareOf } from './social/index.ts';

declare global {
  interface AccountSections {
    /** Settings that the client stores on the server, by key. */
    settings: ServerConfig['settings'];
  }
}

/** The same picture and text are shared on every occasion. */
const CARD: ShareScene = {
  path: ['card'],
  text: ['card'],
  settings: { type: 1, info: { 999: [{ pathIndex: 0, textIndex: 0 }] } },
};
/** Occasions for which the client looks up a share card. */
const OCCASIONS = 'normal luckyDraw inviteFriend taskInvite skinRed noLoss skyWildPoker friendRoom meetGift';
const SHARES: ServerConfig['shareSetting']['settings'] = {
  pic: { card: 'card.png' },
  text: { card: '来豆豆村斗地主，赢大量游戏豆' },
  list: Object.fromEntries(OCCASIONS.split(' ').map((occasion) => [occasion, CARD])),
};

/** What the client gets with every web login: the player, feature switches, and the address of the game server. */
export function loginRecord(player: Player, host: string): LoginRecord {
  welcomeBack(player);
  const profile = player.data('profile');
  const { key, quickKey } = player.data('session');
  return {
    mkey: key,
    session_key: key,
    openid: String(player.uid),
    versionShield: 0,
    iShield: 0,
    redirectMini: 0,
    info: {
      uid: player.uid,
      uname: profile.name,
      uface: profile.face,
      oldface: '',
      usex: profile.sex,
      puid: profile.account,
      pamt: player.data('payments').yuan,
      vip: membershipOf(player),
      certification: 1,
      experience: { status: 0 },
      grow: 1,
      freeLoginKey: quickKey,
    },
    act: {
      welfare: welfareOf(player),
      subscribe: [],
      loginTimes: profile.loginsToday,
      authorize: 1,
      shareRedPacket: redPacketStatus(player),
      vipTips: trialHasEnded(player) ? 1 : 0,
      distributeOpen: 0,
    },
    serverCfg: serverConfig(player, host),
  };
}

function serverConfig(player: Player, host: string): ServerConfig {
  const address = { svip: `ws://${host}/game`, svport: Number(host.split(':').at(-1)) || 80 };
  return {
    host: address,
    gjhost: address,
    cardhost: address,
    matchhost: address,
    simulatehost: address,
    settings: player.data('settings'),
    share: { setting: [], shareAddress: `http://${host}/` },
    shareSetting: { url: '', settings: SHARES },
    cfgNew: `http://${host}/settings.json`,
    cfg: '',
    bi: { open: 1, onceReportNum: 5 },
    dot: { isOpen: '1', num: 30 },
    ad: {
      banner: 0,
      lattice: 0,
      openScreenOpen: 0,
      adIntervalTime: 0,
      interstitial: 0,
      refresh: 0,
      bannerCd: 0,
    },
    act: {
      skyWildActiveShow: 1,
      firstPayNew: { open: isFirstChargeOpen(player) ? 1 : 0, status: 0 },
      limitSale: isFlashSaleOpen(player) ? 1 : 0,
      freeGift: 1,
      freeRedpacket: 1,
      lottery: 1,
      recurrence: secondsOfGift(player) > 0 ? 1 : 0,
      springWelfare: isNewYear(player.server.clock.now()) ? 1 : 0,
      invertOpen: 1,
      shuffle: shuffleOffer(player),
      vwSign: { status: 1, res: { appid: '', path: '', gameid: 0, icon: '', img: '' } },
      qun: {},
      firstPayOpen: 0,
      firstPaySetting: 0,
      skyWildPopShow: 0,
      newyearOpen: 0,
    },
    powerShow: 1,
    manorOpen: 1,
    continueBombOpen: 1,
    liveOpen: 0,
    friendsClose: 0,
    hideAdvertPfid: 0,
    newerGuideType: 10,
    mendGType: 3,
    gameTypeGuide: [0, 0],
    payNewType: [0, ''],
    powerLevel: 0,
    skyWildGuideShow: 0,
    entityOpen: 0,
    newPlayerWelfareOpen: 0,
    customerCloseOpen: 0,
    matchOpen: 0,
    shengguan: 0,
    isFirstToManor: 0,
  };
}
