import { AnimationClip, type SpriteFrame } from '#engine';

export const animUtils = {
  createFramesClip: (
    name: string,
    frames: SpriteFrame[],
    fps = 30,
    wrap: AnimationClip['wrap'] = 'once',
  ): AnimationClip => AnimationClip.of(name, [{ frames }], { fps, wrap }),
};
