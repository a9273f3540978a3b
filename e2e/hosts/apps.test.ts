import { playShell } from '../../client/src/framework/sdk/hosts/testing.ts';
import { ALL, type Kind, playHosts } from './playHosts.ts';

const appOn = (channel: number, platform = 'android', pay = '支付失败'): Kind => ({
  channel,
  app: { platform, os: platform === 'ios' ? 'iOS' : 'Android' },
  play: (page) => page.addInitScript(playShell, { channel, isApple: platform === 'ios' }),
  wishes: {
    pay: { text: pay },
    video: { text: '没有合适的广告，请稍后再试', told: 'video false 2' },
    shareFromApp: { text: '分享失败!' },
  },
  isOld: true,
});

playHosts({
  'the own app': { ...appOn(537), moods: ALL },
  'the app of a maker of phones': appOn(672),
  'the app of another maker': { ...appOn(673), moods: ['refusing'] },
  'the app of a third maker': { ...appOn(773), moods: ['refusing'] },
  'an app with a store': appOn(671),
  'an app for Apple devices': { ...appOn(536, 'ios', '支付已取消'), moods: ALL },
});
