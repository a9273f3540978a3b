// Screens in tests: a scene without page or renderer, whose time passes only when the test says so.

import { vi } from 'vitest';
import { plainHost, setHost } from './host.ts';
import { assets, Camera, Component, director, display, engine, Node, RichText, Scene } from './index.ts';
import type { Vec2 } from './index.ts';
import { dropTimers, timerCount } from './scheduler.ts';
import { parseMarkup } from './text/markup.ts';
import { dropFingers, touches } from './touch.ts';
import { dropTweens, tweenCount } from './tween.ts';

const FRAME = 1 / 60;
const FINGER = 1;
/** Real milliseconds after which a load counts as lost. */
const PATIENCE = 60_000;

const later = setImmediate;
const realNow = Date.now;

/** What `engine.onError` got during the test. */
let errors: unknown[] = [];

export class Stage {
  constructor(
    readonly scene: Scene,
    readonly canvas: Node,
  ) {}

  /**
   * Lets time pass as in a browser: for each frame first the timers in milliseconds, with the promises that they wake.
   * It stands still while assets load.
   */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > FRAME / 2; left -= FRAME) {
      await loaded();
      await vi.advanceTimersByTimeAsync(FRAME * 1000);
      engine.frame(FRAME);
    }
    await loaded();
    await vi.advanceTimersByTimeAsync(0);
  }

  /** A finger touches the middle of the node, or of a component's node, and leaves it. Whoever is on top gets it. */
  tap(target: Node | Component): void {
    const at = middleOf(target);
    touches.down(FINGER, at);
    touches.up(FINGER, at);
  }

  /** A finger drags from the middle of the node in ten frames. It rests before it leaves, unless it flicks. */
  drag(target: Node | Component, by: Vec2, flick = false): void {
    const from = middleOf(target);
    const at = (part: number): Vec2 => ({ x: from.x + by.x * part, y: from.y + by.y * part });
    touches.down(FINGER, from);
    for (let i = 1; i <= 10; i++) {
      passFrame();
      touches.move(FINGER, at(i / 10));
    }
    for (let i = 0; i < 10 && !flick; i++) passFrame();
    touches.up(FINGER, at(1));
  }

  /** What runs and stands now. A screen that was opened and closed leaves these figures as they were. */
  counts(): { nodes: number; timers: number; tweens: number } {
    return { nodes: countNodes(this.scene), timers: timerCount(), tweens: tweenCount() };
  }

  /** The texts that can be seen, from top to bottom. */
  texts(): string[] {
    const found: { text: string; x: number; y: number }[] = [];
    collectTexts(this.scene, found);
    found.sort((a, b) => b.y - a.y || a.x - b.x);
    return found.map(({ text }) => text);
  }
}

const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

function passFrame(): void {
  vi.advanceTimersByTime(FRAME * 1000);
  engine.frame(FRAME);
}

async function loaded(): Promise<void> {
  const began = realNow();
  while (assets.pending > 0) {
    if (realNow() - began > PATIENCE) throw new Error(`${assets.pending} assets do not arrive`);
    await new Promise((resolve) => later(resolve));
  }
}

function middleOf(target: Node | Component): Vec2 {
  const node = target instanceof Node ? target : target.node;
  if (!node.activeInHierarchy) throw new Error(`"${node.name}" is not shown`);
  return node.toWorld({ x: (0.5 - node.anchorX) * node.width, y: (0.5 - node.anchorY) * node.height });
}

function collectTexts(node: Node, found: { text: string; x: number; y: number }[]): void {
  if (!node.activeInHierarchy || node.opacity === 0) return;
  const rich = node.getComponent(RichText);
  const text = node.label?.enabled ? String(node.label.string) : rich?.enabled ? plain(rich.string) : '';
  if (text) found.push({ text, ...node.toWorld() });
  for (const child of node.children) collectTexts(child, found);
}

const plain = (markup: string): string =>
  parseMarkup(markup)
    .map((span) => span.text)
    .join('');

/** Shows an empty scene of 1280 by 720 with the node "Canvas", on the fake timers of the test runner. */
export async function openStage(): Promise<Stage> {
  vi.useFakeTimers();
  const scene = new Scene('test');
  const canvas = new Node('Canvas');
  scene.addChild(canvas);
  const camera = new Node('Main Camera');
  camera.addComponent(Camera);
  canvas.addChild(camera);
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
  dropFingers();
  setHost(plainHost());
  display.reset();
  engine.measure = undefined;
  for (const asset of assets.cache.values()) assets.free(asset);
  for (const bundle of assets.bundles.values()) assets.removeBundle(bundle);
  assets.setUp({}, {});
  if (errors.length > 0) throw errors[0];
}
