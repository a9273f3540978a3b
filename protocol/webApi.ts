// The types of the web API: parameters and reply of each call, for client and server.
//
// A call is named by its route, without the module "mobileuser". Where a route has several steps, the name of the step, which
// is the first parameter, follows after a space. Amounts are numbers, never texts.

/** 1 is true, 0 is false. */
export type Flag = 0 | 1;

/** An item and its amount. `type`: 4 or absent an item, 1, 2, 3, 7 a skin, 5 a hero card, 6 a set of hero cards. */
export interface Item {
  id: number;
  num: number;
  type?: number;
}

/** Like `Item`, in calls that name the id `tid`. */
export interface Gift {
  tid: number;
  num: number;
  type?: number;
}

/**
 * `rtp`: 1 beans, 2 coupons, 3 a prop by `tid` (1 card counter, 2 double card, 3 no-loss card, 4 landlord first, 5 look
 * at the bottom cards, 6 super double), 4 the same or, without `tid`, membership, 5 match ticket, 6 by `tid` (1 lottery
 * ticket, 2 card counter, 3 super double, 4 beans), 50 beans.
 */
export interface Gain {
  rtp: number;
  tid?: number;
  num: number;
}

/** A product that is sold for yuan. Orders name its `id`. */
export interface Goods {
  id: number;
  /** Product of the App Store. */
  applecfg: string;
  /** Price without the discount. */
  origin?: number;
  /** In tenths: 8 is 80 %; 0 none. */
  discount?: number;
}

/** A bonus on purchases: `type` 1 for members, 2 for nobles; `rate` in hundredths of a percent. */
export interface Bonus {
  type: number;
  rate: number;
  level: number;
}

/** `status`: a `RewardStatus`. */
export interface Task {
  id: number;
  status: number;
  tips: string;
  /** How much is done. */
  finish: number;
  /** How much has to be done. */
  num: number;
  reward: Gift[];
}

export interface Vip {
  /** -1 none, 0 week, 1 month, 2 quarter card. */
  vlevel: number;
  /** Seconds left. */
  end: number;
}

/** [grade 1 to 8, sub-grade, stars] */
export type Grade = [number, number, number];

export interface Address {
  /** The whole WebSocket address. */
  svip: string;
  svport: number | string;
}

/** What the client stores on the server with `updateCloud`. A missing key keeps the client's default. */
export interface CloudSettings {
  lastGameType?: { gt: number; date: string };
  /** "1" the last game was a stamina challenge, "0" not, "-1" reset. */
  isEyMode?: string;
  chatTips?: Flag;
  camera?: { scale: number; pos: { x: number; y: number } };
  dress?: Record<string, boolean>;
  firstGoManor?: number;
  dayGoManor?: { isNewPlayer: boolean; data: string };
  dayGoGame?: { data: string };
  gameCircle?: { date: string; isClick: boolean };
  gameTypeGuide?: { gametype: number; updateTag: number };
}

/** The reply to a successful web login (status 0). */
export interface LoginRecord {
  /** Session key: in every address and in the login to the game server. */
  mkey: string;
  session_key: string;
  openid: string;
  /** 1 review mode: no purchases, activities, farm. `iShield` the same on iOS. */
  versionShield: Flag;
  iShield: Flag;
  redirectMini: number;
  info: {
    uid: number;
    uname: string;
    uface: string;
    oldface: string;
    /** 1 is male. */
    usex: number;
    puid: string;
    /** How many yuan the player has paid in all. */
    pamt: number;
    vip: Vip;
    /** 0: the player hasn't entered the real name yet. */
    certification: Flag;
    experience: { status: number };
    /** 0: the player is a minor, so payments are checked. */
    grow: Flag;
    /** Key for the next quick login. */
    freeLoginKey: string;
  };
  act: {
    /** For each kind of gift: 1 if the player has taken it. */
    welfare: Record<1 | 2 | 3, Flag>;
    subscribe: { template: string; status: number }[];
    loginTimes: number;
    authorize: Flag;
    shareRedPacket: number;
    vipTips: Flag;
    distributeOpen: Flag;
  };
  serverCfg: ServerConfig;
}

