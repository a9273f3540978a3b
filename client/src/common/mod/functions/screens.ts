// Portraits, channel checks and twinkling stars.

import { type Node, stopTweens, Texture, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { ChannelType, WITHOUT_VIDEOS } from '../../../framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '../../../framework/sdk/base/utils/guard.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';

// Portraits

const isOfThisPage = (url: string): boolean => url.startsWith(`${globalThis.location?.origin}/`);

/** Loads a portrait, or the default one if that fails. A portrait that the player has just chosen has no fallback. */
export async function loadHeadImg(retainer: Retainer, url?: string | null, isNew = false): Promise<Result<Texture>> {
  const remote = (): Promise<Result<Texture>> =>
    Promise.resolve(retainer.loadRemote<Texture>({ url: url!, ext: '.png' }, { retry: 2 }));
  if (isNew && url) return remote();
  // In a normal browser, other sites would refuse the request.
  if (url && /^https?:\/\//.test(url) && (!isWebDeveloper() || isOfThisPage(url))) {
    const face = await remote();
    if (face.ok) return face;
  }
  return retainer.load(R.common.intoRes(Texture, 'public', 'texture', 'special', 'face'));
}

// Channels

export const isThisPfid = (channels: readonly (number | string)[]): boolean =>
  channels.some((channel) => Number(channel) === Number(game.PFID));
export const isKSong = (): boolean => isThisPfid([ChannelType.Ksong]);
/** Whether the host shows rewarded videos. The karaoke app may switch them off. */
export const hasVideos = (): boolean => !isThisPfid(WITHOUT_VIDEOS) && (SwitchControl.kSongAd || !isKSong());

/** Whether the player has unlocked the tasks of the card room. */
export const unlockCondition = (): boolean => (user.unlockQueue[7]?.islock ?? 0) >= 1;

// Stars that light up one after another

interface Twinkle {
  /** Index of the first star. */
  index?: number;
  /** Rotation in degrees, once while it lights up and once while it fades. */
  angle?: number;
  /** Seconds from the fading of one star to the next. */
  delay?: number;
}

/** Animates the children of the node without end. */
export function starBlink(parent: Node, duration: number, { index = 0, angle = 0, delay = 0 }: Twinkle = {}): void {
  const at = index < parent.children.length ? index : 0;
  const star = parent.children[at];
  if (!star) return;
  const next = (): void => starBlink(parent, duration, { index: at + 1, angle, delay });
  const turn = () => tween(star).by(duration, { angle });
  tween(star)
    .parallel(tween(star).to(duration, { opacity: 255 }), turn())
    .parallel(tween(star).to(duration, { opacity: 0 }), turn(), tween(star).delay(delay).call(next))
    .set({ angle: 0 })
    .start();
}

export function stopStarsBlink(parent: Node): void {
  for (const star of parent.children) {
    star.opacity = 0;
    stopTweens(star);
  }
}
