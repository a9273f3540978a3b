import { expect, onTestFinished, test, vi } from 'vitest';
import { instantiate, type Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame } from '#client/framework/testing.ts';
import type { Stage } from '#engine/testing.ts';
import '../testing.ts';
import { gameAudio } from '../main/audioEffect/GameAudio.ts';
import { rData } from '../main/tableinfo/RData.ts';
import { OutCardAnimated } from './OutCardAnimated.ts';
import { countUp, TheCardAni } from './TheCardAni.ts';

/** Opens the layer of the effects. `shown` returns the names of the visible ones. */
async function open(): Promise<{ stage: Stage; node: Node; shown: () => string[] }> {
  vi.spyOn(gameAudio, 'playSound').mockResolvedValue(undefined as never);
  const stage = await openGame();
  const loading = res.load(R['room-coreAssets'].prefab.Animation);
  await stage.run(0.1);
  const node = instantiate((await loading).value!);
  stage.canvas.addChild(node);
  return { stage, node, shown: () => node.children.filter((child) => child.active).map(({ name }) => name) };
}

test('shows an effect for each kind of big play; bombs stay until the next hand, the others end by themselves', async () => {
  const { stage, node, shown } = await open();
  const { spring_node } = node.getComponent(OutCardAnimated)!;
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

const HERO = 'theCardAni';
const BOMB = 41_010_051;
const FIVES = [51, 52, 53, 54];

/** The player holds the card of a hero, and the player's bombs and springs double the multiple from 3 to 6. */
function holdHero(cid: number, endTime = -1): void {
  user.theCardList = [400100, cid].map((each) => ({ cid: each, startTime: 0, endTime }));
  Object.assign(rData, { landLordIndex: 1, lastTurnIndex: 0 });
  Object.assign(rData.score, { coef: 6, changeCoef: 2, baseMultiple: 1 });
  onTestFinished(() => {
    user.theCardList = [];
    rData.clearAll();
  });
}

const play = (seat: number, tzz = BOMB): void => events.emit('OUTCARD_ANIM', seat, tzz, FIVES);
const spring = (): void => events.emit('isSpring');

test.each([
  ["the player's bomb", {}, () => play(0), HERO],
  ["the player's rocket", {}, () => play(0, 51_020_160), HERO],
  ["the player's straight", {}, () => play(0, 21_050_034), 'straight'],
  ["another seat's bomb", {}, () => play(1), 'Bomb'],
  ['a replayed bomb', { isReplay: 1 }, () => play(0), 'Bomb'],
  ['a bomb in the blood game', { gamePattern: 3 }, () => play(0), 'Bomb'],
  ["a partner's spring", { lastTurnIndex: 2 }, spring, HERO],
  ['a spring against the player', { lastTurnIndex: 1 }, spring, 'spring_node'],
])('shows the right effect for %s', async (_, room, happen, greeter) => {
  holdHero(400200);
  const { stage, shown } = await open();
  await stage.run(0.1);
  Object.assign(rData, room);
  happen();
  expect(shown()).toEqual([greeter]);
});

test.each([
  ['the hero that everybody has', 400100, -1],
  ['a hero whose card has expired', 400200, 1],
])('shows the usual effect with %s', async (_, hero, endTime) => {
  holdHero(hero, endTime);
  const { stage, shown } = await open();
  await stage.run(0.1);
  play(0);
  expect(shown()).toEqual(['Bomb']);
});

test('lets the hero count up the multiple in place of the table', async () => {
  holdHero(400300);
  const { stage, node, shown } = await open();
  await stage.run(0.1);
  const told: string[] = [];
  for (const tag of ['THECARD_ANI_START', 'THECARD_GUANG'] as const) events.on(tag, () => told.push(tag), told);
  // The server sends the play before the multiple.
  Object.assign(rData.score, { coef: 3, changeCoef: 3 });
  play(0);
  Object.assign(rData.score, { coef: 6, changeCoef: 2 });
  events.emit('S2C_UPDATE_COEF');
  const { lab_multiple } = node.getComponentInChildren(TheCardAni)!;
  const seen = new Set<string>();
  for (let passed = 0; passed < 2; passed += 0.05) {
    seen.add(lab_multiple.string);
    await stage.run(0.05);
  }
  events.offThisArg(told);
  expect([...seen]).toEqual(['3倍', '4倍', '5倍', '6倍']);
  expect(told).toEqual(['THECARD_ANI_START', 'THECARD_GUANG']);
  expect(shown()).toEqual([]);
});

test.each([
  [3, 6, 2, [4, 5, 6]],
  [24, 48, 2, [27, 30, 34, 37, 41, 44, 48]],
  [3, 12, 4, [4, 5, 6, 7, 8, 9, 12]],
])('counts from %i to %i', (from, to, factor, values) => expect(countUp(from, to, factor)).toEqual(values));
