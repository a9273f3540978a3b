// All items to wear, with their texts and pictures. The game server only knows their types and ids.

import { GoodKind } from '#protocol/numbers.ts';

export interface DressRow {
  /** Name in the shop, in tips and in rewards. */
  readonly title: string;
  /** Name in the player's own wardrobe. */
  readonly personTtitle: string;
  /** Whether the wardrobe lists it. */
  readonly isShow: boolean;
  /** Path of the picture, in the folder `dressup` of the bundle `common`. */
  readonly url: string;
  /** Colour of text on it: 0xRRGGBB. */
  readonly color: number;
  /** An animation replaces the picture. */
  readonly isSpine: boolean;
  readonly spineUrl: string;
}

const INK = 0x545e6f;
const WHITE = 0xffffff;
const MONTH = '开通月卡解锁\n过期后消失';
const QUARTER = '开通季卡解锁\n过期后消失';
const SUMMONS = '完成名人召集令赛季任务，达成等级后领取';

type Entry = readonly [title: string, text: string, more?: Partial<DressRow>];
const season = (n: number, color?: number): Entry => [
  `S${n}赛季`,
  `S${n}赛季,参与经典玩法获得`,
  color ? { color } : {},
];

// Tables: one thing in each line.
// oxfmt-ignore
const BORDERS: Readonly<Record<string, Entry>> = {
  0: ['默认头像框', '默认头像框免费赠送'],
  100: ['月卡', MONTH],
  101: ['季卡', QUARTER],
  111: season(1),
  113: ['招财虎', '虎虎生威\n招财进宝'],
  114: ['龙门锦鲤', '一跃龙门\n好运连连'],
  115: ['荷塘月色', '荷叶田田，月色如水'],
  116: ['踏青', '春风十里\n正好踏青'],
  117: ['沙漠摩托', '风驰电掣\n穿越大漠'],
  118: season(2),
  119: season(3),
  120: season(4),
  121: ['五虎上将', '五虎齐聚，所向披靡', { isSpine: true, spineUrl: 'spine/border/121/fx_frame01' }],
  122: ['黄天当立', '解锁名人组合“黄天当立”的全部名人后获得'],
  123: ['浩瀚星空(永久)', SUMMONS, { personTtitle: '浩瀚星空', color: WHITE }],
  124: ['浩瀚星空(7天)', SUMMONS, { personTtitle: '浩瀚星空', color: WHITE, url: 'texture/border/border_123' }],
  125: ['玉蝶纷飞', '充值达6元后可解锁该头像框'],
  126: ['兔年大吉', '兔年头像框\n参与兔年新春福利活动获得'],
  5005: season(5),
  5006: season(6),
  5007: season(7),
  5008: season(8),
};

// oxfmt-ignore
const CLOCKS: Readonly<Record<string, Entry>> = {
  0: ['默认闹钟', '默认闹钟免费赠送', { color: 0xf35b18 }],
  200: ['月卡', MONTH, { color: 0xdf6632 }],
  201: ['季卡', QUARTER, { color: 0x605ed2 }],
  210: season(1, 0x528221),
  212: ['戏珠', '双龙戏珠\n福气满满', { color: 0x387594 }],
  213: ['玉兔捣药', '月宫玉兔，捣药不停', { color: 0xdc810c }],
  214: ['生肖虎', '小老虎陪你数时间', { color: 0xcf6a06 }],
  215: ['猴子摘桃', '桃子熟了\n该出牌了', { color: 0xd0762a }],
  216: ['团圆汤圆', '热气腾腾\n团团圆圆', { color: 0x3f74b0 }],
  217: ['财神帽', '财神驾到，好运来到', { color: 0xcf524b }],
  218: ['踏雪寻梅', '踏雪而行\n寻梅而归', { color: 0xf35b18 }],
  219: ['鸭鸭泳圈', '夏天就要漂在水上', { color: 0xcf6a06 }],
  220: ['吹泡泡', '五彩泡泡\n轻轻飘过', { color: 0xa74eaa }],
  221: ['假面舞会', '戴上面具，藏好底牌', { color: 0x22387f }],
  222: ['君子竹', '竹影清风\n落子无悔', { color: 0x528221 }],
  223: season(2, 0x007074),
  224: season(3, 0xaf4810),
  225: season(4, 0x007fc8),
  5205: season(5, 0x287c8b),
  5206: season(6, 0x467434),
  5207: season(7, 0x3f4248),
  5208: season(8, 0xffff9f),
};

// oxfmt-ignore
const BUBBLES: Readonly<Record<string, Entry>> = {
  0: ['默认气泡', '默认气泡免费赠送'],
  300: ['月卡', MONTH],
  301: ['季卡', QUARTER],
  310: season(1),
  312: season(2),
  313: season(3),
  314: season(4),
  315: ['浩瀚梦境(永久)', SUMMONS, { personTtitle: '浩瀚梦境', color: WHITE }],
  316: ['浩瀚梦境(7天)', SUMMONS, { personTtitle: '浩瀚梦境', color: WHITE, url: 'texture/bubble/bubble_315' }],
  5405: season(5),
  5406: season(6),
  5407: season(7),
  5408: season(8, WHITE),
};

// oxfmt-ignore
const POKER_FACES: Readonly<Record<string, Entry>> = {
  0: ['默认牌面', '默认牌面免费赠送'],
  6000: ['会员牌面', '开通会员解锁\n过期后消失'],
  6001: ['天地癞子牌面', '参与天地癞子活动，完成任务后领取'],
  // The picture of 6001 in rewards.
  '6001_1': ['天地癞子牌面', ''],
};

const rowOf = (kind: string, id: string, [title, , more]: Entry): DressRow => ({
  title,
  personTtitle: title,
  isShow: id !== '0',
  url: `texture/${kind}/${kind}_${id}`,
  color: INK,
  isSpine: false,
  spineUrl: '',
  ...more,
});

interface Shelf {
  readonly rows: ReadonlyMap<string, DressRow>;
  readonly texts: ReadonlyMap<string, string>;
}
const shelf = (kind: string, entries: Readonly<Record<string, Entry>>): Shelf => {
  const all = Object.entries(entries);
  return {
    rows: new Map(all.map(([id, entry]) => [id, rowOf(kind, id, entry)])),
    texts: new Map(all.map(([id, entry]) => [id, entry[1]])),
  };
};

/** All items, by type. */
export const DRESS_UP: ReadonlyMap<number, Shelf> = new Map([
  [GoodKind.Border, shelf('border', BORDERS)],
  [GoodKind.Clock, shelf('clock', CLOCKS)],
  [GoodKind.Bubble, shelf('bubble', BUBBLES)],
  [GoodKind.PokerFace, shelf('pokerface', POKER_FACES)],
]);

/** Frame, clock and bubble of each title season, starting with the first. */
export const SEASON_DRESS: readonly (readonly [border: number, clock: number, bubble: number])[] = [
  [111, 210, 310],
  [118, 223, 312],
  [119, 224, 313],
  [120, 225, 314],
  [5005, 5205, 5405],
  [5006, 5206, 5406],
  [5007, 5207, 5407],
  [5008, 5208, 5408],
];
