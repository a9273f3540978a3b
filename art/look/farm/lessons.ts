/** Tutorial pictures for the farm, 240 x 150. */

import { icon } from '../icons.ts';
import { guideHand } from '../marks.ts';
import { at, fitted, lin, line, path, put, rect, sizeOf, svg } from '../svg.ts';
import { coral, leaf } from '../tokens.ts';
import { cow } from './beasts.ts';
import { buildingPicture } from './catalog.ts';
import { cropPicture, fodder, sickle, type Stage } from './crops.ts';
import { kindPicture } from './lists.ts';
import { posed } from './rig.ts';

const [W, H] = [240, 150];
const WHEAT = 1;
const FIELD = 10003;
const WAREHOUSE = 10002;
const DAIRY_FARM = 10009;
const FEED_MILL = 10010;
const HAMMER = 14008;
const [WHEAT_GRAIN, CORN, CARROT] = [11001, 11002, 11003];
const COW_FEED = 13002;
const MILK = 13005;

const page = (...parts: readonly string[]): string =>
  svg(W, H, rect(0, 0, W, H, 16, lin(['#DDF3C4', '#B5E08F'])) + parts.join(''));
/** Places a picture by its bottom middle. */
const stand = (picture: string, x: number, y: number, scale: number): string => {
  const { w, h } = sizeOf(picture);
  return put(picture, x - (w * scale) / 2, y - h * scale, { scale });
};
const hand = (x: number, y: number): string => put(guideHand(), x - 13, y - 5, { scale: 0.6 });
const thing = (id: number, x: number, y: number, size = 64): string => put(icon(id, size), x - size / 2, y - size / 2);
const way = (x1: number, y1: number, x2: number, y2: number): string =>
  line(`M${x1} ${y1}Q${(x1 + x2) / 2} ${Math.min(y1, y2) - 34} ${x2} ${y2}`, '#FFFFFF', 6, {
    'stroke-dasharray': '2 12',
    'stroke-linecap': 'round',
  });
/** A field, 110 px wide, with its crop if a stage is given. */
const field = (x: number, y: number, stage?: Stage): string =>
  stand(buildingPicture(FIELD), x, y, 0.53) + (stage ? stand(cropPicture(WHEAT, stage), x, y, 0.53) : '');
const mark = (x: number, y: number, isGood: boolean): string =>
  rect(x - 24, y - 24, 48, 48, 24, isGood ? leaf[500] : coral[500]) +
  path(isGood ? 'M-11 0L-3 9L12 -9' : 'M10 -8H-8M-2 -15L-10 -8L-2 -1', 'none', {
    stroke: '#FFFFFF',
    'stroke-width': 7,
    'stroke-linecap': 'round',
    'stroke-linejoin': 'round',
    transform: `translate(${x} ${y})`,
  });
const kind = (id: number, x: number, y: number, scale = 0.4): string =>
  put(kindPicture(id), x, y, { scale, center: true });
const road = (count: number): string =>
  Array.from({ length: count }, (_, i) => kind(23001, 66 + i * 38, 58 + i * 19, 0.37)).join('');

/** The pictures of each lesson, by the names that the game asks for. */
export const LESSONS: Readonly<Record<string, readonly (() => string)[]>> = {
  fram0: [
    () => page(field(120, 112), hand(122, 88)),
    () => page(thing(WHEAT_GRAIN, 54, 70), thing(CORN, 122, 70, 56), thing(CARROT, 188, 70, 56), hand(58, 78)),
    () => page(thing(WHEAT_GRAIN, 50, 104), way(76, 82, 152, 66), field(172, 112), hand(146, 70)),
    () => page(field(74, 96, 1), field(128, 124, 1), field(184, 96), hand(172, 74)),
    () => page(field(74, 116, 1), way(108, 74, 146, 74), field(172, 116, 2)),
    () => page(field(96, 116, 2), thing(10003, 178, 62, 54), hand(182, 72)),
    () => page(field(120, 116, 3), hand(122, 88)),
    () => page(field(150, 120, 3), put(sickle(70), 26, 30), way(84, 58, 126, 66)),
    () => page(thing(WHEAT_GRAIN, 48, 84, 56), way(76, 70, 128, 66), stand(buildingPicture(WAREHOUSE), 176, 142, 0.2)),
  ],
  road0: [
    () => page(thing(HAMMER, 120, 70, 84), hand(128, 84)),
    () => page(kind(21001, 54, 74), kind(22001, 120, 74), kind(23001, 188, 74), hand(190, 74)),
    () => page(kind(23001, 54, 74), kind(23002, 120, 74), kind(23003, 188, 74), hand(56, 74)),
    () => page(road(3), hand(146, 98)),
    () => page(road(2), hand(106, 78), mark(194, 44, false)),
    () => page(road(4), mark(196, 42, true), hand(200, 50)),
  ],
  cattle0: [
    () => page(stand(buildingPicture(DAIRY_FARM), 120, 142, 0.3), hand(124, 96)),
    () =>
      page(
        put(fitted(fodder(COW_FEED), 62), 18, 60),
        way(80, 70, 120, 66),
        at(posed(cow, 'niu_01hunger', 0), 178, 130, 0.5),
      ),
    () => page(at(posed(cow, 'niu_02eat', 0.4), 76, 130, 0.5), thing(MILK, 178, 72), hand(182, 82)),
  ],
  produce0: [
    () => page(stand(buildingPicture(FEED_MILL), 120, 142, 0.3), hand(124, 96)),
    () =>
      page(
        thing(WHEAT_GRAIN, 44, 52, 50),
        thing(CORN, 44, 104, 50),
        way(76, 74, 140, 74),
        put(fitted(fodder(COW_FEED), 74), 146, 40),
        hand(186, 84),
      ),
    () => page(put(fitted(fodder(COW_FEED), 84), 78, 30), mark(176, 46, true), hand(124, 84)),
  ],
};
