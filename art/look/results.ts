/** The end of a hand: its band of paper, the row of the player, the words of its titles, confetti. */

import { frame, type Frame } from './frame.ts';
import { g, lin, path, rect, svg } from './svg.ts';
import { amber, coral, jade, paper, sky, wood } from './tokens.ts';
import { word, wordWidth } from './words.ts';

const LOOKS = {
  win: { paper: [paper.top, paper.base], trim: [amber[500], amber[700], amber[300]] },
  lose: { paper: ['#F6FAFD', '#E4EDF4'], trim: [sky[400], sky[700], sky[200]] },
} as const;
type Look = keyof typeof LOOKS;

/** Paper from edge to edge of the window between two painted rails, 60 x 80. */
function band(look: Look): string {
  const { paper: sheet, trim } = LOOKS[look];
  const [rail, low, light] = trim;
  return svg(
    60,
    80,
    rect(0, 0, 60, 80, 0, lin([...sheet])) +
      rect(0, 0, 60, 8, 0, rail) +
      rect(0, 8, 60, 3, 0, low) +
      rect(0, 69, 60, 3, 0, light) +
      rect(0, 72, 60, 8, 0, rail),
    [4, 16, 4, 16],
  );
}

/** The background of the player's own line. */
const ownRow = (look: Look): string =>
  svg(
    120,
    70,
    rect(0, 0, 120, 70, 16, lin(look === 'win' ? [coral[200], amber[200]] : [sky[200], '#EEF5FB'], [0, 0, 1, 0])) +
      rect(1.5, 1.5, 117, 67, 15, 'none', { stroke: look === 'win' ? amber[400] : sky[300], 'stroke-width': 3 }),
    [20, 20, 20, 20],
  );

/** The word over the result: golden for a win, silver blue for a loss. */
function title(text: string, look: Look, size = 104): string {
  const won = look === 'win';
  const w = Math.ceil(wordWidth(text, size, 0.1)) + 44;
  return svg(
    w,
    Math.round(size * 1.36),
    word(text, w / 2, size * 1.02, {
      size,
      fill: lin(won ? ['#FFFFFF', ['#FFF1BF', 0.5], amber[500]] : ['#FFFFFF', ['#E6F1FB', 0.5], sky[300]]),
      edge: won ? coral[800] : sky[800],
      edgeWidth: size * 0.11,
      rim: won ? '#FFF3D6' : '#EAF3FB',
      rimWidth: 4,
      anchor: 'middle',
      space: 0.1,
    }),
  );
}

/** Scraps of paper that rain on winners. */
const scrap = (color: string, dark: string): string =>
  svg(
    18,
    22,
    g(
      path('M3 2L15 4L16 19L4 20Z', lin([color, dark], [0, 0, 1, 1])) +
        path('M3 2L15 4L9 12Z', '#FFF', { opacity: 0.3 }),
    ),
  );

/** A step of the podium, 80 x 100, on its wooden floor. */
function podiumStep(tone: typeof amber | typeof sky | typeof wood): string {
  return svg(
    80,
    100,
    rect(0, 0, 80, 112, 14, lin([tone[400], tone[600]])) +
      rect(4, 4, 72, 14, 7, tone[200], { opacity: 0.8 }) +
      rect(8, 26, 64, 100, 12, 'none', { stroke: tone[300], 'stroke-width': 2.5, opacity: 0.8 }) +
      rect(0, 88, 80, 12, 0, wood[800]),
    [24, 44, 24, 14],
  );
}

export const resultFrames = (): Frame[] => [
  ...(['win', 'lose'] as const).flatMap((look) => [
    frame(`band_${look}`, band(look)),
    frame(`own_row_${look}`, ownRow(look)),
  ]),
  frame('title_win', title('胜利', 'win')),
  frame('title_lose', title('失败', 'lose')),
  frame('title_even', title('平局', 'lose')),
  frame('title_kept', title('连胜保持', 'win', 84)),
  ...[amber, sky, wood].map((tone, i) => frame(`podium_${i}`, podiumStep(tone))),
  ...[amber, coral, jade, sky].map((tone, i) => frame(`scrap_${i}`, scrap(tone[300], tone[500]))),
];
