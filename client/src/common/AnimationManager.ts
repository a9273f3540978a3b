// Plays and stops skeleton animations and changes their attachments.

import {
  Node,
  ParticleSystem,
  type ParticleAsset,
  Skeleton,
  type SkeletonData,
  Sprite,
  SpriteFrame,
  type Texture,
} from '#engine';
import { apc } from '#client/framework/apc.ts';
import { logger } from '#engine/log.ts';

const log = logger('common');

declare global {
  interface ApcMembers {
    AnimationManager: typeof AnimationManager;
  }
}

/** @outside */
export enum E_SPINE_EVENT_TYPE {
  ANIMATION_START,
  ANIMATION_END,
  ANIMATION_COMPLETE,
  ANIMATION_EVENT,
}

type Maybe<T> = T | null | undefined;

function isThere(skeleton: Maybe<Skeleton>): skeleton is Skeleton {
  if (skeleton?.node) return true;
  log.error('Please do not pass in an empty node！');
  return false;
}

function nodeWith<T extends Sprite | Skeleton | ParticleSystem>(name: string, type: new () => T, props: Partial<T>): T {
  return new Node(name).addComponent(type, props);
}

export const AnimationManager = {
  /** `completed` is called after every loop. @outside */
  playSpineAni(
    skeleton: Maybe<Skeleton>,
    loop = false,
    name = 'Animation1',
    completed?: Maybe<() => void>,
    destroys = false,
  ): void {
    if (!isThere(skeleton)) return;
    skeleton.node.active = true;
    skeleton.loop = loop;
    skeleton.setAnimation(0, name, loop);
    skeleton.setCompleteListener(() => {
      completed?.();
      if (destroys) skeleton.node.destroy();
    });
  },

  /** @outside */
  hideSpineAni(skeleton: Maybe<Skeleton>, destroys = false): void {
    if (!isThere(skeleton)) return;
    skeleton.clearTracks();
    if (destroys) skeleton.node.destroy();
    else skeleton.node.active = false;
  },

  /** @outside */
  pasueSpineAni(skeleton: Maybe<Skeleton>, paused = true): void {
    if (isThere(skeleton)) skeleton.paused = paused;
  },

  /** Shows the attachment of another skeleton's slot. @outside */
  changeSlot(target: Skeleton, slot: string | number, source: Skeleton, sourceSlot: string | number): void {
    const attachment = source.getAttachment(String(sourceSlot));
    if (attachment) target.setAttachment(String(slot), attachment);
  },

  /** After each loop, adds the node to the list of finished ones. @outside */
  createSpineForAnimat(
    data: SkeletonData,
    name: string,
    finished: Node[],
    completed?: Maybe<() => void>,
    scale = 1,
    loop = true,
    timeScale = 1,
  ): Skeleton {
    const skeleton = nodeWith('spine', Skeleton, { data, loop, timeScale });
    skeleton.node.scale = scale;
    skeleton.setCompleteListener(() => {
      finished.push(skeleton.node);
      completed?.();
    });
    if (name) skeleton.setAnimation(0, name, loop);
    return skeleton;
  },

  /** @outside */
  createSpine(data: SkeletonData, scale = 1): Skeleton {
    const skeleton = nodeWith('spine', Skeleton, { data, loop: false });
    skeleton.node.scale = scale;
    return skeleton;
  },

  /** @outside */
  createSpriteWithSpriteFrame: (spriteFrame: SpriteFrame): Sprite => nodeWith('sprite', Sprite, { spriteFrame }),

  /** @outside */
  createParticleSystemQuad: (file: ParticleAsset): ParticleSystem =>
    nodeWith('particle_system_quad', ParticleSystem, { file }),

  /** Uses the whole texture. */
  createSkeletonRegion: (texture: Texture): SpriteFrame => new SpriteFrame(texture),

  /** @outside */
  changeSkeletonRegion(skeleton: Skeleton, slot: string, texture: Texture): void {
    const attachment = skeleton.getAttachment(slot);
    if (attachment) skeleton.setAttachment(slot, { ...attachment, frame: new SpriteFrame(texture) });
  },

  /** Plays the first animation once, then loops the second. @outside */
  playSkeletonAniOneToTwo(skeleton: Skeleton, first: string, second?: string): void {
    skeleton.setAnimation(0, first, !second);
    if (!second) return;
    skeleton.setCompleteListener(() => {
      skeleton.setCompleteListener(null);
      skeleton.setAnimation(0, second, true);
    });
  },
};

apc.defineVar('AnimationManager', AnimationManager);
