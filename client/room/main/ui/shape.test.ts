import { expect, onTestFinished, test } from 'vitest';
import { display, instantiate, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import '#client/room/index.ts';
import { openGame } from '#client/framework/testing.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { model } from '../tableinfo/RData.ts';
import { ButtonBoxSet } from './ButtonBoxSet.ts';
import { RoomPayOneCrl } from './RoomPayOneCrl.ts';
import { Shape, shiftForShape } from './shape.ts';

const setWindow = (width: number, height: number): void =>
  display.setFrame({ width, height, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });

test('moves side elements when the window changes its shape during a hand, and back again', async () => {
  const { scene } = await openGame();
  const seat = new Node();
  scene.addChild(seat);
  seat.setPosition(400, 10);
  setWindow(1624, 750);
  model.screenType = Shape.long;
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

test('places the offer after a lost hand beside the menu on a long phone', async () => {
  const stage = await openGame();
  setWindow(1624, 750);
  await stage.run(0.1);
  const loading = res.load(R['room-coreAssets'].prefab.newRoom);
  await stage.run(0.1);
  const prefab = (await loading).value!;
  onTestFinished(() => {
    model.screenType = Shape.usual;
    res.release(prefab);
  });
  model.screenType = Shape.long;
  const edges = instantiate(instantiate(prefab).getComponentInChildren(ButtonBoxSet)!.node.parent!);
  stage.canvas.addChild(edges);
  events.emit('PAY_ONE_SHOW');
  await stage.run(0.1);
  const menu = edges.getComponentInChildren(ButtonBoxSet)!.btn_menu.getBoundingBoxToWorld();
  const offer = edges.getComponentInChildren(RoomPayOneCrl)!.node.getBoundingBoxToWorld();
  expect(offer.x).toBeGreaterThanOrEqual(menu.x + menu.width);
});
