import { Asset, type Route, type SpriteFrame } from '../assets/index.ts';
import { isRoute } from '../prefab.ts';
import type { Key } from './keys.ts';

export const POSE_FIELDS = ['x', 'y', 'angle', 'scaleX', 'scaleY', 'opacity'] as const;
export type Pose = Record<(typeof POSE_FIELDS)[number], number>;

/** A part of a figure. It moves with its parent and shows one picture. Opacity is 0 to 255. */
export interface Slot extends Partial<Pose> {
  name: string;
  parent?: string;
  /** The picture that it shows without an animation. */
  show?: string;
}

/** A picture in a slot. */
export interface Attachment {
  frame: SpriteFrame | Route;
  x?: number;
  y?: number;
  angle?: number;
  scale?: number;
}

export interface SkeletonClip {
  /** Seconds. */
  duration: number;
  slots?: Record<
    string,
    Partial<Record<keyof Pose, readonly Key[]>> & {
      show?: readonly (readonly [time: number, attachment: string | null])[];
    }
  >;
  events?: readonly (readonly [time: number, name: string])[];
}

interface Description {
  /** From back to front; parents before their children. */
  slots: Slot[];
  /** By slot and name. */
  attachments: Record<string, Record<string, Attachment>>;
  /** By skin: the picture that replaces another. */
  skins?: Record<string, Record<string, string>>;
  animations: Record<string, SkeletonClip>;
}

type NamedAttachment = Omit<Attachment, 'frame'> & { frame: string };
type Named = Omit<Description, 'attachments'> & { attachments: Record<string, Record<string, NamedAttachment>> };

/** A skeleton: the parts, pictures and animations of a figure. */
export class SkeletonData extends Asset implements Description {
  slots: Slot[] = [];
  attachments: Record<string, Record<string, Attachment>> = {};
  skins: Record<string, Record<string, string>> = {};
  animations: Record<string, SkeletonClip> = {};

  static of(description: Description): SkeletonData {
    return Object.assign(new SkeletonData(), description);
  }

  /** Makes the skeletons of a bundle. Their pictures are given by path. */
  static ofBundle(bundle: string, described: Readonly<Record<string, Named>>): Record<string, SkeletonData> {
    const route = (one: NamedAttachment): Attachment => ({ ...one, frame: { bundle, path: one.frame } });
    const routes = (pictures: Record<string, NamedAttachment>): Record<string, Attachment> =>
      Object.fromEntries(Object.entries(pictures).map(([name, one]) => [name, route(one)]));
    const data = ({ attachments, ...rest }: Named): SkeletonData =>
      SkeletonData.of({
        ...rest,
        attachments: Object.fromEntries(Object.entries(attachments).map(([slot, one]) => [slot, routes(one)])),
      });
    return Object.fromEntries(Object.entries(described).map(([path, one]) => [`${path}.json`, data(one)]));
  }

  override routes(): Route[] {
    return Object.values(this.attachments)
      .flatMap((pictures) => Object.values(pictures))
      .map(({ frame }) => frame)
      .filter(isRoute);
  }
}
