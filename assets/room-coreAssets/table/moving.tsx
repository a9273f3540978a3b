/*
 * Turns a described effect into nodes and one clip named `play`. Picture and track of a move share
 * the name `part_` plus its index, which ties them together. Opacity is scaled from parts of 1 to
 * 255.
 */
import { Animation, AnimationClip, type Element, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import type { Move, Play } from '../../../art/look/moves.ts';

/** `here`: relative to the node, whatever seat the moves were made for. */
const trackOf = ({ x, y, angle, scale, alpha }: Move, path: string, here: boolean) => ({
  path,
  ...(!here && x && { x }),
  ...(!here && y && { y }),
  ...(angle && { angle }),
  ...(scale && { scale }),
  ...(alpha && { opacity: alpha.map(([time, part]) => [time, part * 255] as const) }),
});

interface MovingProps extends Place {
  play: Play;
  /**
   * Leaves out the x and y tracks; angle, scale and opacity still run.
   */
  here?: boolean;
  /**
   * Also starts the clip on load. Otherwise it runs once, when something plays it.
   */
  loop?: boolean;
}

/** The pictures of an effect, and the clip that moves them. */
export const Moving = ({ play: { seconds, moves }, here = false, loop = false, ...place }: MovingProps): Element => (
  <node {...place}>
    <Animation
      playOnLoad={loop}
      defaultClip={AnimationClip.of(
        'play',
        moves.map((move, i) => trackOf(move, `part_${i}`, here)),
        { duration: seconds, wrap: loop ? 'loop' : 'once' },
      )}
    />
    {moves.map(({ part }, i) => (
      <Picture name={`part_${i}`} src={R['room-coreAssets'].intoRes(SpriteFrame, 'texture/effect', part)} />
    ))}
  </node>
);
