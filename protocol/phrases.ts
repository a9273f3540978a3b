// Ready-made chat phrases of the card table, with the seconds for which their bubble is shown.
export type Phrase = readonly [text: string, seconds: number];

/** The default phrases. The remote settings may replace them. */
export const PHRASES: readonly Phrase[] = [
  ['大家好，很高兴见到各位!', 1.98],
  ['和你合作真是太愉快了~', 2.06],
  ['快点吧，等得我花儿都谢了', 3.1],
  ['你的牌打得太好啦!', 1.8],
  ['我从未见过如此厚颜无耻之人!', 2.7],
  ['还有谁！！！！', 2.2],
  ['搏一搏，单车变摩托', 2.29],
  ['我赌你的牌里，没有炸弹。', 2.56],
  ['我也想低调，可实力它不允许啊~', 3.89],
  ['抱歉~有牌就是能为所欲为的~', 2.74],
  ['想学啊？我教你啊？', 1.9],
];
