// Compares the areas around the cards with the server's table at every step of whole hands.

import { expect, test, vi } from 'vitest';
import { display, engine, instantiate, Label, type Node, SpriteFrame, Texture } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { SkinInfo } from '#client/core/data/table/TableData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { INK } from '#client/kit/style.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { gridAd } from '#client/src/framework/sdk/ad/grid/grid-entry.ts';
import { multipleOf } from '../../../../server/tables/multiple.ts';
import { RightButtonArea } from '../../activity/RightButtonArea.ts';
import { RoomPlayerItem } from '../../newMain/player/RoomPlayerItem.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { BloodEnd } from '../result/BloodEnd.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { model } from '../tableinfo/RData.ts';
import { SeatResInfo } from '../tableinfo/ResInfo.ts';
import { TestTable } from '../testing.ts';
import { giveTurn } from '../turn.ts';
import { ClockArea } from './ClockArea.ts';
import { FlowingWaterControl } from './FlowingWaterControl.ts';
import { LabelChange } from './LabelChange.ts';
import { RemeberPoker } from './RemeberPoker.ts';
import { SelfInfo } from './SelfInfo.ts';
import { TipsArea } from './TipsArea.ts';

class Areas extends TestTable {
  counter!: RemeberPoker;

  async addCounter(): Promise<void> {
    const loading = res.load(R['room-coreAssets'].prefab.cardRecord);
    await this.stage.run(0.1);
    const node = instantiate((await loading).value!);
    this.node.addChild(node);
    this.counter = node.getComponent(RemeberPoker)!;
    this.counter.onInstantiate();
  }

  get clocks(): boolean[] {
    return this.node.getComponentInChildren(ClockArea)!.comp_clockSrc.map(({ node }) => node.active);
  }

  /** Words beside the seats, by view seat. */
  get tips(): string[] {
    const { children } = this.node.getComponentInChildren(TipsArea)!.nd_layerTips;
    return children.map((tip) => (tip.active ? textOf(tip) : ''));
  }

  /** Whether the player is told that nothing in the hand beats the last play. */
  get isBeaten(): boolean {
    return this.node.getComponentInChildren(SelfInfo)!.SelfDonotDeal.active;
  }

  get multiple(): number {
    return Number(this.node.getComponent(LabelChange)!.Multiple_Label.string);
  }
}
const textOf = (node: Node): string => node.getComponentInChildren(Label)!.string;

/** What the areas should show, from the server's table. */
function wanted({ room }: Areas) {
  const { table } = room;
  const { state, rules } = table.hand!;
  const own = table.seatOf(room.uid);
  const seats = state.hands.length;
  const turn = (state.turn - own + seats) % seats;
  const isPlaying = state.stage === 'play';
  const inOrder = <T>(list: readonly T[]): T[] => list.map((_, i) => list[(i + own) % seats]!);
  const others = state.hands.flatMap((cards, seat) => (seat === own ? [] : cards));
  const { toBeat, hands, wild } = state;
  const answers = (): number => rules.getAllHintCards([...hands[own]!], toBeat!.tzz, false, wild).length;
  return {
    isBeaten: isPlaying && turn === 0 && toBeat !== null && answers() === 0,
    clocks: state.hands.map((_, seat) => seat === turn && (isPlaying || (state.stage === 'bid' && seat !== 0))),
    ...(isPlaying && {
      tips: inOrder(state.lastPlays).map((play, seat) => (play?.tzz === 0 && seat !== turn ? '不出' : '')),
    }),
    // The blood game has no card counter.
    ...(state.stage !== 'bid' &&
      model.cardGame.hasLandlord && {
        counts: Array.from(
          { length: 15 },
          (_, i) => others.filter((card) => PokerParse.getFigure(card) === i + 3).length,
        ),
      }),
    multiple: multipleOf(state, own),
  };
}