export interface ServerConfig {
  host: Address;
  gjhost: Address;
  cardhost: Address;
  matchhost: Address;
  simulatehost: Address;
  settings: CloudSettings;
  share: { setting: { num: number }[]; shareAddress: string };
  shareSetting: {
    /** Folder of the pictures. */
    url: string;
    settings: { pic: Record<string, string>; text: Record<string, string>; list: Record<string, ShareScene> };
  };
  /** Address of the remote settings. */
  cfgNew: string;
  cfg: string;
  bi: { open: number; onceReportNum: number };
  /** `isOpen` "0": no tracking points are sent. `num`: how many are sent at once. */
  dot: { isOpen: string; num: number };
  ad: {
    banner: Flag;
    lattice: Flag;
    openScreenOpen: Flag;
    advertisers?: Record<'banner' | 'inspire' | 'openScreen', { provider: 'c' | 't' | 'k' | 'g' }[]>;
    adIntervalTime: number;
    interstitial: number;
    refresh: number;
    bannerCd: number;
  };
  act: {
    firstPayNew: { open: Flag; status: number };
    limitSale: Flag;
    skyWildActiveShow: Flag;
    freeGift: Flag;
    freeRedpacket: Flag;
    lottery: Flag;
    recurrence: Flag;
    invertOpen: Flag;
    springWelfare: Flag;
    shuffle: { status: Flag; surplusTimes: number; price: number };
    vwSign: { status: Flag; res: { appid: string; path: string; gameid: number; icon: string; img: string } };
    qun: { id?: string; sourceUrl?: string };
    firstPayOpen: Flag;
    firstPaySetting: number;
    skyWildPopShow: Flag;
    newyearOpen: Flag;
  };
  powerShow: Flag;
  manorOpen: Flag;
  continueBombOpen: Flag;
  liveOpen: Flag;
  friendsClose: Flag;
  hideAdvertPfid: Flag;
  /** The game type of a new player's first quick start; 10 for none. */
  newerGuideType: number;
  mendGType: number;
  gameTypeGuide: [number, number];
  payNewType: [number, string];
  powerLevel: number;
  skyWildGuideShow: Flag;
  entityOpen: Flag;
  newPlayerWelfareOpen: Flag;
  customerCloseOpen: Flag;
  matchOpen: Flag;
  shengguan: Flag;
  isFirstToManor: Flag;
}

export interface ShareScene {
  path: string[];
  text: string[];
  settings: { type: number; info: Record<string, { pathIndex: number; textIndex: number }[]> };
}

export interface HallData {
  user: { chip: number; redpacket: number; xlcoin: number; grade: Grade; vip: Vip };
  /** 0: no red point. */
  redPoint: Record<
    | 'luckyTrun'
    | 'newSign'
    | 'task'
    | 'mail'
    | 'hallWelfare'
    | 'regSign'
    | 'vipReward'
    | 'laiziTaskCount'
    | 'bounsLottery'
    | 'firstPay'
    | 'firstPayNew'
    | 'invert'
    | 'ripeFields',
    number
  > & { /** [returning player's gift, seconds left] */ recurrence: [number, number] };
  ac: {
    combine: number;
    inspectVip: Flag;
    popControl: { luckyTurn: number; invite: number };
    /** The new-year gift, which can also begin and end between two logins. */
    springWelfare?: Flag;
  };
  season: {
    season: number;
    date: string;
    tips: string;
    /** By grade, from the lowest; `rtp` 1 beans, 2 coupons. */
    reward: Record<number, { rtp: number; bouns: number }[]>;
  };
  /** Today's remaining free shuffles. */
  shuffle?: { surplusTimes: number; price: number };
  horseLamp: string[];
  moreGame: { gameid: number; appid: string; icon: string; path: string }[];
}

export interface VipCard extends Goods {
  vlevel: number;
  /** The `RewardStatus` of today's reward; `None` without the card. */
  status: number;
  surplus: number;
  use: number;
  rewardTips: { fisrt: number; day: number; all: number };
  iconNew: { icon: string; text: string }[];
  reward: Item[];
  icon: { icon: string; text: string }[];
  tips: string[];
  continueMonth: { use: number; id: number; applecfg: string };
}

