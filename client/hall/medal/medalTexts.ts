import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import type { Message } from '#protocol/messages.ts';

export type Medals = Message<'common', 'S2C_MEDAL_INFO'>;
export type Tier = Medals['rInfo'][number];

/** Name and condition of each kind of medal, from 1. */
const KINDS: readonly (readonly [name: string, text: (count: number) => string])[] = [
  ['累计登录', (count) => `${count}天`],
  ['历史对局', (count) => `${count}局`],
  ['打出炸弹', (count) => `${count}个`],
  ['累计赢豆', (count) => calcValueZh(count)],
  ['成为地主', (count) => `${count}次`],
  ['观看广告', (count) => `${count}次`],
  ['累计充值', (count) => `${count}元`],
  ['合成挑战', (count) => `达到${count}级`],
];

export function medalText(kind: number, count: number): { txt: string; goal: string; introduce: string } {
  const [txt, text] = KINDS[kind - 1] ?? KINDS[0]!;
  const goal = text(count);
  return { txt, goal, introduce: `<color=#836159>${txt}${goal}</c>` };
}

const FOR_EVER = 5;
const GIFTS: Readonly<Record<number, (count: number) => string>> = {
  1: (count) => `${calcValueZh(count)}游戏豆`,
  2: (count) => ` ${count}超级加倍卡`,
  3: (count) => ` ${count}看底牌`,
  4: (count) => ` ${count}记牌器`,
};

/** The one-time reward and the reward for each login. */
export function tierTexts({ showReInfo }: Tier): { once: string; always: string } {
  const bonus = showReInfo.findLast(({ type }) => type === FOR_EVER);
  return {
    once: showReInfo.map(({ type, count }) => GIFTS[type]?.(count) ?? '').join(''),
    always: bonus ? (bonus.count === 0 ? '-' : `每日登录奖励+${bonus.count}%`) : '',
  };
}
