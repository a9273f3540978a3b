import type { Mood } from '../../client/src/framework/sdk/hosts/testing.ts';
import { ALL, type Kind, playHosts } from './playHosts.ts';

const app = (moods?: readonly Mood[], pay = '支付失败'): Kind => ({
  wishes: {
    pay: { text: pay },
    video: { text: '没有合适的广告，请稍后再试', told: 'video false 2' },
    shareFromApp: { text: '分享失败!' },
  },
  updates: 1,
  moods,
});

playHosts({
  537: app(ALL),
  672: app(),
  673: app(['refusing']),
  773: app(['refusing']),
  671: app(),
  536: app(ALL, '支付已取消'),
});