export interface Mail {
  id: string;
  title: string;
  con: string;
  time: string;
  /** "1": the player has read it. */
  read: string;
  /** "1": the player has claimed the reward. */
  isreward: string;
  reward: (Item & { tid?: number; additionalTag?: string })[];
}

export interface Ranked {
  uid: number;
  /** Place from 1; 0 if the player isn't listed. */
  rank: number;
  nickname: string;
  faceUrl: string;
  headDecorate: number;
  passport: number;
  skin: number;
  card: { id: number; level: number };
}

/** What a leaderboard shows for a player: beans, or the ranked grade, or the title. */
export type RankFigures = { chip: number } | { grade: number; subgrade: number; star: number } | TitleFigures;
export interface TitleFigures {
  titlelevel: number;
  titleimprint: number;
}

type Packs<T> = Record<number, T[]>;

/** `send`: the parameters after the step's name. `get`: the payload of the reply; `null` if the code says everything. */
interface Call<Send extends unknown[], Get> {
  send: Send;
  get: Get;
}

/** Calls that answer `{code: 200, message, data}` inside `data`, by route and step. */
export interface WebCalls {
  // Session and profile
  'authorize init': Call<[], { reward: Gain[] }>;
  'authorize reward': Call<[], Gain[]>;
  'cerficate init': Call<[], { reward: { num: number }[] }>;
  'cerficate reward': Call<[name: string, card: string, time: number, sign: string], null>;
  granted: Call<[id: string], Flag>;
  'VizWx.setting': Call<[settings: string], null>;
  'VizWx.getInfo': Call<
    [uid: number],
    {
      userinfo: {
        uid: number;
        uname: string;
        uface: string;
        usex: number;
        headDecorate: number;
        chip: number;
        redpacket: number;
        grade: Grade;
        titleLevel: number;
        titleName: string;
        totalPlay: number;
        /** Share of won games, 0 to 1. */
        winRate: number;
        topconwin: number;
        vip: Vip;
      };
      playinfo: { spring: number; bouns: number; boom: number; win: number };
      tool: { boom: number; slipper: number; egg: number; flower: number };
    }
  >;
  /** Called after a payment. */
  'VizWx.getUserInfo': Call<[], null>;
  'VizWx.face init': Call<[], { origin: string; take_id: number; list: { id: number; img: string }[] }>;
  'VizWx.face change': Call<[id: number], string>;
  'accusation init': Call<[], { options: { tips: string; type: number }[] }>;
  'accusation report': Call<[uid: number, type: number, text: string], null>;
  'VizWx.getMail': Call<[], Mail[]>;
  'VizWx.read': Call<[ids: string], null>;
  'VizWx.delMail': Call<[ids: string], null>;
  'VizWx.mailReward': Call<[id: string, phone?: string], Item[]>;
  'VizWx.allMailReward': Call<[], Item[]>;
  'VizWx.wordRank': Call<
    [board: number, page: number, size: number, titles: Flag],
    {
      endTime: string;
      myRank: Ranked & { rankInfo: RankFigures };
      pageInfo: { currentPage: number; pageSize: number; pageCount: number };
      seasonTips: { season: number; endtTime: string; reward: { titlelevel: number; reward: number[][] }[] } | [];
      list: ({ userinfo: Ranked } & RankFigures)[];
    }
  >;

  // Lobby
  'VizWx.init': Call<[], HallData>;
  'VizWx.hallWelfare': Call<[], Flag>;
  /** Called when the farm starts. */
  'VizWx.mnInit': Call<[], null>;
  'VizWx.roomAct': Call<[], { act: { inspectVip: Flag } }>;
  'shuffle shuffle': Call<[], null>;

