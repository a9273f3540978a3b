/** The farm's pass: the head of its dialog, the bands of the two tracks, and the road between them. */

import { type Frame, frame } from './frame.ts';
import { icon } from './icons.ts';
import { circle, lin, path, rect, svg } from './svg.ts';
import { amber, jade, plum, wood } from './tokens.ts';

const head = (): string =>
  svg(
    100,
    96,
    rect(0, 0, 100, 96, 18, lin([plum[500], plum[700]])) +
      rect(2, 2, 96, 92, 16, 'none', { stroke: plum[300], 'stroke-width': 2.5, opacity: 0.6 }),
    [20, 0, 20, 0],
  );
const band = (ramp: typeof jade | typeof amber): string =>
  svg(
    240,
    138,
    rect(0, 0, 240, 138, 18, lin([ramp[200], ramp[300]], [0, 0, 1, 0])) +
      rect(1.5, 1.5, 237, 135, 17, 'none', { stroke: '#FFFFFF', 'stroke-width': 2, opacity: 0.5 }),
    [20, 0, 20, 0],
  );
/** The caption at the start of a band. Its right edge covers the scrolling levels. */
const cap = (ramp: typeof jade | typeof amber): string =>
  svg(
    214,
    138,
    rect(
      192,
      3,
      22,
      132,
      0,
      lin(
        [
          [ramp[900], 0, 0.28],
          [ramp[900], 1, 0],
        ],
        [0, 0, 1, 0],
      ),
    ) +
      path(
        'M18 0H178Q196 0 196 18V120Q196 138 178 138H18Q0 138 0 120V18Q0 0 18 0Z',
        lin([ramp[200], ramp[300]], [0, 0, 1, 0]),
      ) +
      rect(1.5, 1.5, 193, 135, 17, 'none', { stroke: '#FFFFFF', 'stroke-width': 2.5, opacity: 0.7 }),
  );
/** The ends of the road are hidden below the levels. */
const road = (isOn: boolean): string =>
  svg(
    24,
    20,
    rect(0, 0, 24, 20, 0, wood[300]) +
      (isOn
        ? rect(0, 3, 24, 14, 0, lin([amber[400], amber[600]])) + rect(0, 4.5, 24, 3, 0, '#FFFFFF', { opacity: 0.45 })
        : ''),
    [4, 0, 4, 0],
  );
const level = (isOn: boolean): string =>
  svg(
    58,
    60,
    circle(29, 32, 27, isOn ? amber[800] : '#4F5F8B') +
      circle(29, 29, 27, isOn ? lin([amber[300], amber[500]]) : lin(['#DDE6F7', '#B5C4E4'])) +
      circle(29, 29, 23, 'none', { stroke: '#FFFFFF', 'stroke-width': 2.5, opacity: 0.8 }),
  );

export const passFrames = (): Frame[] => [
  frame('head', head()),
  frame('band_normal', band(jade)),
  frame('band_advanced', band(amber)),
  frame('cap_normal', cap(jade)),
  frame('cap_advanced', cap(amber)),
  frame('road_off', road(false)),
  frame('road_on', road(true)),
  frame('level_off', level(false)),
  frame('level_on', level(true)),
  frame('pass', icon('pass', 92)),
  frame('crown', icon('vip', 56)),
  frame('time', icon('time', 30)),
  frame('lock', icon('lock', 34)),
];
