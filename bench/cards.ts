// Measures the card table at its busiest: 33 moving cards in the hand, a plane with wings on its way to the table, and a
// bomb.

import { director, engine, instantiate, loadFonts, Node, openPage, type Prefab, Scene, SpriteAtlas } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import '#client/framework/index.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import '#protocol/ManorProtoType.ts';
import '#protocol/ProtoType.ts';
import { initUI } from '#client/framework/ui/ui-root.ts';
import { initView } from '#client/framework/view/View.ts';
import { HandPokerSelf } from '#client/room/main/handpoker/HandPokerSelf.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import '#client/src/boot/Setup.ts';
import { BombAction } from '#client/room/util/action/BombAction.ts';
import { deckOf } from '#client/room/util/mon/deck.ts';
import { initChannel } from '#client/src/framework/sdk/base/utils/guard.ts';
import fonts from '#generated/fonts.json';
import { usual } from './frames.ts';

import.meta.glob(
  [
    '../client/src/{common,config,gameJson,net,system}/**/*.ts',
    '../client/room/**/*.ts',
    '!../client/**/*.test.ts',
    '!../client/**/testing.ts',
    '!../client/**/fuzz.ts',
  ],
  { eager: true },
);

const FOUR_PLAYERS = 5;
const ROUNDS = 30;
const BUSY_FRAMES = 12;
const FRAME = 1 / 60;
const paint = requestAnimationFrame.bind(window);
const nextFrame = (): Promise<number> => new Promise(paint);

const load = async <T extends Prefab | SpriteAtlas>(route: AssetRoute<T>): Promise<T> => (await res.load(route)).value!;

function timed(work: () => void): number {
  const began = performance.now();
  work();
  return performance.now() - began;
}

async function openTable(): Promise<BombAction> {
  const canvas = new Node('Canvas');
  const scene = new Scene();
  scene.addChild(canvas);
  director.run(scene);
  initView();
  initUI();
  model.pokerAtlas = await load(R.common.intoRes(SpriteAtlas, 'poker/Poker'));
  model.gamePattern = FOUR_PLAYERS;
  apc.SeatMap.initSeatView(1, FOUR_PLAYERS, false);
  model.createSeatInfo();
  TabelState.setMainStatus(GameState.InGame);
  model.isInsertPoker = true;
  const { newRoom } = R['room-coreAssets'].prefab;
  const bomb = instantiate(await load(R['room-coreAssets'].action.bomb));
  canvas.addChild(instantiate(await load(newRoom)));
  canvas.addChild(bomb);
  return bomb.getComponent(BombAction)!;
}

const deck = deckOf(FOUR_PLAYERS).cards.toSorted((a, b) => b - a);
const hand = deck.slice(20, 53);
/** Four trios with their wings. */
const plane = [...[3, 4, 5, 6].flatMap((figure) => [1, 2, 3].map((suit) => figure * 10 + suit)), 71, 72, 81, 82];

function playAll(bomb: BombAction): void {
  const [own, right] = model.Seat;
  Object.assign(own!.handPoker, { poker: hand, total: hand.length });
  Object.assign(right!.outPoker, { poker: plane, eigenvalues: 24040031 });
  right!.outPoker.createShowCards([0, 0]);
  Object.assign(model, { lastTurnIndex: 1, nowTurnId: 2 });
  events.emit('S2C_CARDS_OUT', { sid: 2, cards: plane, tzz: 24040031, type: 0, isEnd: 0 } as never);
  events.emit('PICK_POKER', hand);
  bomb.play(1);
}

async function run(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  initChannel(apc.game.PFID);
  const bomb = await openTable();
  // From here on this page decides when a frame is drawn.
  window.requestAnimationFrame = () => 0;
  const busy: number[] = [];
  const answers: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    events.emit('ROOM_ON_GAEM_SHOW');
    await nextFrame();
    answers.push(timed(() => [playAll(bomb), engine.frame(FRAME)]));
    for (let frame = 0; frame < BUSY_FRAMES; frame++) {
      await nextFrame();
      busy.push(timed(() => engine.frame(FRAME)));
    }
    for (let rest = 0; rest < 4; rest++) engine.frame(0.25);
  }
  const { length } = director.scene!.getComponentInChildren(HandPokerSelf)!.pokerArray;
  if (length !== hand.length) throw new Error(`only ${length} cards`);
  const figures = {
    'the card table at its busiest, ms a frame': usual(busy),
    'the frame in which it begins, ms': usual(answers),
  };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
