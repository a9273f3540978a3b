// The regulars of the leaderboards: bots that always have the same names and portraits.

import { HEADS, headOf } from '../tables/heads.ts';

const FROM =
  '江南 塞北 村东 桥头 南门 老街 山里 湖边 小院 渡口 半夜 清晨 雨后 秋天 爱笑的 不服输 微醺的 早起的 打盹的 赶集的'.split(
    ' ',
  );
/** Six men, then six women. */
const WHO = '老王 渔夫 木匠 书生 茶客 二胡 阿秀 绣娘 桃子 豆花 三姐 小满'.split(' ');
const MEN = 6;

/** Frames around the portraits; most have none. */
const FRAMES = [0, 0, 0, 111, 113, 114, 115, 116, 117, 118, 119, 126];

/** Higher than the uids of players and of the bots at tables. */
const FIRST_UID = 1_900_000_000;

export const PEOPLE = FROM.length * WHO.length;

export interface Regular {
  index: number;
  uid: number;
  name: string;
  /** 0 female, 1 male. */
  sex: number;
  face: string;
  frame: number;
}

/** A pseudo-random number from 0 up to 1, the same for the same arguments. */
export function chanceOf(...numbers: readonly number[]): number {
  let state = 0x2545f491;
  for (const number of numbers) {
    state = Math.imul(state ^ (number + 0x9e37_79b9), 0x85eb_ca6b);
    state ^= state >>> 13;
    state = Math.imul(state, 0xc2b2_ae35);
    state ^= state >>> 16;
  }
  return (state >>> 0) / 2 ** 32;
}

export function regular(index: number, site: string): Regular {
  const who = Math.floor(index / FROM.length);
  const sex = who < MEN ? 1 : 0;
  return {
    index,
    uid: FIRST_UID + index,
    name: FROM[index % FROM.length]! + WHO[who]!,
    sex,
    face: headOf(site, sex, Math.floor(chanceOf(index, 1) * HEADS)),
    frame: FRAMES[Math.floor(chanceOf(index, 2) * FRAMES.length)]!,
  };
}

export const regulars = (site: string): Regular[] => Array.from({ length: PEOPLE }, (_, index) => regular(index, site));

/** The leaderboard bot with this uid, or null. */
export const regularOf = (uid: number, site: string): Regular | null =>
  uid >= FIRST_UID && uid < FIRST_UID + PEOPLE ? regular(uid - FIRST_UID, site) : null;
