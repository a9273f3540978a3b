import type { Page } from 'playwright-core';
import { playPage } from '../../client/src/framework/sdk/hosts/testing.ts';
import { ALL, noAd, notPaid, playHosts } from './playHosts.ts';

const hostPage = { play: (page: Page) => page.addInitScript(playPage) };

playHosts({
  'a page among songs': { channel: 814, ...hostPage, moods: ALL, wishes: { pay: notPaid, video: noAd, share: {} } },
  'a page with a proof in its address': {
    channel: 789,
    search: '?gameopenid=anna&gameopenkey=k&pf=p',
    ...hostPage,
    wishes: { pay: notPaid },
  },
});
