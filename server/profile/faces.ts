// The portraits that a player can choose from.

import type { Player } from '../player.ts';
import { HEADS, headOf } from '../tables/heads.ts';

declare global {
  interface AccountSections {
    /** 0: the picture that came with the login. */
    face: { id: number };
  }
}

const MEN = 1;
/** Portraits of women have numbers from here on. */
const WOMEN_FROM = 100;

const all = [1, 0].flatMap((sex) =>
  Array.from({ length: HEADS }, (_, number) => ({ sex, number, id: (sex === MEN ? 1 : WOMEN_FROM) + number })),
);

/** Friendly portraits that are easy to tell apart. */
const FIRST = [3, 0, 14, 8, 7, 20, 22, 6];

/** The first portrait of an account. Accounts created one after another get different ones. */
export const firstFace = (uid: number): number => WOMEN_FROM + FIRST[uid % FIRST.length]!;

export const facesOn = (site: string): { id: number; img: string }[] =>
  all.map(({ id, sex, number }) => ({ id, img: headOf(site, sex, number) }));

export const isFace = (id: number): boolean => id === 0 || all.some((face) => face.id === id);

export function showFace(player: Player): string {
  const { id } = player.data('face');
  return (player.data('profile').face = facesOn(player.server.site).find((face) => face.id === id)?.img ?? '');
}
