// The pictures that a player can choose from.

import type { Player } from '../player.ts';
import { HEADS, headOf } from '../tables/heads.ts';

declare global {
  interface AccountSections {
    /** 0: the picture that came with the account. */
    face: { id: number };
  }
}

const MEN = 1;
/** Numbers of the women's pictures start here. */
const WOMEN_FROM = 100;

const all = [1, 0].flatMap((sex) =>
  Array.from({ length: HEADS }, (_, number) => ({ sex, number, id: (sex === MEN ? 1 : WOMEN_FROM) + number })),
);

/** Cheerful ones that nobody confuses. */
const FIRST = [3, 0, 14, 8, 7, 20, 22, 6];

/** Friends who come one after the other can be told apart. */
export const firstFace = (uid: number): number => WOMEN_FROM + FIRST[uid % FIRST.length]!;

export const facesOn = (site: string): { id: number; img: string }[] =>
  all.map(({ id, sex, number }) => ({ id, img: headOf(site, sex, number) }));

export const isFace = (id: number): boolean => id === 0 || all.some((face) => face.id === id);

export function showFace(player: Player): string {
  const { id } = player.data('face');
  return (player.data('profile').face = facesOn(player.server.site).find((face) => face.id === id)?.img ?? '');
}
