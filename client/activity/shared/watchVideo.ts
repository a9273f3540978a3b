import { apc } from '#client/framework/apc.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';

/** How it was watched, 2 as a video and 1 as a share in its place; null when the player broke it off. */
export function watchVideo(): Promise<number | null> {
  const { text: title, path: imageUrl } = apc.shareCfg.getTargetCfg({ key: 'normal' });
  return new Promise((resolve) => {
    const onFinish = (isFinished: boolean, way: number): void => resolve(isFinished ? way : null);
    AdExtensions.showVideo('normal', { shareData: { title, imageUrl }, listener: { onFinish } });
  });
}
