import { expect, test } from 'vitest';
import { Node, Sprite, SpriteFrame, Texture } from '#engine';
import { openStage, type Stage } from '#engine/testing.ts';
import { touches } from '#engine/touch.ts';
import { Button, ButtonLimitType, ButtonState } from './Button.ts';

const EVENTS = Object.entries(Button.EventType);

/** Adds a button of 100 × 50 in the middle of the screen. `told` lists its events. */
function addButton(stage: Stage, props: Partial<Button> = {}): { button: Button; told: string[] } {
  const node = new Node('btn');
  node.setSize(100, 50);
  const button = node.addComponent(Button, props);
  stage.canvas.addChild(node);
  const told: string[] = [];
  for (const [name, event] of EVENTS) node.on(event, () => told.push(name.slice(6)));
  return { button, told };
}

const middle = { x: 640, y: 360 };
const at = (x: number, y = 0) => ({ x: middle.x + x, y: middle.y + y });

test.each([
  [
    'a tap',
    [
      [1, 0],
      [1, 'up'],
    ],
    'START END',
  ],
  [
    'a finger that slides out',
    [
      [1, 0],
      [1, 80],
      [1, 'up'],
    ],
    'START MOVE CANCEL',
  ],
  [
    'out and back in',
    [
      [1, 0],
      [1, 80],
      [1, 10],
      [1, 'up'],
    ],
    'START MOVE MOVE END',
  ],
  [
    'a second finger',
    [
      [1, 0],
      [2, 5],
      [2, 9],
      [1, 'up'],
    ],
    'START END',
  ],
] as const)('sends the right events for %s: %s', async (_, course, expected) => {
  const stage = await openStage();
  const { told } = addButton(stage);
  const down = new Map<number, { x: number; y: number }>();
  for (const [finger, x] of course) {
    if (x === 'up') touches.up(finger, down.get(finger)!);
    else if (down.has(finger)) touches.move(finger, at(x));
    else touches.down(finger, at(x));
    if (x !== 'up') down.set(finger, at(x));
  }
  expect(told.join(' ')).toBe(expected);
});

test.each([
  [ButtonLimitType.None, 3],
  [ButtonLimitType.Throttle, 2],
  [ButtonLimitType.Debounce, 1],
])('with limit type %d, turns taps at 0, 0.5 and 1.2 s into %d clicks', async (touch_limit, clicks) => {
  const stage = await openStage();
  const { button, told } = addButton(stage, { touch_limit });
  for (const wait of [0, 0.5, 0.7]) {
    await stage.run(wait);
    stage.tap(button);
  }
  expect(told.filter((event) => event === 'END')).toHaveLength(clicks);
});

test('shows a press by picture and size, and ignores touches while disabled', async () => {
  const stage = await openStage();
  const [normal, pressed, disabled] = [0, 1, 2].map(() => new SpriteFrame(new Texture(null, 10, 10)));
  const node = new Node();
  node.setSize(90, 50);
  node.addComponent(Sprite, { spriteFrame: normal! });
  const button = node.addComponent(Button, {
    sprite_transition: true,
    tween_transition: true,
    normal_sprite_frame: normal!,
    pressed_sprite_frame: pressed!,
    disabled_sprite_frame: disabled!,
  });
  stage.canvas.addChild(node);
  touches.down(1, middle);
  await stage.run(0.1);
  expect([node.sprite!.spriteFrame === pressed, node.scale, button.state]).toEqual([true, 0.95, ButtonState.InPressed]);
  touches.move(1, at(200));
  await stage.run(0.1);
  expect([node.sprite!.spriteFrame === normal, node.scale]).toEqual([true, 1]);
  touches.move(1, at(0));
  touches.up(1, middle);
  await stage.run(0.05);
  expect(node.scale).toBeGreaterThan(1);
  await stage.run(0.2);
  expect(node.scale).toBe(1);
  button.disable = true;
  let clicks = 0;
  button.onTouchEnd(() => clicks++);
  stage.tap(node);
  expect([node.sprite!.spriteFrame === disabled, clicks]).toEqual([true, 0]);
  button.disable = false;
  stage.tap(node);
  expect([node.sprite!.spriteFrame === normal, clicks]).toEqual([true, 1]);
});
