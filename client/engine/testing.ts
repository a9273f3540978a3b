// Screens in tests: a scene without page or renderer, whose time passes only when the test says so.
import { vi } from 'vitest';
import { assets, director, engine, Node, Scene } from './index.ts';
import { dropTimers } from './scheduler.ts';
import { dropTweens } from './tween.ts';

const FRAME = 1 / 60;

/** What `engine.onError` got during the test. */
let errors: unknown[] = [];

export class Stage {
  constructor(
    readonly scene: Scene,
    readonly canvas: Node,
  ) {}

  /** Lets time pass as in a browser: for each frame first the timers in milliseconds, with the promises that they wake. */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > FRAME / 2; left -= FRAME) {
      await vi.advanceTimersByTimeAsync(FRAME * 1000);
      engine.frame(FRAME);
    }
    await vi.advanceTimersByTimeAsync(0);
  }
}

/** Shows an empty scene of 1280 by 720 with the node "Canvas" in its middle, on the fake timers of the test runner. */
export async function openStage(): Promise<Stage> {
  vi.useFakeTimers();
  const scene = new Scene('test');
  scene.setSize(1280, 720);
  const canvas = new Node('Canvas');
  canvas.setPosition(640, 360);
  canvas.setSize(1280, 720);
  scene.addChild(canvas);
  director.run(scene);
  return new Stage(scene, canvas);
}

export function watchErrors(): void {
  errors = [];
  engine.onError = (error) => errors.push(error);
}

/** Empties what a test left behind, and throws the first error that the scene layer reported. */
export function closeStage(): void {
  director.run(new Scene());
  dropTimers();
  dropTweens();
  for (const asset of assets.cache.values()) assets.free(asset);
  for (const bundle of assets.bundles.values()) assets.removeBundle(bundle);
  assets.setUp({}, {});
  if (errors.length > 0) throw errors[0];
}
