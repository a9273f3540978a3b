// Texts shared by many screens.

export enum Grade {
  qingtong = '热血青铜',
  baiying = '勇敢白银',
  huangjin = '高贵黄金',
  bojin = '华丽铂金',
  zuanshi = '奢华钻石',
  xingyao = '辉煌星耀',
  king = '最强王者',
  kingOfKing = '荣耀王者',
}

export enum PromptText {
  MatchCease = '当前处于休赛期!\n去其他模式开始下一局吧!',
  Matching = '正在进入房间...',
  RoomMatch = '匹配玩家中，游戏马上开始...',
  NotEnoughMoney = '您当前的金币不足',
  MatchOvertime = '匹配已取消，请重新匹配',
  Bankrupt = '破产...',
  MatchBusy = '点击频繁!\n请稍后再试!',
  DoNotTouch = '操作过于繁忙!\n请稍后再试!',
  DailyGiftTips = '恭喜你获得,"1个记牌器"+"2000金币"!',
  DailyGiftGot = '您今日已经领取过了,明天再来领取吧!',
  DailyGiftAttend = '请关注Nuvo公众号!\n点击”在线游玩“进入游戏!',
  NoEnoughFuquan = '购买失败!\n请确认您的福券数量!',
  BuyShopSuccess = '购买成功!',
  NoTicket = '门票不足,是否观看视频获取门票？',
  PayTicket = '是否进入福券场？',
  GetTicket = '观看视频获取门票',
  NoLock = '还未解锁哦，去参加对局解锁吧',
  Playing = '正在对局中',
  noCoin = '豆子不足，去别的场次试试手气吧',
  moreCoin = '豆子过多，请到低倍场玩!',
  mistake = '发生异常',
  max = '房间人数已满',
}

const MODES = { Laizi: '癞子', Happy: '经典', Power: '体力赛', Blood: '血流' } as const;
const SHORT_MODES = { Four: '四人', ContinueBomb: '连炸' } as const;
const SHORT_LEVELS = {
  newplayer: '新手场',
  primary: '初级场',
  senior: '高级场',
  elite: '精英场',
  master: '大师场',
  superme: '至尊场',
} as const;
const LEVELS = {
  newplayer: '新手场',
  primary: '初级场',
  normal: '普通场',
  intermediate: '中级场',
  senior: '高级场',
  elite: '精英场',
  master: '大师场',
  starshine: '星耀场',
  superme: '至尊场',
} as const;

/** Creates names such as `Happy_senior`: "经典高级场". */
function roomLabels<M extends string, L extends string>(modes: Record<M, string>, levels: Record<L, string>) {
  const names = Object.entries<string>(modes).flatMap(([mode, word]) =>
    Object.entries<string>(levels).map(([level, end]) => [`${mode}_${level}`, word + end]),
  );
  return Object.fromEntries(names) as Record<`${M}_${L}`, string>;
}

export const LabelManage = {
  ...roomLabels(MODES, LEVELS),
  ...roomLabels(SHORT_MODES, SHORT_LEVELS),
  Rank: '排位场',
  Math_wan: '万',
  CashUnit: '元',
  ExchangeUnit: '福券',
  RandomCoin: '随机金币',
  NoLose: '免输',
  Double: '翻倍',
  RandomFuChuan: '随机福券',
  SuperDouble: '超级加倍',
  FirstLook: '优先看底牌',
  FreeBean: '免费游戏豆',
  FreeFuquan: '免费福券',
  WinDouble: '赢豆翻倍',
  MaxWin: '满额赢豆',
  DescibeTV: '观看完整视频，可获得',
  DescibeShare: '分享给好友，可获得',
  Reward: '奖励',
  Coin: '游戏豆',
  Coin2: '豆子',
  FuQuan: '福券',
  RememberCard: '记牌器',
  PhoneCard: '话费卡',
  matchTick: '比赛场门票',
  normalTick: '门票',
  Phone: 'iphone11',
  Diamond: '钻石',
  WelcomeGet: '恭喜获得:',
  LuckyboxDesTV: '观看完整视频可领取奖励',
  LuckyboxDesShare: '分享给好友可领取奖励',
  normal_desribe_one: '观看完整视频，可获得: ',
  normal_desirbe_two: '观看完整视频，下一局可获得: ',
  resprop_one: '记牌器开始',
  nowDouble: '本局赢钱翻倍',
  nowNoLose: '本局免输',
  nextDouble: '下一局赢钱翻倍',
  nextNoLose: '下一局免输',
};

/** Names of the room levels, by the last digit of the game type. */
export const LevelName: readonly string[] = Object.values(SHORT_LEVELS);

/** Names of a mode's six rooms, by the last digit of the game type. */
const roomNames = (mode: keyof typeof MODES | keyof typeof SHORT_MODES): string[] =>
  (Object.keys(SHORT_LEVELS) as (keyof typeof SHORT_LEVELS)[]).map((level) => LabelManage[`${mode}_${level}`]);

/** @outside */
export const HappyGameName = roomNames('Happy');
export const PowerGameName = roomNames('Power');
/** @outside */
export const WildGameName = roomNames('Laizi');
/** @outside */
export const newWildGameName = Object.values(SHORT_LEVELS).map((level) => `天地癞子${level}`);
export const BloodGameName = roomNames('Blood');
/** @outside */
export const fourGameName = roomNames('Four');
/** @outside */
export const ContinueBombGameName = roomNames('ContinueBomb');

export enum InGameLabel {
  standby = '准备',
  calldz = '叫地主',
  grabdz = '抢地主',
  nocall = '不叫',
  nograb = '不抢',
  double = '加倍',
  superdouble = '超级加倍',
  nodouble = '不加倍',
  noout = '不出',
  one_score = 'X1',
  two_score = 'X2',
  three_score = 'X3',
}

/** @outside */
export enum ShopSence {
  shop = '商城',
  reward = '奖品兑换',
  exchange_phonecard1 = '10元话费卡',
  exchange_phonecard2 = '30元话费卡',
  exchange_phonecard3 = '50元话费卡',
  /** Followed by the name of the prize. */
  exchange_success_frist = '您成功兑换了',
  exchange_success_late = ',奖励将在24小时内到账',
  phonecard = '话费卡',
  notExchange = '兑换失败，您的福券不足',
  notMatchExchange = '兑换失败，您的话费卡道具不足',
  oil = '食用油',
  zhazhiji = '九阳榨汁机',
}

/** By title level minus 1. */
export const titleName: readonly string[] = (
  '包身工 短工 长工 中农 富农 掌柜 商人 小财主 大财主 县尉 县丞 县令 通判 主事 知府 员外郎 郎中 侍郎 巡抚 总督 尚书 ' +
  '大学士 中书令 尚书令 太保 太傅 太师 三等伯 二等伯 一等伯 三等侯 二等侯 一等侯 辅国公 镇国公 郡王 亲王 至尊 斗神'
).split(' ');
