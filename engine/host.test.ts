import { expect, test, vi } from 'vitest';
import { plainHost, setHost } from './host.ts';
import { display, game, Node, sys } from './index.ts';
import { openStage } from './testing.ts';

const NO_INSETS = { left: 0, right: 0, top: 0, bottom: 0 };

test.each([
  ['width', true, false, [2340, 1080], [1280, 591], 1.828],
  ['height', false, true, [1024, 768], [960, 720], 1.067],
  ['both, so that all is seen', true, true, [2340, 1080], [1560, 720], 1.5],
  ['neither, so that the window is covered', false, false, [2340, 1080], [1280, 591], 1.828],
] as const)('the design fits the %s', (_, fitWidth, fitHeight, [width, height], win, scale) => {
  display.setFrame({ width, height, pixelRatio: 2, insets: NO_INSETS });
  Object.assign(display, { fitWidth, fitHeight });
  expect([Math.round(display.winSize.width), Math.round(display.winSize.height)]).toEqual(win);
  expect(display.scaleX / 2).toBeCloseTo(scale, 3);
  expect(display.canvasSize).toEqual({ width: width * 2, height: height * 2 });
});

test('resizes scene and canvas before the resize event', async () => {
  const { scene, canvas } = await openStage();
  const seen = vi.fn(() => [scene.width, canvas.width, canvas.x, canvas.y]);
  const listener = new Node();
  display.on('resize', seen, listener);
  display.setFrame({ width: 640, height: 720, pixelRatio: 1, insets: { left: 32, right: 0, top: 0, bottom: 16 } });
  expect(seen).toHaveReturnedWith([1280, 1280, 640, 720]);
  expect(display.safeArea).toEqual({ x: 64, y: 32, width: 1216, height: 1408 });
  display.off('resize', seen, listener);
});

test('treats full or forbidden storage as empty', () => {
  sys.storage.set('key', 'text');
  expect(sys.storage.get('key')).toBe('text');
  sys.storage.remove('key');
  expect(sys.storage.get('key')).toBe(null);
  const store = (): never => {
    throw new Error('forbidden');
  };
  setHost({ ...plainHost(), store });
  sys.storage.set('key', 'text');
  expect(sys.storage.get('key')).toBe(null);
});

test('passes on when the page is shown and hidden', () => {
  const shown = vi.fn();
  game.on('show', shown);
  game.tell('show', { from: 'card' });
  game.off('show', shown);
  game.tell('show');
  expect(shown).toHaveBeenCalledExactlyOnceWith({ from: 'card' });
});