test.each([
  ['ranked', 1],
  ['classic', 10],
  ['blood', 30],
  ['wild', 20],
  ['sky and floor', 40],
  ['four players', 50],
  ['continuous bomb', 70],
])('keeps clocks, words, counter and multiple correct, also after each reconnect: %s', async (_, gameType) => {
  const table = await Areas.open(gameType);
  await table.addCounter();
  let looks = 0;
  await table.room.follow('S2C_END_GAME', async () => {
    const { hand } = table.room.table;
    const state = TabelState.getMainStatus();
    if (!hand || state <= GameState.StartGame || state === GameState.GameOver) return;
    const moves = hand.moves.length;
    await table.settle();
    // In the blood game, a player who has finished leaves the table when the connection drops.
    if (looks++ % 2 && !model.personFinish(0)) await table.room.reconnect();
    await table.settle();
    if (hand.moves.length !== moves || hand.state.stage === 'over' || model.personFinish(0)) return;
    const { clocks, tips, counter, multiple, isBeaten } = table;
    expect({ isBeaten, clocks, tips, counts: counter.pokerCountArr, multiple }).toMatchObject(wanted(table));
  });
  expect(looks).toBeGreaterThan(10);
  engine.step(1);
  expect([table.clocks.includes(true), table.tips.join('')]).toEqual([false, '']);
  // The card counter loads too late for this hand.
  await table.addCounter();
  expect(table.counter.node.active).toBe(false);
});

test('folds the card counter with a tap on its arrow, and then has room for the ad', async () => {
  const table = await Areas.open(10);
  await table.until('S2C_FIRST_OUTCARDS');
  await table.stage.run(0.5);
  const counter = table.node.getComponentInChildren(RemeberPoker)!;
  const state = () => [counter.node.scale, gridAd.showCondition.counterShow];
  expect(state()).toEqual([1, true]);
  table.stage.tap(counter.btn_retract);
  await table.stage.run(0.5);
  expect(state()).toEqual([0, false]);
});

test('keeps the latest multiple when an older factor lands', async () => {
  const table = await Areas.open(10);
  await table.until('S2C_FIRST_OUTCARDS');
  for (const score of [
    { coef: 640, changeCoef: 2 },
    { coef: 960, changeCoef: 1 },
  ]) {
    Object.assign(model.score, score);
    events.emit('S2C_UPDATE_COEF');
    engine.step(0.1);
  }
  engine.step(2);
  expect(table.multiple).toBe(960);
});

test('gives the lead to the player when the seat that made the last play has finished', async () => {
  const table = await Areas.open(30);
  await table.until('S2C_FIRST_OUTCARDS');
  giveTurn(0, false);
  TabelState.setTurnStatus(TurnState.SelfDonotDeal);
  events.emit('S2C_CARDS_OUT_FAIL');
  expect(table.isBeaten).toBe(true);
  giveTurn(0, true);
  events.emit('S2C_ONE_END_GAME', 1);
  expect(table.isBeaten).toBe(false);
});

test('warns only at the end of the own turn, and shows a late clock face only for its own player', async () => {
  const table = await Areas.open(10, { first: 0 });
  const warning = vi.spyOn(gameAudio, 'countDownEffect');
  const clocks = table.node.getComponentInChildren(ClockArea)!;
  const [own, right] = clocks.comp_clockSrc;
  await table.until('S2C_FIRST_OUTCARDS');
  model.tableTime.outpokertime = 8;
  const turnTo = (seat: number): void => {
    giveTurn(seat, true);
    events.emit('NEXT');
  };
  turnTo(1);
  await table.settle();
  await table.settle();
  expect([right!.TimeLabel.string, warning.mock.calls.length]).toEqual(['03', 0]);
  turnTo(0);
  await table.settle();
  await table.settle();
  expect([own!.TimeLabel.string, warning.mock.calls.length]).toEqual(['03', 3]);

  // Received at the login; the table opened three seconds later.
  Object.assign(model.tableTime, { leftTime: 7, toldAt: serverNow() - 3000 });
  expect(model.tableTime.getTime()).toBe(4);

  // The record of a running hand may arrive just before the table starts.
  turnTo(1);
  Object.assign(model.tableTime, { leftTime: 7, toldAt: serverNow() });
  events.emit('S2C_RECOVER_GAME');
  clocks.start();
  expect(right!.TimeLabel.string).toBe('07');

  const faces: ((face: SpriteFrame | null) => void)[] = [];
  vi.spyOn(ModLoadAsset, 'loadGather').mockImplementation(() => new Promise((come) => faces.push(come)));
  const [first, second] = [new SpriteFrame(new Texture(null, 10, 10)), new SpriteFrame(new Texture(null, 10, 10))];
  const wear = (clockId: number): void => {
    model.skinInfo = [Object.assign(new SkinInfo(), { uid: model.Seat[1]!.userInfo.uid, clockId })];
    turnTo(1);
  };
  wear(200);
  wear(201);
  expect(right!.node.active).toBe(true);
  faces[1]!(second);
  faces[0]!(first);
  await table.stage.run(0.1);
  expect(right!.nd_face.sprite!.spriteFrame).toBe(second);
});

