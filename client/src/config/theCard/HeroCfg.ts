/** Name and pictures of a hero card; "" if there is no picture. */
export interface HeroEntry {
  readonly name: string;
  readonly spfUrl: string;
  readonly headUrl: string;
  readonly detailsUrl: string;
  readonly mrgUrl: string;
  readonly drawUrl: string;
  readonly headFrameUrl: string;
}

const NAMES: Readonly<Record<number, string>> = {
  400100: '关羽',
  400200: '貂蝉',
  400300: '诸葛亮',
  400400: '张飞',
  400500: '曹操',
  401000: '赵云',
  401001: '马超',
  401002: '黄忠',
  401003: '张角',
  401004: '张宝',
  401005: '张梁',
  401006: '刘备',
  401007: '孙权',
  401008: '周瑜',
  401009: '小乔',
  401010: '大乔',
  401011: '孙尚香',
  401012: '黄月英',
  401013: '司马懿',
  401014: '郭嘉',
  401015: '荀攸',
  401016: '夏侯渊',
  401017: '典韦',
  401018: '许褚',
  401019: '张辽',
  401020: '徐晃',
  401021: '甘宁',
  401022: '吕蒙',
  401023: '陆逊',
  401024: '太史慈',
  401025: '黄盖',
  401026: '鲁肃',
  401027: '庞统',
  401028: '姜维',
  401029: '魏延',
  401030: '吕布',
  401031: '董卓',
  401032: '袁绍',
  401033: '华佗',
  401034: '左慈',
  401035: '甄姬',
  401036: '蔡文姬',
  401037: '祝融',
  401038: '孟获',
  401039: '孙策',
  401040: '孙坚',
  401041: '颜良',
  401042: '文丑',
  401043: '王允',
  401044: '卢植',
};

const entryOf = ([id, name]: [string, string]): [string, HeroEntry] => [
  id,
  {
    name,
    spfUrl: `card/${id}`,
    headUrl: `public/items/${id}`,
    detailsUrl: `cardDetails/${id}`,
    mrgUrl: `crdMRG/${id}`,
    drawUrl: id === '401030' ? `heroDraw/${id}` : '',
    headFrameUrl: ['400100', '400300'].includes(id) ? `cardHeadFrame/${id}` : '',
  },
];

/** Hero cards by id. */
export const HeroCfg: Readonly<Record<number, HeroEntry>> = Object.fromEntries(Object.entries(NAMES).map(entryOf));