  // Shop
  'vizShop init': Call<
    [],
    {
      coin: ShopPack[];
      diamond: ShopPack[];
      coinAdd: Bonus | null;
      diamondAdd: Bonus | null;
      /** Gold bars (10003) and paper money (10000) for diamonds. */
      goldExchange: DiamondOffer[];
      paperExchange: DiamondOffer[];
    }
  >;
  /** The farm's currencies for yuan. */
  'vizShop paperCoin': Call<[], ShopPack[]>;
  'vizShop goldCoin': Call<[], ShopPack[]>;
  /** The farm's currencies in packs with extra items. */
  'vizShop farmPackages': Call<[currency: number], FarmPackage[]>;
  'vizShop mnExchange': Call<[kind: number, offer: number], Gift>;
  'vizShop recommend': Call<[missing: number], { id: number; use: number; reward: number; applecfg: string }>;
  'vizShop skin': Call<
    [kind: number],
    { id: number; name: string; tips: string; price: number; origin: number; discount: number; status: Flag }[]
  >;
  /** Code 201: the player has too few diamonds. The payload is a pack that has enough. */
  'vizShop buySkin': Call<
    [kind: number, id: number],
    { id: number; use: number; reward: number; applecfg: string } | null
  >;
  'VizWx.vipInfoNew': Call<[], VipCard[]>;
  'VizWx.vipReward': Call<[card: number], (Item & Gain)[]>;
  'inspectVip init': Call<[], { reward: { tips: string[]; inspect: Flag } }>;
  'inspectVip reward': Call<[], null>;
  'VizWx.exchangeInitNew': Call<
    [],
    {
      id: number;
      name: string;
      use: number;
      dayLimit: number;
      surplus: number;
      needMobile: Flag;
      needAddress: Flag;
      reward: { rtp: number }[];
    }[]
  >;
  'VizWx.exchangeRoomInit': Call<
    [prop: number],
    { id: number; name: string; use: number; reward: { tid: number }[] }[]
  >;
  'VizWx.exchangeNew': Call<
    [one: number, offer: number, phone?: string, name?: string, address?: string],
    { rtp: number; num: number }[]
  >;
  'VizWx.exchangeLog': Call<[], { rtp: string; toolid: number; bouns: number; status: string; time: string }[]>;
  'cdk reward': Call<[code: string, time: number, sign: string], { rtp: number; num: number }[]>;

  // Calls that no screen makes yet
  'vizShop card': Call<[], unknown>;
  'vizShop hero': Call<[], unknown>;
  'vizShop buyHero': Call<[id: number], unknown>;
  'firstPay newInit': Call<[], unknown>;
  'firstPay newReward': Call<[], unknown>;
  'vizShop firstPayInfo': Call<[], unknown>;
  'vizShop firstPayReward': Call<[value: unknown], unknown>;
  'vizShop mnFirstPay': Call<[], unknown>;
  'vizShop getMoniFpReward': Call<[value: unknown], unknown>;
  'prevent prevent': Call<[unknown, unknown, unknown, unknown], unknown>;
  'VizWx.vipShop': Call<[], unknown>;
  'VizWx.exchangeBill': Call<[item: number, phone: string], unknown>;
  'VizWx.starRank': Call<[unknown, unknown], unknown>;
  'VizWx.monthRank': Call<[unknown, unknown], unknown>;
  'VizWx.seasonRank': Call<[unknown, unknown], unknown>;
  'VizWx.matchNotice': Call<[unknown, unknown], unknown>;

