import { ALL, noAd, notPaid, playHosts } from './playHosts.ts';

playHosts({
  814: { moods: ALL, wishes: { pay: notPaid, video: noAd, share: {} } },
  789: { wishes: { pay: notPaid } },
});
