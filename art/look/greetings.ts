/** The greeting that a hero card shows with a play: the band behind the hero, the words, and the hero. */

import { frame, type Frame } from './frame.ts';
import { heroDoll } from './heroes.ts';
import { sparkle } from './motifs.ts';
import { heroOf } from './roster.ts';
import { g, lin, line, path, rng, svg } from './svg.ts';
import { amber, coral, plum } from './tokens.ts';
import { caption } from './words.ts';

/** Heroes whose cards can be won. */
const HEROES = [400200, 400300, 400400, 400500] as const;
/** Multiples of bombs and springs. */
const FACTORS = [2, 4, 8, 16, 32, 64] as const;
const WORDS = { zhadan: '炸弹', wangzha: '王炸', chuntian: '春天' } as const;

/** A brush stroke of fire across the table, 1240 x 230; both ends fade. */
export function band(): string {
  const along = (color: string, most: number): string =>
    lin(
      [
        [color, 0, 0],
        [color, 0.2, most],
        [color, 0.78, most],
        [color, 1, 0],
      ],
      [0, 0, 1, 0],
    );
  const r = rng(5);
  const sparks = Array.from({ length: 12 }, () => sparkle(220 + r() * 800, 34 + r() * 160, 4 + r() * 7)).join('');
  return svg(
    1240,
    230,
    path('M0 52C240 20 700 34 1240 6L1216 190C760 204 320 196 24 226Z', along(coral[900], 0.95)) +
      path('M0 60C260 34 720 44 1240 20L1220 176C760 190 320 182 20 212Z', along(coral[600], 1)) +
      path('M60 86C320 66 760 70 1180 52L1160 118C760 132 340 128 70 150Z', along(coral[400], 0.75)) +
      line('M40 62C300 36 740 44 1200 22', along(amber[300], 1), 5) +
      line('M40 210C330 182 760 190 1200 176', along(amber[500], 1), 5) +
      g(sparks, { opacity: 0.85 }),
  );
}

/** Light that rushes past in the band, 900 x 170. */
export function rush(): string {
  const r = rng(11);
  const ray = lin(
    [
      ['#FFFFFF', 0, 0],
      ['#FFFFFF', 0.7, 0.6],
      ['#FFFFFF', 1, 0],
    ],
    [0, 0, 1, 0],
  );
  const strokes = Array.from({ length: 15 }, () => {
    const [x, y, length, thick] = [r() * 560, 10 + r() * 150, 160 + r() * 180, 2 + r() * 5];
    return path(`M${x} ${y}H${x + length}V${y + thick}H${x}Z`, ray);
  }).join('');
  return svg(900, 170, strokes);
}

export const greetingFrames = (): Frame[] => [
  frame('band', band()),
  frame('rush', rush()),
  ...Object.entries(WORDS).map(([name, text]) => frame(`text_${name}`, caption(text, 128))),
  ...FACTORS.map((factor) => frame(`text_x${factor}`, caption(`x${factor}`, 84, plum[800]))),
  ...HEROES.map((id) => frame(`role_${id}`, heroDoll(heroOf(id)))),
];
