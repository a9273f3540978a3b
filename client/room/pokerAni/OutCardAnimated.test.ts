import { instantiate, type Node } from '#engine';
import { expect, test, vi } from 'vitest';
import { R } from '#client/core/common/reference/R.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import '../testing.ts';
import { gameAudio } from '../main/audioEffect/GameAudio.ts';
import { OutCardAnimated } from './OutCardAnimated.ts';

test('big plays are greeted by their kind; bombs wait for the next hand, the others leave by themselves', async () => {
  const stage = await openGame();
  const loading = res.load(R['room-coreAssets'].prefab.Animation);
  await stage.run(0.1);
  const node = instantiate((await loading).value!);
  stage.canvas.addChild(node);
  const { spring_node } = node.getComponent(OutCardAnimated)!;
  const shown = (): string[] => node.children.filter((child: Node) => child.active).map(({ name }) => name);
  const sounds = (['bombEffect', 'playSpringSound', 'playRocketMusic'] as const).map((name) =>
    vi.spyOn(gameAudio, name).mockReturnValue(undefined),
  );
  for (const head of [4, 41, 121, 25, 151, 21, 22]) events.emit('OUTCARD_ANIM', 1, head * 1_000_000 + 40_034, []);
  expect(shown()).toEqual(['Bomb', 'Bomb', 'plane', 'rocket', 'straight', 'straight']);
  await stage.run(3);
  expect(shown()).toEqual(['Bomb', 'Bomb']);
  const camera = stage.canvas.getChildByName('Main Camera')!;
  expect([camera.x, camera.y]).toEqual([0, 0]);
  events.emit('isSpring');
  expect(spring_node.node.active).toBe(true);
  await stage.run(1.5);
  expect(spring_node.node.active).toBe(false);
  events.emit('NEXT_GAME');
  expect(shown()).toEqual([]);
  expect(sounds.map((sound) => sound.mock.calls.length)).toEqual([2, 1, 1]);
});
