import { beforeEach, describe, expect, test, vi } from 'vitest';
import { pacer } from './clock.ts';
import { Component, engine, Node, scheduler, stopTweens, stopTweensByTag, tween } from './index.ts';
import { openStage } from './testing.ts';
import type { Stage } from './testing.ts';

let stage: Stage;
beforeEach(async () => {
  stage = await openStage();
});

test('shortens a single slow frame, but not the frames of a slow page', () => {
  const pace = pacer();
  const steps = (seconds: number, count: number): number =>
    Array.from({ length: count }, () => pace(seconds)).reduce((sum, step) => sum + step, 0);
  expect(steps(1 / 60, 60)).toBeCloseTo(1);
  expect(pace(0.2)).toBeLessThan(0.04);
  expect(steps(1 / 60, 60)).toBeCloseTo(1);
  steps(0.2, 10);
  expect(steps(0.2, 5)).toBeCloseTo(1);
});

describe('timers', () => {
  /** Runs frames of `dt` seconds. Returns the frames in which the timer ran, with the seconds that it got. */
  function calls(dt: number, frames: number, interval: number, repeat?: number, delay?: number): string {
    const owner = {};
    const seen: string[] = [];
    let frame = 0;
    scheduler.schedule((passed) => seen.push(`${frame}:${+passed.toFixed(3)}`), owner, interval, repeat, delay);
    for (frame = 1; frame <= frames; frame++) engine.frame(dt);
    scheduler.unscheduleAll(owner);
    return seen.join(' ');
  }

  test.each([
    ['every frame', [0.1, 3, 0], '1:0.1 2:0.1 3:0.1'],
    ['first after one interval', [0.1, 6, 0.2], '2:0.2 4:0.2 6:0.2'],
    ['once', [0.1, 5, 0, 0, 0.2], '2:0.2'],
    ['twice after a delay', [0.1, 9, 0.3, 1, 0.1], '1:0.1 4:0.3'],
    ['time left over counts toward the next call', [0.2, 6, 0.3], '2:0.4 3:0.2 5:0.4 6:0.2'],
    ['at most once a frame', [0.25, 4, 0.1, 3], '1:0.25 2:0.25 3:0.25 4:0.25'],
    ['sixty frames are a second', [1 / 60, 121, 1], '60:1 120:1'],
  ] as const)('%s', (_, [dt, frames, interval, repeat, delay], expected) => {
    expect(calls(dt, frames, interval, repeat, delay)).toBe(expected);
  });

  test('run for hidden and detached targets', () => {
    class Watch extends Component {}
    const tick = vi.fn();
    const node = new Node();
    const watch = node.addComponent(Watch);
    watch.schedule(tick, 0.1);
    engine.frame(0.1);
    stage.canvas.addChild(node);
    node.active = false;
    engine.frame(0.1);
    node.parent = null;
    engine.frame(0.1);
    expect(tick).toHaveBeenCalledTimes(3);
    watch.unschedule(tick);
    engine.frame(0.1);
    expect(tick).toHaveBeenCalledTimes(3);
  });

  test('scheduling a callback again changes its timer', () => {
    const owner = {};
    const tick = vi.fn();
    scheduler.schedule(tick, owner, 1);
    engine.step(0.4);
    scheduler.schedule(tick, owner, 0.5);
    engine.step(0.1);
    expect(tick).toHaveBeenCalledTimes(1);
    scheduler.schedule(tick, owner, 0, 0, 0.3);
    engine.step(0.2);
    scheduler.schedule(tick, owner, 0, 0, 0.3);
    engine.step(0.2);
    expect(tick).toHaveBeenCalledTimes(1);
    engine.step(2);
    expect(tick).toHaveBeenCalledTimes(2);
  });

  test('begin to count in the frame after they were started', () => {
    const seen: string[] = [];
    const node = new Node();
    scheduler.schedule(
      () => {
        scheduler.schedule(() => seen.push('timer'), {}, 0, 0, 0.2);
        tween(node).to(0.2, { x: 10 }).start();
      },
      {},
      0,
      0,
    );
    engine.frame(0.2);
    expect([seen, node.x]).toEqual([[], 0]);
    engine.frame(0.2);
    expect([seen, node.x]).toEqual([['timer'], 10]);
  });
});

