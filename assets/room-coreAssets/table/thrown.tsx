import { Animation, AnimationClip, type Element, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import type { RoomInterActiveItemBase } from '#client/room/newMain/interActive/RoomInterActiveItemBase.ts';

interface ThrownProps {
  what: string;
  item: new () => RoomInterActiveItemBase;
  /** How many pictures the hit has. `every`: seconds for each. */
  hits: number;
  every: number;
  /** Positions of the flying item and of the hit. */
  thing?: readonly [x: number, y: number];
  hit?: readonly [x: number, y: number];
  /** Mirrors the pictures. */
  flip?: boolean;
}

const picture = (name: string) => R['room-coreAssets'].intoRes(SpriteFrame, 'texture/throw', name);

/** An item that players throw at each other. */
export const Thrown = ({ what, item: Item, hits, every, flip = false, ...places }: ThrownProps): Element => {
  const { thing = [0, 0], hit = [0, 0] } = places;
  const frames = Array.from({ length: hits }, (_, i) => picture(`hit_${what}_${i + 1}`));
  return (
    <node name={`interactive_${what}`}>
      <Item />
      <Picture name="nd_thing" src={picture(`throw_${what}`)} x={thing[0]} y={thing[1]} scaleX={flip ? -1 : 1} />
      <Picture name="nd_hit" src={frames[0]!} x={hit[0]} y={hit[1]} scaleX={flip ? -1 : 1}>
        <Animation defaultClip={AnimationClip.fromFrames(frames, 1 / every)} />
      </Picture>
    </node>
  );
};
