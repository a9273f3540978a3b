// The eight prizes of the lucky wheel, clockwise from the top.

export interface Prize {
  name: string;
  /** The kind of gain as in the web API. For beans, `tid` is the picture, 1 to 5. */
  rtp: number;
  tid: number;
  amount: number;
  /** In percent. */
  odds: number;
}

const BEANS = 1;
const COUPONS = 2;
const PROPS = 3;

export const PRIZES: readonly Prize[] = [
  { name: '2万', rtp: BEANS, tid: 1, amount: 20_000, odds: 28 },
  { name: '记牌器x2', rtp: PROPS, tid: 1, amount: 2, odds: 18 },
  { name: '5万', rtp: BEANS, tid: 2, amount: 50_000, odds: 20 },
  { name: '福券x5', rtp: COUPONS, tid: 0, amount: 5, odds: 14 },
  { name: '10万', rtp: BEANS, tid: 3, amount: 100_000, odds: 10 },
  { name: '记牌器x5', rtp: PROPS, tid: 1, amount: 5, odds: 6 },
  { name: '50万', rtp: BEANS, tid: 4, amount: 500_000, odds: 3 },
  { name: '福券x20', rtp: COUPONS, tid: 0, amount: 20, odds: 1 },
];

const UNITS: Readonly<Record<number, string>> = { [BEANS]: '游戏豆' };

/** The rules for the client's page: two lines and a list of odds. */
export const wheelRules = (): Record<string, string> => ({
  txt1: '1、每天的第一次抽奖免费，之后观看视频即可抽奖。',
  txt2: '2、抽奖次数每天零点刷新，奖励概率如下：',
  odds: PRIZES.map(({ name, rtp, odds }) => `${name}${UNITS[rtp] ?? ''}:${odds}%`).join(''),
});