describe('tweens', () => {
  test('a sequence lasts as long as its steps, at any frame rate', () => {
    for (const dt of [1 / 60, 0.07, 0.25]) {
      const node = new Node();
      const seen: number[] = [];
      tween(node)
        .to(0.1, { x: 10 })
        .call(() => seen.push(node.x))
        .delay(0.05)
        .by(0.2, { x: 10, scale: 1 })
        .parallel(tween().to(0.1, { y: 5 }), tween().to(0.15, { opacity: 0 }))
        .call(() => seen.push(node.x, node.y, node.scale, node.opacity))
        .start();
      const frames = Math.ceil(0.5 / dt - 1e-6);
      for (let i = 1; i < frames; i++) engine.frame(dt);
      expect(seen).toEqual([10]);
      engine.frame(dt);
      expect(seen).toEqual([10, 20, 5, 2, 0]);
    }
  });

  test('apply easing, colours, curves and blinking', () => {
    const node = new Node();
    node.color = 0x000080;
    tween(node).to(1, { color: 0xff0080, x: 100 }, { easing: 'quadIn' }).start();
    const ball = new Node();
    tween(ball).bezierTo(1, { x: 0, y: 100 }, { x: 100, y: 100 }, { x: 100, y: 0 }).start();
    const lamp = new Node();
    lamp.opacity = 200;
    tween(lamp).blink(1, 2).start();
    const lights: number[] = [];
    for (let i = 0; i < 8; i++) {
      engine.frame(0.125);
      lights.push(lamp.opacity);
      if (i === 3) expect([node.x, node.color, ball.x, ball.y]).toEqual([25, 0x400080, 50, 75]);
    }
    expect(lights).toEqual([0, 200, 200, 0, 0, 200, 200, 200]);
    expect([node.color, ball.x, ball.y]).toEqual([0xff0080, 100, 0]);
  });

  test('repeat a part with new start values each time, also endlessly', () => {
    const node = new Node();
    tween(node)
      .by(0.1, { x: 1 })
      .repeat(3)
      .call(() => (node.y = 1))
      .start();
    engine.frame(0.25);
    expect([Math.round(node.x * 10), node.y]).toEqual([25, 0]);
    engine.frame(0.25);
    expect([Math.round(node.x), node.y]).toEqual([3, 1]);

    const ever = vi.fn();
    const endless = tween(node).call(ever).repeatForever().start();
    engine.frame(0.1);
    engine.frame(0.1);
    expect(ever).toHaveBeenCalledTimes(2);
    endless.stop();
  });

  test('can be stopped, tagged, restarted and cloned', () => {
    const [a, b] = [new Node(), new Node()];
    const done = vi.fn();
    const grow = tween(a).to(0.2, { scale: 2 }).call(done).tag(7);
    grow.start();
    grow.clone(b).start();
    engine.frame(0.1);
    stopTweensByTag(7);
    engine.frame(0.2);
    expect([a.scale, b.scale, grow.running]).toEqual([1.5, 1.5, false]);
    a.scale = 1;
    grow.start().start();
    engine.frame(0.1);
    expect(a.scale).toBe(1.5);
    stopTweens(a);
    engine.frame(0.2);
    expect(done).not.toHaveBeenCalled();
    grow.start();
    engine.frame(0.25);
    expect(done).toHaveBeenCalledTimes(1);
  });

  test('end the run when a callback stops or restarts them', () => {
    const node = new Node();
    const later = vi.fn();
    const own = tween(node)
      .call(() => (node.tag++ === 0 ? own.start() : own.stop()))
      .call(later)
      .start();
    engine.frame(0.1);
    expect([node.tag, own.running]).toEqual([1, true]);
    engine.frame(0.1);
    expect([node.tag, own.running]).toEqual([2, false]);
    expect(later).not.toHaveBeenCalled();
  });
});
