import { Asset, type Route, type SpriteFrame } from '../assets/index.ts';
import type { Node } from '../node.ts';
import { isRoute, loaded } from '../prefab.ts';
import { valueAt, type Key } from './keys.ts';

const MOVING = ['x', 'y', 'angle', 'scale', 'scaleX', 'scaleY', 'opacity'] as const;

/** How an animation changes one node: its fields over time, and the pictures of its sprite. */
export interface ClipTrack extends Partial<Record<(typeof MOVING)[number], readonly Key[]>> {
  /** Path of the node below the animation's own; by default that node itself. */
  path?: string;
  frames?: readonly (SpriteFrame | Route)[];
}

function lengthOf(track: ClipTrack, fps: number): number {
  const ends = MOVING.map((field) => track[field]?.at(-1)?.[0] ?? 0);
  return Math.max(...ends, (track.frames?.length ?? 0) / fps);
}

/** An animation of nodes. */
export class AnimationClip extends Asset {
  /** Seconds. */
  duration = 0;
  wrap: 'once' | 'loop' = 'once';
  /** Pictures per second. */
  fps = 30;
  tracks: readonly ClipTrack[] = [];

  static fromFrames(frames: readonly (SpriteFrame | Route)[], fps = 30): AnimationClip {
    return AnimationClip.of('', [{ frames }], { fps });
  }

  /** By default it lasts until its last key or picture. */
  static of(
    name: string,
    tracks: readonly ClipTrack[],
    options: Partial<Pick<AnimationClip, 'duration' | 'wrap' | 'fps'>> = {},
  ): AnimationClip {
    const clip = Object.assign(new AnimationClip(), { name, tracks }, options);
    clip.duration ||= Math.max(0, ...tracks.map((track) => lengthOf(track, clip.fps)));
    return clip;
  }

  override routes(): Route[] {
    return this.tracks.flatMap((track) => track.frames ?? []).filter(isRoute);
  }

  /** Applies the clip's values at a time to the node and its children. */
  pose(root: Node, time: number): void {
    for (const track of this.tracks) {
      const node = track.path ? root.find(track.path) : root;
      if (!node) continue;
      for (const field of MOVING) {
        const keys = track[field];
        if (keys) node[field] = valueAt(keys, time);
      }
      const { frames } = track;
      if (!frames?.length || !node.sprite) continue;
      // Without the tolerance, rounding would sometimes show a picture one frame late.
      const index = Math.min(frames.length - 1, Math.floor(time * this.fps + 1e-4));
      node.sprite.spriteFrame = loaded(frames[index]!);
    }
  }
}
