// Runs screens in tests: a scene without a page or renderer, with fake timers.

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
/** Real time after which a load fails the test. */
const LOAD_TIMEOUT_MS = 60_000;

const later = setImmediate;
const realNow = Date.now;

/** Errors reported by the engine during the test. */
let errors: unknown[] = [];

export class Stage {
  constructor(
    readonly scene: Scene,
    readonly canvas: Node,
  ) {}

  /** Runs frames as a browser does: first the timers with their promises, then the frame. Time stops while assets load. */
  async run(seconds: number): Promise<void> {
    for (let left = seconds; left > FRAME / 2; left -= FRAME) {
      await loaded();
      await vi.advanceTimersByTimeAsync(FRAME * 1000);
      engine.frame(FRAME);
    }
    await loaded();
    await vi.advanceTimersByTimeAsync(0);
  }

  /** Taps the middle of a node or of a component's node. As in the game, the topmost node there gets the touch. */
  tap(target: Node | Component): void {
    const at = middleOf(target);
    touches.down(FINGER, at);
    touches.up(FINGER, at);
  }

  /** Drags from the middle of the node in ten frames. The finger rests before it leaves, unless `flick` is set. */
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

  /** For tests of leaks: opening and closing a screen must not change these. */
  counts(): { nodes: number; timers: number; tweens: number } {
    return { nodes: countNodes(this.scene), timers: timerCount(), tweens: tweenCount() };
  }

  /** The visible texts, from top to bottom. */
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
    if (realNow() - began > LOAD_TIMEOUT_MS) throw new Error(`${assets.pending} assets do not arrive`);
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

/** Cleans up after a test, and throws the first error that the engine reported. */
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
