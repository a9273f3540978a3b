import { beforeEach, expect, test, vi } from 'vitest';
import { GameData } from '#client/core/data/GameData.ts';
import { WxUserData } from '#client/core/data/WxUserData.ts';
import Dot from '../dot/Dot.ts';
import DotData from '../dot/DotData.ts';
import { BannerAd, PALBannerAd } from '../sdk/ad/banner/banner-base.ts';
import { gridAd } from '../sdk/ad/grid/grid-entry.ts';
import { PALVideoAd, VideoAd } from '../sdk/ad/video/video-base.ts';
import { videoAd } from '../sdk/ad/video/video-entry.ts';
import { initChannel } from '../sdk/base/utils/guard.ts';
import { PALPay } from '../sdk/pay/pay-base.ts';
import { SdkUtil } from '../sdk/SdkUtil.ts';
import { AdExtensions } from './ad-extensions.ts';
import { ShareExtensions } from './share-extensions.ts';

let dots: string[];
beforeEach(() => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  apc.game = new GameData();
  apc.user = new WxUserData();
  initChannel(734);
  dots = [];
  const { dotName } = DotData;
  vi.spyOn(Dot, 'pickDot').mockImplementation(async (entry) => {
    dots.push(Object.entries(dotName).find(([, [number]]) => number === entry[0])![0]);
  });
});

test('in the web build a video rewards at once, and drops its listeners', () => {
  const onFinish = vi.fn();
  const shareDot = DotData.dotName.luckyBox_show;
  AdExtensions.showVideo('normal', { showDot: shareDot, listener: { onFinish } });
  expect(onFinish).toHaveBeenCalledExactlyOnceWith(true, 2);
  expect(dots).toEqual(['tv_start', 'luckyBox_show', 'tv_end']);
  AdExtensions.showVideo('normal');
  expect([onFinish.mock.calls.length, dots.slice(3)]).toEqual([1, ['tv_start', 'tv_end']]);
  expect(videoAd.ins.getAdIns('normal')).toBe(videoAd.ins.getAdIns('other'));
});

test('offers a share if there is no video', () => {
  const onFinish = vi.fn();
  vi.spyOn(videoAd.ins, 'getAdIns').mockReturnValue(
    Object.assign(new VideoAd('id', false), {
      show(this: VideoAd) {
        this.outListener.changeToShare?.();
      },
    }),
  );
  AdExtensions.showVideo('normal', { shareData: { title: 't', imageUrl: 'i' }, listener: { onFinish } });
  expect(onFinish).toHaveBeenCalledExactlyOnceWith(true, 2);
  const shared = vi.fn();
  ShareExtensions.share({ title: 't', imageUrl: ['a', 'b'], shareDot: [DotData.dotName.share_start] }, shared);
  expect([shared.mock.calls, dots]).toEqual([[[true, 2]], ['share_start']]);
});

test('hosts without ads and payments fail without an error', async () => {
  const success = vi.fn();
  const host = new PALPay();
  host.payForGame({ use: 6, shopId: 1, applecfg: '', success });
  expect([await host.payRestrictions(6), success.mock.calls.length]).toEqual([true, 0]);
  expect([gridAd.isCanShow(), new PALVideoAd().getIdFormKeyWithSafe('x')]).toEqual([false, '']);
  gridAd.showCondition.noAd = false;
  expect(gridAd.isCanShow()).toBe(true);
  gridAd.showCondition.noAd = true;
  const banners = new PALBannerAd();
  const [first, second] = [banners.getAdIns('normal'), banners.getAdIns('other')];
  first.show();
  second.show();
  expect([BannerAd.currentDisplayedAd === first, banners.getAdIns('normal') === first]).toEqual([true, true]);
  BannerAd.currentDisplayedAd = null;
});

test('a second tap cancels a login that waits for the shell', async () => {
  SdkUtil.awaitLogin();
  const first = SdkUtil.loginState;
  SdkUtil.awaitLogin();
  SdkUtil.loginStateCb!(1);
  expect([await first, await SdkUtil.loginState, SdkUtil.loginStateCb]).toEqual([3, 1, null]);
});

test('calls each listener once when the shell shows or hides the app', () => {
  const [shown, hidden] = [vi.fn(), vi.fn()];
  for (let i = 0; i < 2; i++) {
    SdkUtil.onShowSet(shown);
    SdkUtil.onHideSet(hidden);
  }
  SdkUtil.onGameViewShow();
  SdkUtil.onGameViewHide();
  SdkUtil.offAllGameViewMethod();
  SdkUtil.onGameViewShow();
  expect([shown.mock.calls.length, hidden.mock.calls.length]).toEqual([1, 1]);
});
