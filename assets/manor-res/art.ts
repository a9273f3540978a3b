import { figures, into, sorted, type Group } from '../../art/groups.ts';
import { buildingPicture } from '../../art/look/farm/catalog.ts';
import { farmerIn } from '../../art/look/farm/folk.ts';
import { FARM_ATLASES, farmRigs } from '../../art/look/farm/frames.ts';
import { millHall, stable } from '../../art/look/farm/hall.ts';
import { FASHION_IDS } from '../../art/look/farm/roles.ts';
import { cratePlace, marketCrate, shelf, storeWall } from '../../art/look/farm/stalls.ts';
import { standingFrames } from '../../art/look/farm/standing.ts';
import { stationRoad, van } from '../../art/look/farm/station.ts';
import { frame, type Frame } from '../../art/look/frame.ts';
import { ATLASES } from '../../art/look/frames.ts';
import { icon } from '../../art/look/icons.ts';
import { beans, openLetter } from '../../art/look/items.ts';
import { awning } from '../../art/look/panels.ts';
import { luckyBox, luckyFrames } from '../../art/look/prizes.ts';
import { puff } from '../../art/look/scenes.ts';
import { fitted, lin, oval, put, rect, svg } from '../../art/look/svg.ts';
import { ramps } from '../../art/look/tokens.ts';

const { buildings, farmland, lists, map, tiles, work } = FARM_ATLASES;
const rigs = farmRigs();
/** The default clothes. With them the farmer is one of the farm's normal figures. */
const PLAIN = 21101;
/**
 * Skeletons in the order of loading: those that every visit shows, then people and animals of farms and factories, then the
 * machines of dialogs.
 */
const RIGS = [/^(farm\/figure|build|map|cloud)\//, /^farm\/(?!figure)/, /^(factory|taskBar)\//];

/** Buildings in groups that load together, the ones of a young farm first. */
const BUILDINGS: readonly RegExp[] = [
  /^(1000[0-3]|10004|10008(\.[12])?|1001[01]|2400[12456]|11[123]|22[123]|2400[378])$/,
  /^(1000[5-79]|1001[2-9]|1002[0-5]|12[123]|33[123]|[123])$/,
  /^100\d\d$/,
  /^31\d+$/,
  /^2[123]00\d$/,
  /^(24|25|26)0\d\d$/,
];

const CRATE_TONES = ['coral', 'jade', 'amber', 'sky'] as const;
const TILE_TONES = ['coral', 'leaf', 'plum', 'sky', 'amber', 'jade'] as const;
/** The picture of a category in the build menu. */
function tile(tone: (typeof TILE_TONES)[number]): string {
  const t = ramps[tone];
  const ring = { stroke: '#FFFFFF', 'stroke-width': 3, opacity: 0.6 };
  return svg(
    300,
    196,
    rect(0, 8, 300, 188, 26, t[800]) +
      rect(0, 0, 300, 188, 26, lin([t[300], t[500]])) +
      rect(3, 3, 294, 182, 23, 'none', ring) +
      oval(104, 126, 96, 36, '#FFFFFF', { opacity: 0.3 }),
  );
}

/** Makes the upper part darker, so that text there stays readable. */
const SKY: [string, number, number][] = [
  ['#06202C', 0, 0.6],
  ['#06202C', 1, 0],
];

/** A panel for things on grass. Its transparent margin separates it from its neighbours on the atlas page. */
const meadow = (): string =>
  svg(
    184,
    166,
    rect(1, 1, 182, 164, 14, lin(['#DDF3C4', '#B5E08F'])) +
      rect(2, 2, 180, 162, 13, 'none', { stroke: '#FFFFFF', 'stroke-width': 2, opacity: 0.5 }),
    [18, 18, 18, 18],
  );

/** Pictures of the buttons around the map. */
const scene = (): Frame[] => [
  frame('cards', icon('classic', 60)),
  frame('friend', icon('friend', 60)),
  frame('like', icon('heart', 44)),
  frame('order', icon(71, 60)),
  frame('dress', icon('dress', 60)),
  frame('build', icon(14008, 58)),
  frame('warehouse', fitted(buildingPicture(10002), 66)),
  frame('market', fitted(buildingPicture(10026), 66)),
  ...TILE_TONES.map((tone) => frame(`tile_${tone}`, tile(tone))),
  frame('hall', millHall(862, 548)),
  frame('lock', icon('lock', 44)),
  frame('stable', stable(1004, 446)),
  frame('road', stationRoad(248, 236)),
  frame('van', van()),
  frame('store', storeWall(96, 96)),
  frame('shelf', shelf(220)),
  ...CRATE_TONES.map((tone) => frame(`crate_${tone}`, marketCrate(186, 216, tone))),
  frame('crate_none', cratePlace(186, 216)),
  frame('awning', awning(840, 62)),
  frame('meadow', meadow()),
  frame('shade_top', svg(8, 128, rect(0, 0, 8, 128, 0, lin(SKY)), [0, 0, 0, 0])),
];

/** Chests for activity points, from small to large. */
const treasure = (): Frame[] =>
  [beans(3, 92), beans(4, 92), beans(6, 92), beans(7, 92), luckyBox(true)].map((picture, i) =>
    frame(`image/treasure/${1000 + i}`, picture),
  );

/** Mail icons: closed and open, with and without a gift. */
function letters(): Frame[] {
  const withGift = (letter: string): string => svg(64, 64, put(letter, 0, 0) + put(icon(70, 34), 32, 31));
  const [closed, open] = [icon('mail', 64), openLetter(64)];
  return [
    frame('letter_new', closed),
    frame('letter_gift', withGift(closed)),
    frame('letter_read', open),
    frame('letter_due', withGift(open)),
  ];
}

function buildingGroups(): Group[] {
  let left = into('buildings', buildings());
  return BUILDINGS.map((pattern) => {
    const isHere = ({ name }: Frame): boolean => pattern.test(name.slice(name.indexOf('/') + 1));
    const frames = left.filter(isHere);
    left = left.filter((frame) => !isHere(frame));
    return { frames };
  });
}

export default [
  ...buildingGroups(),
  { frames: into('tiles', tiles()) },
  { frames: [...into('farmland', farmland()), ...into('map', map())] },
  { frames: into('work', work()) },
  { frames: into('scene', scene()) },
  { frames: treasure() },
  { frames: into('lucky', luckyFrames()) },
  { frames: into('mail', letters()) },
  { frames: standingFrames() },
  { frames: lists().filter(({ name }) => !/^(achievement|skin|image)\//.test(name)) },
  { frames: lists().filter(({ name }) => name.startsWith('achievement/')) },
  { frames: lists().filter(({ name }) => /^(skin|image)\//.test(name)) },
  ...RIGS.map((pattern) =>
    figures(
      'spine',
      rigs.filter(({ name }) => pattern.test(name)),
    ),
  ),
  // Other clothes load when a farmer wears them.
  ...FASHION_IDS.filter((id) => id !== PLAIN).map((id) => figures('spine', [farmerIn(id)])),
  { frames: [frame('cloud/puff', puff(420))], scale: 1 },
  { frames: sorted(ATLASES.prize(), { 'recharge/normal': /^tex_manor_recharge/ }) },
] satisfies Group[];
