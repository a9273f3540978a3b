import { ALL, FULFILLED, noAd, notPaid, playHosts } from './playHosts.ts';

/** It is tried again, and the player notices nothing. */
const played = { told: FULFILLED.video };

playHosts({
  734: { moods: ALL, wishes: { pay: notPaid, video: played, share: {} } },
  // Whoever comes back at once has shared all the same.
  754: { wishes: { pay: notPaid, video: played, share: { told: FULFILLED.share } } },
  785: { wishes: { pay: notPaid, video: { ...noAd, told: 'video false 2' } } },
  // The store has taken the money and says that it failed: the goods come all the same.
  786: { moods: ALL, wishes: { pay: { text: '购买成功!', told: FULFILLED.pay }, video: noAd } },
  787: { wishes: { pay: notPaid } },
});
