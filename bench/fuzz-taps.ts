// Taps at random on everything in lobby, card room and farm, more often where few taps went before. Now and then the
// connection drops. Reports errors and endless waits with the taps before them. TAPS sets their number, 1000 by default;
// SEED repeats a run.

import type { Node } from '#engine';
import { openBrowser } from '../e2e/browser.ts';
import { Pace } from '../e2e/pace.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { give } from '../server/purse.ts';
import { seeded } from '../server/random.ts';

const TAPS = Number(process.env.TAPS ?? 1000);
const SEED = Number(process.env.SEED ?? 1);
/** Taps until the next player comes, and until the connection drops. */
const TAPS_PER_VISIT = 120;
const TAPS_PER_DROP = 45;
/** Taps after which a waiting view counts as endless. */
const MAX_WAITING_TAPS = 25;
const TOLD = 8;
const EXPECTED = /unsupported voice|Failed to load resource|心跳失败|Failed to fetch/;

interface Place {
  what: string;
  x: number;
  y: number;
}

/** Runs in the page: finds everything that can be tapped, in the front dialog or on the whole stage. */
function findPlaces(): Place[] {
  const places: Place[] = [];
  const { width, height } = apc.view.win_size;
  const scale = innerWidth / width;
  const look = (node: Node, path: string): void => {
    if (!node.active || node.opacity === 0) return;
    const what = `${path}/${node.name}`;
    if (node.name !== 'nd_bg_mask' && node.hears('touch-end', false)) {
      const box = node.getBoundingBoxToWorld();
      const [x, y] = [(box.x + box.width / 2) * scale, (height - box.y - box.height / 2) * scale];
      if (x > 0 && y > 0 && x < innerWidth && y < innerHeight) places.push({ what, x, y });
    }
    for (const child of node.children) look(child, what);
  };
  look(apc.ui.getDialogs().at(-1)?.node ?? apc.ui.stage, '');
  return places;
}

const random = seeded(SEED);
const pace = new Pace();
const site = await openSite({ clock: pace.clock, random });
pace.watch(site.server);
const browser = await openBrowser();
const visitor = await Visitor.arrive(browser, site.url, pace);
const tapped = new Map<string, number>();
const trail: string[] = [];
const told = new Set<string>();

function tell(fault: string): void {
  const kind = fault.split('\n')[0]!.replace(/\d+/g, '');
  if (EXPECTED.test(fault) || told.has(kind)) return;
  told.add(kind);
  console.log(`${fault}\n  after ${trail.slice(-TOLD).join('\n        ')}`);
}

async function arrive(visit: number): Promise<void> {
  await visitor.enter(`taps ${SEED} ${visit}`);
  await visitor.reachLobby();
  const player = site.server.playersOnline.at(-1)!;
  site.server.run(() => {
    give(player, { beans: 500_000, diamonds: 50_000, coupons: 5000 });
    player.data('tasks').main = 1;
  });
  if (visit % 2 === 1) await visitor.page.evaluate('void apc.moduleDispatcher.toManor()');
  await visitor.pass(3);
}

function choose(places: Place[]): Place {
  const weights = places.map(({ what }) => 1 / (1 + (tapped.get(what) ?? 0)) ** 2);
  let dice = random() * weights.reduce((sum, weight) => sum + weight, 0);
  return places.find((_, i) => (dice -= weights[i]!) < 0) ?? places[0]!;
}

let held = 0;
try {
  for (let taps = 0; taps < TAPS; taps++) {
    const hasLeft = visitor.page.url() === 'about:blank';
    if (taps % TAPS_PER_VISIT === 0 || hasLeft) await arrive(Math.floor(taps / TAPS_PER_VISIT));
    if (taps % TAPS_PER_DROP === TAPS_PER_DROP - 1)
      for (const { uid } of site.server.playersOnline) site.server.connectionOf(uid)?.close();
    const places = await visitor.page.evaluate(findPlaces);
    if (places.length > 0) {
      const { what, x, y } = choose(places);
      tapped.set(what, (tapped.get(what) ?? 0) + 1);
      trail.push(what);
      await visitor.page.touchscreen.tap(x, y);
    }
    await visitor.pass(0.3 + random());
    for (const error of visitor.errors.splice(0)) tell(error);
    held = (await visitor.page.evaluate(() => waits.datas.length)) > 0 ? held + 1 : 0;
    if (held === MAX_WAITING_TAPS) tell('The waiting view does not go');
  }
  console.log(`${TAPS} taps on ${tapped.size} places: ${told.size} kinds of error`);
} finally {
  await browser.close();
  site.close();
}
if (told.size > 0) throw new Error('Random taps found errors');
