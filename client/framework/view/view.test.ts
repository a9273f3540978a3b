import { expect, test } from 'vitest';
import { display } from '#engine';
import { view } from '#client/framework/view/View.ts';
import { openGame } from '../testing.ts';
import { RatioType } from './view-adapters/PortraitAdapter.ts';

const insets = { left: 44, right: 44, top: 0, bottom: 21 };

test.each([
  [1024, 768, RatioType.Pad, 1334, 1000.5],
  [1334, 750, RatioType.x16_9, 1334, 750],
  [2160, 1080, RatioType.x16_9, 1500, 750],
  [2220, 1080, RatioType.x18_9, 1541.67, 750],
  [2400, 1080, RatioType.x18_9, 1666.67, 750],
  [2750, 1125, RatioType.x18_9, 1833.33, 750],
])('shows the whole design in a window of %d × %d', async (width, height, kind, seenWidth, seenHeight) => {
  const stage = await openGame();
  const kinds: RatioType[] = [];
  view.onResized((type: RatioType) => void kinds.push(type), kinds);
  display.setFrame({ width, height, pixelRatio: 2, insets });
  view.offResizedThisArg(kinds);
  const { width: w, height: h } = view.canvas_size_in_game;
  expect([kinds, w, h]).toEqual([[kind], expect.closeTo(seenWidth), expect.closeTo(seenHeight)]);
  expect([stage.canvas.width, stage.canvas.height]).toEqual([expect.closeTo(w), expect.closeTo(h)]);
  const edge = (44 * w) / width;
  expect(view.getUpdateCanvasFit()).toEqual({
    left: expect.closeTo(edge),
    right: expect.closeTo(edge),
    top: expect.closeTo(0),
    bottom: expect.closeTo(Math.max(0, (21 * h) / height - 15)),
  });
});
