export const ServerType = { WX_TEST: 0, WX_ONLINE: 1, TEST_SLOW: 2 } as const;
export type ServerType = (typeof ServerType)[keyof typeof ServerType];

export enum PlathfromGametype {
  WEIXIN = 'wechatminigame',
  QQ = 'qqminigame',
  OPPO = 'oppominigame',
  HUAWEI_MINI = 'huaweiminigame',
  XIAOMI_MINI = 'xiaomiminigame',
  WEB_MOBILE = 'web_mobile',
  ACE_WEB_MOBILE = 'AISI',
  KSONG = 'kg',
  STEAM = 'steam',
}
