// Opens the game in a simulated host app. Lists the hosts for which the client is built.

import type { Browser, Page } from 'playwright-core';
import {
  type Device,
  playMiniGame,
  playPage,
  playQuickGame,
  playShell,
  prepare,
  start,
} from '../../client/src/framework/sdk/hosts/testing.ts';
import type { ServerOptions } from '../../server/server.ts';
import { Pace } from '../pace.ts';
import { openSite, type TestSite } from '../site.ts';
import { Visitor } from '../visitor.ts';
import { answerHost } from './service.ts';

export interface HostApp {
  name: string;
  /** Missing for web pages. */
  app?: { platform: string; os: string };
  /** Query of the page's URL. */
  search?: string;
  /** Runs in the page, before the program. */
  play: readonly [standIn: (options: never) => void, options?: unknown];
}

const phone = (platform: string) => ({ app: { platform, os: platform === 'ios' ? 'iOS' : 'Android' } });
const shell = (channel: number, name: string, platform = 'android'): [number, HostApp] => [
  channel,
  { name, ...phone(platform), play: [playShell, { channel, isApple: platform === 'ios' }] },
];
const quickGame = (name: string, maker: string): HostApp => ({
  name,
  ...phone(`${maker}game`),
  play: [playQuickGame, maker],
});
const page = (name: string, search = ''): HostApp => ({ name, search, play: [playPage] });

/** By channel number. */
export const HOSTS = new Map<number, HostApp>([
  [734, { name: 'a mini-game', ...phone('wechatgame'), play: [playMiniGame] }],
  [754, { name: 'another mini-game', ...phone('wechatgame'), play: [playMiniGame] }],
  [785, quickGame('a quick game', 'oppo')],
  [786, quickGame('a quick game with a store', 'huawei')],
  [787, quickGame('a quick game without ads', 'xiaomi')],
  [789, page('a page with a proof in its address', '?gameopenid=anna&gameopenkey=k&pf=p')],
  [814, page('a page among songs')],
  shell(537, 'the own app'),
  shell(536, 'an app for Apple devices', 'ios'),
  shell(671, 'an app with a store'),
  shell(672, 'the app of a maker of phones'),
  shell(673, 'the app of another maker'),
  shell(773, 'the app of a third maker'),
]);

export interface OpenHost {
  visitor: Visitor;
  site: TestSite;
  close: () => Promise<void>;
}

/** Sets the safe area of a phone in landscape. The home bar is half as high as the notch is wide. */
async function cover(tab: Page, notch: number): Promise<void> {
  const devtools = await tab.context().newCDPSession(tab);
  const insets = { left: notch, right: notch, bottom: Math.floor(notch / 2) };
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets });
}

/** The page only draws if it has a `size`. `updates`: number of updates that the app finds, one after another. */
export async function openHost(
  browser: Browser,
  channel: number,
  { updates = 0, size, ...device }: Device & { updates?: number; size?: { width: number; height: number } },
  options: ServerOptions = {},
): Promise<OpenHost> {
  const { app, search = '', play } = HOSTS.get(channel)!;
  const pace = new Pace();
  const site = await openSite({ clock: pace.clock, ...options });
  pace.watch(site.server);
  const visitor = await Visitor.arrive(browser, site.url, pace, size);
  const { page: tab } = visitor;
  if (device.notch) await cover(tab, device.notch);
  await answerHost(tab, site, updates, device.mood === 'willing');
  await tab.addInitScript(prepare, device);
  await tab.addInitScript(play[0] as (options: unknown) => void, play[1]);
  await tab.addInitScript(start, { channel, app });
  await tab.goto(site.url + search);
  return { visitor, site, close: async () => (await visitor.leave(), site.close()) };
}
