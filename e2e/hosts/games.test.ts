import type { Page } from 'playwright-core';
import { playMiniGame, playQuickGame } from '../../client/src/framework/sdk/hosts/testing.ts';
import { ALL, FULFILLED, noAd, notPaid, playHosts } from './playHosts.ts';

const phone = (platform: string) => ({ app: { platform, os: 'Android' } });
/** It is tried again, and the player notices nothing. */
const played = { told: FULFILLED.video };

const miniGame = { ...phone('wechatgame'), play: (page: Page) => page.addInitScript(playMiniGame) };
const quickGame = (maker: string) => ({
  ...phone(`${maker}game`),
  play: (page: Page) => page.addInitScript(playQuickGame, maker),
});

playHosts({
  'a mini-game': { channel: 734, ...miniGame, moods: ALL, wishes: { pay: notPaid, video: played, share: {} } },
  // Whoever comes back at once has shared all the same.
  'another mini-game': {
    channel: 754,
    ...miniGame,
    wishes: { pay: notPaid, video: played, share: { told: FULFILLED.share } },
  },
  'a quick game': {
    channel: 785,
    ...quickGame('oppo'),
    wishes: { pay: notPaid, video: { ...noAd, told: 'video false 2' } },
  },
  // The store has taken the money and says that it failed: the goods come all the same.
  'a quick game with a store': {
    channel: 786,
    ...quickGame('huawei'),
    moods: ALL,
    wishes: { pay: { text: '购买成功!', told: FULFILLED.pay }, video: noAd },
  },
  'a quick game without ads': { channel: 787, ...quickGame('xiaomi'), wishes: { pay: notPaid } },
});
