import { into, sorted, type Group } from '../../art/groups.ts';
import { button } from '../../art/look/controls.ts';
import { frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { icon, type IconName } from '../../art/look/icons.ts';
import { medallion } from '../../art/look/panels.ts';
import { cloud, sampan, village } from '../../art/look/scenes.ts';
import { blur, circle, lin, oval, put, rad, rect, svg } from '../../art/look/svg.ts';

/** Icons for the buttons of the lobby and the second hall. */
const ICONS: readonly IconName[] = [
  'sign',
  'sevenDay',
  'firstCharge',
  'flashSale',
  'vip',
  'pass',
  'returnGift',
  'dailyGive',
  'dailyOffer',
  'invest',
  'shop',
  'bag',
  'welfare',
  'task',
  'rank',
  'setting',
  'service',
  'circle',
  'wheel',
  'safe',
  'mail',
  'notice',
  'record',
];

const FIREFLY = rad([
  ['#FFFBE0', 0],
  ['#FFE27A', 0.25, 0.8],
  ['#FFD34D', 1, 0],
]);

/** The village at dusk, darker at the top behind the bars. The clouds are separate pictures, which move. */
function landscape({ w = 1334, h = 750, ground = 560 }: { w?: number; h?: number; ground?: number } = {}): string {
  const shade = lin([
    ['#06202C', 0, 0.62],
    ['#06202C', 1, 0],
  ]);
  return svg(w, h, put(village({ time: 'dusk', w, h, ground, clear: true }), 0, 0) + rect(0, 0, w, 150, 0, shade));
}

export default [
  {
    // Long phones and tablets show more of the landscape, not a larger one.
    frames: into('texture', [
      frame('bg_lobby', landscape()),
      frame('bg_lobby_wide', landscape({ w: 1624 })),
      frame('bg_lobby_high', landscape({ h: 1000, ground: 690 })),
    ]),
    single: true,
  },
  { frames: sorted(ATLASES.scene(), { texture: /^mode_/ }) },
  { frames: sorted(ATLASES.level(), { texture: /^session_light$/ }) },
  {
    frames: into('texture/scenery', [
      frame('cloud', svg(180, 88, cloud(5, 0, 1.5, '#FFF1D6', 0.6))),
      frame('boat', sampan()),
      frame('firefly', svg(32, 32, circle(16, 16, 15, FIREFLY))),
    ]),
  },
  {
    frames: into('texture/icon', [
      ...ICONS.map((name) => frame(name, icon(name, 64))),
      frame('farm', icon('farm', 104)),
      frame('btn_start', button(80, 104)),
      frame('btn_start_down', button(80, 104, 'amber', 'pressed')),
      frame('newPlayer', icon('rocket', 64)),
      frame('medal', medallion(76, 'amber')),
      frame('ground', svg(460, 68, oval(230, 34, 200, 26, '#0B3B33', { opacity: 0.32, filter: blur(8) }))),
    ]),
  },
] satisfies Group[];