test.each([
  [10, '本局按开局时的游戏豆计算，新买的下局生效'],
  [30, '血流币请在大厅用游戏豆兑换'],
])('explains when newly bought money counts: game %i', async (gameType, words) => {
  const table = await Areas.open(gameType);
  vi.spyOn(moduleDispatcher, 'showShop').mockResolvedValue(true);
  const told = vi.spyOn(toast, 'show');
  await table.until('S2C_FIRST_OUTCARDS');
  const own = table.node.getComponentsInChildren(RoomPlayerItem).find(({ seatIndex }) => seatIndex === 0)!;
  table.stage.tap(own.btn_addBean);
  await table.stage.run(0.5);
  expect(told).toHaveBeenCalledWith(words);
});

test('lists payments with signs and colours', async () => {
  const table = await Areas.open(30);
  const flow = table.node.getComponentInChildren(FlowingWaterControl)!;
  BloodPatternData.flowingWater.detailsInfo = [
    { uid: 7, name: '一二三四五六七', money: 1234, tzz: 41_040_034 },
    { uid: 8, name: '八', money: -50, tzz: 1_010_034 },
  ];
  events.emit('NEXT_GAME');
  await table.stage.run(0.1);
  const rows = flow.waterList.content.children.map((row) => row.getComponentsInChildren(Label).map((l) => l.string));
  expect(rows).toEqual([
    ['压制(炸弹)', '一二三四五六...', '+ 1,234'],
    ['被压制(单张)', '八', '- 50'],
  ]);
  expect([flow.sumWater_label.string, flow.sumWater_label.node.color]).toEqual(['+ 1,184', INK.gold]);
  events.emit('S2C_ENTER_MATCH', { errCode: 0 } as never, 30);
  expect(flow.panelIsOn).toBe(false);
});

test.each([
  ['three', 10, 2],
  ['four', 50, 3],
])(
  'at a table of %s, hides text on the cloth that cards would cover by half, until the next hand',
  async (_, gameType, left) => {
    const table = await Areas.open(gameType);
    await table.until('S2C_FIRST_OUTCARDS');
    display.setFrame({ width: 844, height: 390, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });
    const { node } = table.node.getComponentInChildren(LabelChange)!.nd_writing.getComponentInChildren(Label)!;
    const opacityAfter = async (event: 'S2C_END_GAME' | 'GO_NEXT'): Promise<number> => {
      events.emit(event);
      await table.stage.run(0.5);
      return node.opacity;
    };
    expect(node.opacity).toBe(255);
    model.Seat[left]!.handPoker.total = 14;
    model.isEndGame = true;
    expect(await opacityAfter('S2C_END_GAME')).toBe(0);
    model.isEndGame = false;
    expect(await opacityAfter('GO_NEXT')).toBe(255);
  },
);

test('shows the final places of a blood game until the player goes on', async () => {
  const table = await Areas.open(30);
  model.resultInfo.seats = [
    { name: '我', finishIndex: 2, changeCoin: -120 },
    { name: '甲', finishIndex: 3, changeCoin: -360 },
    { name: '乙', finishIndex: 1, changeCoin: 480 },
  ].map((seat) => Object.assign(new SeatResInfo(), seat));
  events.emit('S2C_END_GAME');
  // The table clears the hand first.
  model.resultInfo.seats = [];
  events.emit('NEXT_GAME');
  await table.stage.run(0.5);
  const end = () => table.node.getComponentInChildren(BloodEnd);
  expect(end()!.lbl_total.string).toBe('-120');
  expect(end()!.nd_places.map((place) => place.getChildByName('lbl_name')!.label!.string)).toEqual(['乙', '我', '甲']);
  const { lost } = end()!;
  const title = () => end()!.nd_title.spriteFrame;
  expect(title()).toBe(lost);
  end()!.show([Object.assign(new SeatResInfo(), { name: '我', finishIndex: 2, changeCoin: 0 })]);
  expect([lost, end()!.won]).not.toContain(title());
  const activities = table.node.getComponentInChildren(RightButtonArea)!.node;
  const place = activities.x;
  events.emit('S2C_ENTER_MATCH', { errCode: 0 } as never, 30);
  await table.stage.run(0.1);
  expect(end()).toBeNull();
  // The activities have made room for the list.
  expect(place).toBeLessThan(0);
  expect(activities.x).toBeGreaterThan(0);
});
