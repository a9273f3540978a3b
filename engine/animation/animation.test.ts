import { expect, test, vi } from 'vitest';
import {
  Animation,
  AnimationClip,
  director,
  engine,
  Node,
  Skeleton,
  SkeletonData,
  Sprite,
  SpriteFrame,
  Texture,
} from '#engine';
import { openStage } from '../testing.ts';

const frames = Array.from({ length: 6 }, (_, i) =>
  Object.assign(new SpriteFrame(new Texture(null, 10, 10)), { name: `${i}` }),
);

/** A node in an empty scene. */
async function shown(): Promise<Node> {
  await openStage();
  const node = new Node();
  director.scene!.addChild(node);
  return node;
}

async function clips(): Promise<{ animation: Animation; node: Node; log: string[] }> {
  const node = await shown();
  node.addComponent(Sprite);
  const child = new Node('arm');
  node.addChild(child);
  const run = Object.assign(AnimationClip.fromFrames(frames, 30), { name: 'run' });
  const wave = AnimationClip.of('wave', [
    {
      path: 'arm',
      angle: [
        [0, 0],
        [0.1, 90],
      ],
    },
  ]);
  const animation = node.addComponent(Animation, { clips: [run, wave], defaultClip: run });
  const log: string[] = [];
  animation.on('finished', (name) => log.push(`${name} finished`));
  animation.on('stop', (name) => log.push(`${name} stop`));
  engine.frame(0);
  return { animation, node, log };
}

test.each([1 / 60, 0.25])('a clip shows its pictures and finishes once, with frames of %f s', async (dt) => {
  const { animation, node, log } = await clips();
  animation.play();
  expect(node.sprite!.spriteFrame!.name).toBe('0');
  engine.frame(1 / 30);
  expect(node.sprite!.spriteFrame!.name).toBe('1');
  for (let t = 0; t < 0.3; t += dt) engine.frame(dt);
  expect(node.sprite!.spriteFrame!.name).toBe('5');
  expect(log).toEqual(['run finished', 'run stop']);
});

test('plays clips at the same time, repeats them, and stops them without finished', async () => {
  const { animation, node, log } = await clips();
  animation.play('run', 2);
  animation.playAdditive('wave');
  engine.frame(0.05);
  expect(node.find('arm')!.angle).toBe(45);
  engine.frame(0.2);
  expect([animation.isPlaying('run'), animation.isPlaying('wave')]).toEqual([true, false]);
  animation.stop();
  expect(log).toEqual(['wave finished', 'wave stop', 'run stop']);
});

const data = SkeletonData.of({
  slots: [{ name: 'body' }, { name: 'hat', parent: 'body', y: 10, show: 'straw' }],
  attachments: { hat: { straw: { frame: frames[0]! }, silk: { frame: frames[1]! } } },
  skins: { rich: { straw: 'silk' } },
  animations: {
    hop: {
      duration: 0.1,
      slots: {
        body: {
          y: [
            [0, 0],
            [0.1, 10],
          ],
        },
      },
      events: [
        [0, 'up'],
        [0.1, 'down'],
      ],
    },
    bare: { duration: 0.2, slots: { hat: { show: [[0.1, null]] } }, events: [[0.05, 'move']] },
  },
});

async function figure(): Promise<{ skeleton: Skeleton; log: string[] }> {
  const skeleton = (await shown()).addComponent(Skeleton, { data });
  const log: string[] = [];
  skeleton.setEventListener((name) => log.push(name));
  skeleton.setCompleteListener((track) => log.push(`${track.name} complete`));
  engine.frame(0);
  return { skeleton, log };
}

test('a loop reports every event and completion, however long the frame', async () => {
  const { skeleton, log } = await figure();
  skeleton.setAnimation(0, 'hop', true);
  engine.frame(0.21);
  expect(log).toEqual(['up', 'down', 'hop complete', 'up', 'down', 'hop complete', 'up']);
});

test('an animation started by the completion listener begins at that moment', async () => {
  const { skeleton, log } = await figure();
  skeleton.setCompleteListener(() => {
    skeleton.setCompleteListener(null);
    skeleton.setAnimation(0, 'bare');
  });
  skeleton.setAnimation(0, 'hop');
  engine.frame(0.16);
  expect(log).toEqual(['up', 'down', 'move']);
  expect(skeleton.getAttachment('hat')).not.toBeNull();
  engine.frame(0.05);
  expect(skeleton.getAttachment('hat')).toBeNull();
});

test('plays queued animations, and keeps the last pose until the animation is cleared', async () => {
  const { skeleton, log } = await figure();
  skeleton.setAnimation(0, 'hop', true);
  skeleton.addAnimation(0, 'bare');
  engine.frame(0.25);
  engine.frame(0.25);
  expect(log).toEqual(['up', 'down', 'hop complete', 'move', 'bare complete']);
  skeleton.clearTracks();
  engine.frame(0.25);
  expect(skeleton.getAttachment('hat')).toBeNull();
  skeleton.animation = '';
  expect(skeleton.getAttachment('hat')!.frame).toBe(frames[0]);
});

test('replaces pictures by skin and by slot', async () => {
  const { skeleton } = await figure();
  skeleton.skin = 'rich';
  expect(skeleton.getAttachment('hat')!.frame).toBe(frames[1]);
  skeleton.setAttachment('hat', { frame: frames[2]! });
  skeleton.setAttachment('none', { frame: frames[2]! });
  expect(skeleton.getAttachment('hat')!.frame).toBe(frames[2]);
  expect(skeleton.getAttachment('none')).toBeNull();
});

test('completes an unknown animation in the next frame', async () => {
  const { skeleton, log } = await figure();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  skeleton.setAnimation(0, 'dance');
  expect(log).toEqual([]);
  engine.frame(1 / 60);
  expect(log).toEqual(['dance complete']);
});