  // Offers
  'vizShop vizMnFirst': Call<
    [],
    {
      currentDate: number;
      status: number;
      /** 0 not bought yet, 1 still to come, 2 claimable, 3 claimed. */
      reward: { status: number; reward: { id: number; type: number; cnt: number }[] }[];
      tool: { price: number; id: number; applecfg: string };
    }
  >;
  /** Boxes among the rewards are replaced by their content. */
  'vizShop vizMnFirstReward': Call<[day: number], Item[] | null>;
  'vizShop limitSale': Call<
    [],
    {
      surplus: number;
      status: Flag;
      info: {
        originPrice: number;
        price: number;
        toolId: number;
        applecfg: string;
        reward: (Item & { expire: number })[];
      };
      add: Bonus | null;
    }
  >;
  'vizShop playGift': Call<
    [gameType: number, baseScore: number],
    { data: (Goods & { tips: number; use: number; reward: Gift[] })[]; add: Bonus | null }
  >;
  'preference dayInit': Call<
    [],
    {
      data: {
        price: number;
        origin: number;
        isbuy: Flag;
        /** `status`: 0 done, 1 now, 2 locked. */
        list: (Goods & { price: number; status: number; reward: Gain[] })[];
      }[];
      add: Bonus | null;
    }
  >;
  'preference bankrupt': Call<
    [gameType: number, baseScore: number],
    {
      id: number;
      price: number;
      originPrice: number;
      originHidden: Flag;
      discount: number;
      discountRate: string;
      applecfg: string;
      reward: { num: number }[];
      add: Bonus | null;
    }
  >;
  'preference returnSend': Call<
    [baseScore: number, lost: number],
    { id: number; price: number; applecfg: string; reward: { num: number }[] }
  >;
  'VizWx.shortageTips': Call<
    [gameType: number, baseScore: number],
    {
      saveBox: number;
      /** `count`: how many are left today. */
      video: { videoCoin: number; count?: number };
      giftList: (Goods & {
        type: number;
        price: number;
        reward: { num: number }[];
        status: Flag;
        ispay: Flag;
        desc: string;
      })[];
    }
  >;
  'vizShop exchangeXlCoinInit': Call<
    [],
    { info: Packs<{ id: number; coin: number; xlcoin: number; maxTimes: number; surplus: number }> }
  >;
  'vizShop exchangeXlCoin': Call<[gameType: number, id: number], null>;
  'vizShop xlBankruptGiftInit': Call<
    [],
    { info: Packs<{ id: number; diamond: number; xlcoin: number; rate: string }> }
  >;
  'vizShop xlBankruptGift': Call<[gameType: number, id: number], null>;
  'vizShop toolGift': Call<[], (Goods & { use: number; reward: (Item & { type?: number })[] })[]>;

