import { expect, test } from 'vitest';
import { display, Node } from '#engine';
import { openGame } from '#client/framework/testing.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';
import { Shape, shiftForShape } from './shape.ts';

test('a window that changes its shape during a hand moves what stands aside, and back again', async () => {
  const { scene } = await openGame();
  const seat = new Node();
  scene.addChild(seat);
  seat.setPosition(400, 10);
  const setWindow = (width: number, height: number): void =>
    display.setFrame({ width, height, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });
  setWindow(1624, 750);
  rData.screenType = Shape.long;
  shiftForShape(seat.addComponent(XComponent), seat, (shape) => ({
    x: shape === Shape.long ? 40 : 0,
    y: shape === Shape.pad ? -130 : 0,
  }));
  const places = [[seat.x, seat.y]];
  for (const [width, height] of [
    [1334, 1000],
    [1334, 750],
    [1624, 750],
  ] as const) {
    setWindow(width, height);
    places.push([seat.x, seat.y]);
  }
  expect(places).toEqual([[440, 10], [400, -120], [400, 10], [440, 10]]); // prettier-ignore
});
