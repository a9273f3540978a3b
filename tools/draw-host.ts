// Plays the first minutes of the game inside host apps, which stand-ins play, and keeps a picture of each step:
//   npm run host -- all /tmp/hosts
//   npm run host -- 734 /tmp/hosts --size 844x390 --notch 47 --mood refusing
// 734 is a channel of `e2e/hosts/hosts.ts`; the notch is in pixels, 0 for none. Moods: willing, refusing, silent, poor.

import fs from 'node:fs';
import { parseArgs } from 'node:util';
import type { Mood } from '../client/src/framework/sdk/hosts/testing.ts';
import { openBrowser } from '../e2e/browser.ts';
import { playHand } from '../e2e/hand.ts';
import { HOSTS, openHost } from '../e2e/hosts/hosts.ts';
import type { Visitor } from '../e2e/visitor.ts';

const { values, positionals } = parseArgs({
  args: process.argv.slice(2),
  allowPositionals: true,
  options: {
    size: { type: 'string', default: '844x390' },
    notch: { type: 'string', default: '47' },
    mood: { type: 'string', default: 'willing' },
  },
});
const [which, folder] = positionals;
const channels = which === 'all' ? [...HOSTS.keys()] : [Number(which)];
if (!folder || !channels.every((channel) => HOSTS.has(channel)))
  throw new Error('Name a channel, or all, and a folder');
fs.mkdirSync(folder, { recursive: true });
const [width, height] = values.size.split('x').map(Number);

/** Seconds until a step counts as not there. */
const WITHIN = 6;
const VIDEOS = ['赢豆翻倍', '免输', '领取2倍', 'btn_getDoubling'];
const [LOBBY, CONSENT] = ['快速开始', 'btn_accpet'];
const LOGIN = [CONSENT, 'btn_third', 'btn_wechat', 'btn_apple'];

async function tapIfThere(visitor: Visitor, ...wanted: string[]): Promise<string | undefined> {
  for (let waited = 0; waited < WITHIN; waited++) {
    const place = await visitor.glance(...wanted);
    if (place) {
      await visitor.tapAt(place);
      await visitor.pass(1);
      if (!place.isInTheWay) return place.what;
    } else await visitor.pass(1);
  }
  return undefined;
}

type Shoot = (name: string) => Promise<void>;

async function readTerms(visitor: Visitor, shoot: Shoot): Promise<void> {
  if (!(await tapIfThere(visitor, 'btn_appTerms', 'btn_termsOfService'))) return;
  await shoot('terms');
  // In the apps it is a web page.
  const close = visitor.page.locator('button');
  if ((await close.count()) > 0) await close.tap();
  else await tapIfThere(visitor, 'btn_sure');
}

/** Taps the buttons of the login until the lobby opens. */
async function logIn(visitor: Visitor, shoot: Shoot): Promise<void> {
  for (let isTicked = false; ;) {
    const place = await visitor.find(LOBBY, ...LOGIN);
    await shoot(place.what === LOBBY ? 'lobby' : 'login');
    if (place.what === LOBBY) return;
    if (place.what !== CONSENT && !isTicked) isTicked = Boolean(await tapIfThere(visitor, 'nd_noRead'));
    await visitor.tapAt(place);
    await visitor.pass(1.5);
  }
}

async function playHands(visitor: Visitor, shoot: Shoot): Promise<void> {
  await visitor.tap(LOBBY);
  await visitor.pass(4);
  await shoot('table');
  await playHand(visitor);
  await shoot('result');
  if (await tapIfThere(visitor, ...VIDEOS)) {
    await shoot('video');
    await visitor.pass(4);
    await shoot('video-end');
  }
  await visitor.tap('btn_quitRoom');
  await visitor.reachLobby();
}

async function invite(visitor: Visitor, shoot: Shoot): Promise<void> {
  for (const step of ['btn_friend', 'openRoom_btn']) await visitor.tap(step);
  await visitor.pass(3);
  await shoot('friends');
  if (await tapIfThere(visitor, 'btn_invite')) await shoot('invitation');
  await visitor.pass(4);
  await visitor.tap('解散');
  await tapIfThere(visitor, 'btn_common_sure');
  await visitor.reachLobby();
}

async function buy(visitor: Visitor, shoot: Shoot): Promise<void> {
  await visitor.tap('btn_shop');
  await visitor.pass(2);
  await shoot('shop');
  await visitor.tap('btn_buy');
  await visitor.pass(1);
  await shoot('purchase');
  await visitor.pass(4);
  await shoot('purchase-end');
}

async function play(channel: number): Promise<void> {
  const device = { mood: values.mood as Mood, notch: Number(values.notch), size: { width: width!, height: height! } };
  const { visitor, close } = await openHost(browser, channel, device);
  let count = 0;
  const shoot: Shoot = (name) => visitor.shoot(`${folder}/${channel}-${String(++count).padStart(2, '0')}-${name}.png`);
  try {
    await visitor.pass(1);
    await shoot('start');
    for (const step of [readTerms, logIn, playHands, invite, buy]) await step(visitor, shoot);
    await visitor.page.evaluate(() => history.back());
    // Some hosts close the game without a question. Then there is no page left to draw.
    await visitor.pass(1).then(
      () => shoot('way-out'),
      () => {},
    );
  } finally {
    await close();
  }
}

const browser = await openBrowser();
for (const channel of channels) await play(channel).catch((error: unknown) => console.error(channel, error));
await browser.close();
process.exit();
