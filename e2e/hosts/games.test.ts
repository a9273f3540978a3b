import { ALL, FULFILLED, noAd, notPaid, playHosts } from './playHosts.ts';

/** The client retries the video, so the player gets the reward after all. */
const played = { told: FULFILLED.video };

playHosts({
  734: { moods: ALL, wishes: { pay: notPaid, video: played, share: {} } },
  // On this host a share counts even if the player returns at once.
  754: { wishes: { pay: notPaid, video: played, share: { told: FULFILLED.share } } },
  785: { wishes: { pay: notPaid, video: { ...noAd, told: 'video false 2' } } },
  // The store reports an error although it has taken the money. The goods are delivered.
  786: { moods: ALL, wishes: { pay: { text: '购买成功!', told: FULFILLED.pay }, video: noAd } },
  787: { wishes: { pay: notPaid } },
});