  // Activities
  'vizLuckyTrun init': Call<
    [],
    {
      maxTimes: number;
      free: number;
      multipleArr: { cond: number; multiple: number; multipleCond: number };
      reward: { name: string; rtp: number; tid: number }[];
    }
  >;
  'vizLuckyTrun draw': Call<[one: number], { id: number; rtp: number; tid: number; bouns: number; multiple: number }>;
  'vizLuckyTrun reward': Call<[zero: number, multiple: Flag], { reward: { bouns: number } }>;
  'bounsLottery init': Call<
    [],
    { reward: { tid: number; rate: number; num: number }[]; surplusTimes: number; maxTimes: number }
  >;
  'bounsLottery reward': Call<[], { id: number; tid: number; recv: number }>;
  'newTask lzTask': Call<[], { startTime: string; endTime: string; task: Task[] }>;
  'newTask lzReward': Call<[id: number], Gain[]>;
  'springWelfare init': Call<
    [],
    {
      status: number;
      /** Seconds since 1970. */
      timeBet: [start: number, end: number];
      task: { tips: string; finish: number; num: number }[];
      reward: { type: number; tid: number }[];
    }
  >;
  'springWelfare reward': Call<[], Gift[]>;
  'freeGift init': Call<
    [],
    { surplusTimes: number; currentRate: number; reward: (Gift & { rate: number; status: number })[] }
  >;
  'freeGift reward': Call<[], { reward: Gift[]; reset: Flag }>;
  'freeRedPacket init': Call<[], { redpacket: string; surplusTimes: number; tips: string }>;
  'freeRedPacket reward': Call<[], Gift>;
  'distribute init': Call<
    [],
    {
      rankList: { date: string; list: { name: string; rank: number }[] };
      rankReward: { reward: { num: number }[] }[];
      yesterday: { code: string; rank: number; status: Flag };
      today: { code: string };
    }
  >;
  'distribute reward': Call<[], Gain[]>;
  'distribute rankReward': Call<[prize: number], Gain[]>;
  'invert init': Call<
    [],
    {
      timeBet: [string, string];
      list: { reward: Gift[]; price: number; status: number; days: number; giftid: number; applecfg: string }[];
      add: Bonus | null;
    }
  >;
  'invert sensitize': Call<[product: number], null>;
  'invert reward': Call<[product: number], Gift[]>;
  'vizRecurrence init': Call<[], { surplusTime: number; status: number; reward: (Gift & { status: number })[] }>;
  'vizRecurrence reward': Call<[], Gift[]>;
  'welfare welfareInit': Call<[], Record<1 | 2 | 3, { rtp: number; num: number }[]>>;
  'welfare welfareReward': Call<[kind: number, time: number, sign: string], Gain[]>;
  'welfare enter': Call<[sign: string], null>;
  'welfare enterInit': Call<[], { reward: Gain[]; status: number }>;
  'welfare enterReward': Call<[], null>;
  'subscribe init': Call<[template: string], { reward: Gain[]; status: number }>;
  'subscribe reward': Call<[template: string], Gain[]>;
  'share shareInit': Call<[], Record<1 | 2, { type: number; reward: Gain[]; limit: number; status: Flag }>>;
  'share shareReward': Call<[prop: number], { num: number }[]>;
  'share topicInit': Call<[], { reward: Item[]; status: number }>;
  'share getTopic': Call<[], string>;
  'share setTopic': Call<[], null>;
  'share topicReward': Call<[], Item[]>;
  'adventureBox init': Call<
    [],
    { reward: Record<number, { 1: Item; 2?: Item; status: number }>; reward_count: number }
  >;
  'adventureBox getQuery': Call<[], string>;
  'adventureBox reward': Call<[session: string, encryptedData: string, iv: string, query: string], Item[]>;
  'shareRedPacket init': Call<[], { status: number; bet: [number, number] }>;
  'shareRedPacket setStatus': Call<[sign: string, time: string], null>;
  'shareRedPacket reward': Call<[sign: string], { chip: number }>;
  'landlordAct gameClubTask': Call<
    [step: string, ...values: unknown[]],
    { task: Task[] } | Gift[] | { redpoint: number } | null
  >;
  'vwSign init': Call<[], { reward: Gain[]; status: number }>;
  'vwSign reward': Call<[], null>;
  'wxGuide show': Call<[group: number], null>;
  'vizInviteFriend init': Call<
    [],
    {
      exchangeTimes: number;
      invitecount: number;
      exchange: (Gift & { dayLimit: number; dayRewardTimes: number })[];
    }
  >;
  'vizInviteFriend reward': Call<[item: number, count: number], Gift>;
  'vizInviteFriend logs': Call<
    [page: number, size: number],
    { list: { uname: string; uface: string; time: string }[] }
  >;
  'dayInvite help': Call<[inviter: number, sign: string], null>;
  'dayInvite newHelp': Call<[inviter: number, sign: string], null>;
  'newTask invite': Call<[inviter: number, sign: string], null>;
  'vizTaskWx doTask': Call<[way: number, task: number, time: number, sign: string], null>;
}

export interface ShopPack extends Goods {
  /** Price in yuan. */
  use: number;
  reward: number;
  add: number;
  /** 0: the player has never bought it. */
  ispay: Flag;
  desc: string;
  /** 1: the first purchase gives twice the amount. */
  firstDouble: Flag;
}

export interface FarmPackage extends Goods {
  name: string;
  use: number;
  /** Amount of the currency. */
  reward: number;
  rewards: [item: number, count: number][];
  /** Packs are sorted by this number, the lowest first. */
  priority: number;
}

export interface DiamondOffer {
  id: number;
  tid: number;
  num: number;
  diamond: number;
}

export type WebRoute = keyof WebCalls;
export type WebPayload<R extends WebRoute> = WebCalls[R]['get'];
/** What a call of the client resolves with. Code 200 twice is success: the call arrived, and it was granted. */
export interface WebReply<R extends WebRoute> {
  code: 200 | 404 | 303;
  dt: {
    status: number;
    msg?: string;
    /** Missing when no reply came. `message` is the text of a refusal. */
    res: { code: number; message: string; data: WebPayload<R> } | null;
  };
}

type Texts<List extends unknown[]> = { [K in keyof List]: string | undefined };
/** The parameters as the server reads them: all are texts, and omitted ones are missing. */
export type WebParam<R extends WebRoute> = Texts<WebCalls[R]['send']>;
