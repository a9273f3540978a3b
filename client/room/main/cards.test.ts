// Plays whole hands against the real server and compares the cards that the table shows.

import { expect, test, vi } from 'vitest';
import { engine, type Node, type Vec2 } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { view } from '#client/framework/view/View.ts';
import { PokerView } from '#client/src/common/poker/PokerView.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { touches } from '#engine/touch.ts';
import type { CardCode } from '#protocol/cards.ts';
import type { Stack } from '../../../server/tables/testing.ts';
import { AlgorithmEntrance } from '../util/AlgorithmEntrance.ts';
import { CountPoker } from './handpoker/CountPoker.ts';
import { HandPokerSelf } from './handpoker/HandPokerSelf.ts';
import { RoomOperateBtnCrl } from './main/RoomOperateBtnCrl.ts';
import { OutPokerArea } from './outpoker/OutPokerArea.ts';
import { OutPokerOther } from './outpoker/OutPokerOther.ts';
import { ownPlay } from './ownPlay.ts';
import { mayOpenAtLead } from './parse/RoomInGameDataParse.ts';
import type { PokerAttributes } from './poker/PokerAttributes.ts';
import type { PokerHand } from './poker/PokerHand.ts';
import { PokerOut } from './poker/PokerOut.ts';
import { rpData } from './replay/ReplayInfo.ts';
import { CanOutArea } from './selfbutton/CanOutArea.ts';
import { DoubleArea } from './selfbutton/DoubleArea.ts';
import { SnatchArea } from './selfbutton/SnatchArea.ts';
import { model } from './tableinfo/RData.ts';
import { TestTable } from './testing.ts';
import { SelectPokerType } from './toppoker/SelectPokerType.ts';
import { giveTurn } from './turn.ts';
import { SnatchArea_pw } from './ui/SnatchArea_pw.ts';

class Table extends TestTable {
  get hand(): HandPokerSelf {
    return this.node.getComponentInChildren(HandPokerSelf)!;
  }
  get shown(): number[] {
    return this.hand.pokerArray.map(({ card }) => card.getPokerValue());
  }
  get raised(): number[] {
    return this.hand.pokerArray.filter(({ card }) => card.node.y > 20).map(({ card }) => card.getPokerValue());
  }

  /** Gives the player this hand and the turn: to beat a play, or to lead. */
  turn(hand: CardCode[], toBeat: CardCode[] = []): void {
    const eigenvalues = toBeat.length > 0 ? AlgorithmEntrance.Algorithm.getFeature(toBeat) : 0;
    TabelState.setMainStatus(GameState.InGame);
    Object.assign(model.getSelfSeat()!.handPoker, { poker: hand, total: hand.length });
    Object.assign(model.lastPokerInfo, { eigenvalues, bigoutpoker: toBeat, seatindex: 2 });
    giveTurn(0, toBeat.length === 0);
    events.emit('ROOM_ON_GAEM_SHOW');
    this.actions.node.active = false;
    this.actions.node.active = true;
    engine.step(0.3);
  }

  get actions(): CanOutArea {
    return this.node.getComponentsInChildren(CanOutArea)[0]!;
  }

  /** Moves a finger from one card over others. It touches the part that the next card leaves uncovered. */
  touch(from: CardCode, ...by: CardCode[]): void {
    const at = (code: CardCode): Vec2 => {
      const { left, right } = this.hand.pokerArray.find(({ card }) => card.getPokerValue() === code)!;
      return this.hand.nd_pokerRenderBox.toWorld({ x: Math.min((left + right) / 2, left + 20), y: 40 });
    };
    touches.down(1, at(from));
    for (const code of by) touches.move(1, at(code));
    touches.up(1, at(by.at(-1) ?? from));
    engine.step(0.2);
  }
}

const open = (gameType = 10, cards?: Stack): Promise<Table> => Table.open(gameType, cards);

test('deals the cards one by one, and shows them all when the bidding begins', async () => {
  const table = await open();
  await table.until('S2C_START_GAME');
  const seen = (): number => table.hand.pokerArray.filter(({ card }) => card.node.opacity === 255).length;
  expect([table.shown.length, seen()]).toEqual([17, 0]);
  engine.step(1);
  expect(seen()).toBeGreaterThan(3);
  expect(seen()).toBeLessThan(17);
  engine.step(1.3);
  expect(seen()).toBe(17);
  await table.until('S2C_WHO_FIRST');
  expect(model.postState).toBe(2);
  expect(table.shown).toEqual(model.getSelfSeat()!.handPoker.poker);
});

const HAND = [170, 144, 143, 132, 131, 124, 113, 112, 111, 103, 94, 84, 83, 82, 81, 73, 62];

test.each([
  ['a tap when leading', [], [124], [124]],
  ['a tap that answers a pair', [54, 53], [112], [112, 111]],
  ['a tap that answers a single', [54], [111], [111]],
  ['a drag over more than a straight', [], [144, 73], [143, 131, 124, 111, 103, 94, 81, 73]],
  ['a drag that answers a trio with a single', [54, 53, 52, 31], [124, 94], [113, 112, 111, 94]],
  ['a drag and back', [], [124, 94, 124], [124]],
])('raises the cards that the player means: %s', async (_, toBeat, path, raised) => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND, toBeat);
  table.touch(...(path as [number]));
  expect(table.raised).toEqual(raised);
  expect(model.SelfPokerSelect.getSelectedPoker()).toEqual(raised);
  events.emit('PICK_POKER', []);
  engine.step(0.2);
  expect(table.raised).toEqual([]);
});

test('raises both cards of an answer when both are tapped quickly, and lowers one on a later tap', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND, [54, 53]);
  table.touch(132);
  table.touch(131);
  expect(table.raised).toEqual([132, 131]);
  engine.step(1);
  table.touch(131);
  expect(table.raised).toEqual([132]);
});

test('marks a card on touch and ignores a second finger', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  const [first, second] = table.hand.pokerArray.map(({ card }) => card);
  const at = (card: PokerHand): Vec2 => card.node.toWorld({ x: -50, y: 60 });
  touches.down(1, at(first!));
  expect([first!.isSetColor, second!.isSetColor]).toEqual([true, false]);
  touches.down(2, at(second!));
  touches.up(2, at(second!));
  touches.up(1, at(first!));
  engine.step(0.2);
  expect(table.raised).toEqual([170]);
});

test('raises the lowered cards of a second drag, and lowers the raised ones', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  table.touch(124);
  table.touch(132, 113);
  expect(table.raised).toEqual([132, 131, 113]);
});

/** Cards on the table, by view seat. */
const onTable = (table: Table): number[][] =>
  table.node
    .getComponentsInChildren(OutPokerArea)
    .filter(({ node }) => node.active)
    .toSorted((a, b) => a.seatIndex - b.seatIndex)
    .map(({ node }) => cardsOf(node));
const cardsOf = (area: Node): number[] =>
  area.children.map((card) => card.getComponent(PokerView)!.PokerAttribute!).map(codeOf);
const codeOf = (card: PokerAttributes): number => card.getWildValue() || card.getPokerValue();
const inOrder = (codes: readonly number[]): number[] => codes.toSorted((a, b) => a - b);

/** Expects the table to show what the model holds. */
function expectTable(table: Table): void {
  const { Seat, nowTurnId, isOverPostPoker } = model;
  if (!isOverPostPoker) return;
  const hand = inOrder(Seat[0]!.handPoker.poker);
  expect(inOrder(table.hand.pokerArray.map(({ card }) => card.node.tag))).toEqual(hand);
  const counts = table.node.getComponentsInChildren(CountPoker).filter(({ node }) => node.activeInHierarchy);
  expect(counts.map(({ nCount }) => nCount)).toEqual(Seat.slice(1).map(({ handPoker }) => handPoker.total));
  if (TabelState.getMainStatus() !== GameState.InGame) return;
  const plays = Seat.map(({ outPoker }, seat) => (seat === nowTurnId ? [] : outPoker.showData.map(codeOf)));
  expect(onTable(table).map(inOrder)).toEqual(plays.map(inOrder));
}

test.each([
  ['ranked', 1],
  ['classic', 10],
  ['wild', 20],
  ['blood', 30],
  ['sky and floor', 40],
  ['four players', 50],
  ['continuous bomb', 70],
])('shows a whole hand correctly, also after each reconnect: %s', async (_, gameType) => {
  const table = await open(gameType);
  let looks = 0;
  await table.room.follow('S2C_END_GAME', async () => {
    const { hand } = table.room.table;
    if (!hand || TabelState.getMainStatus() === GameState.GameOver) return;
    const moves = hand.moves.length;
    await table.settle();
    // In the blood game, a player who is out leaves the table when the connection drops.
    if (looks++ % 2 && !model.getSelfUserInfo()?.finishEnd) await table.room.reconnect();
    await table.settle();
    if (hand.moves.length === moves && !model.getSelfUserInfo()?.finishEnd) expectTable(table);
  });
  expect(looks).toBeGreaterThan(10);
  engine.step(1);
  expect(table.shown).toEqual([]);
});

test("shows the player's cards on the table at once, and returns them when the server refuses the play", async () => {
  const table = await open(10, { first: 0 });
  table.room.net.latency = 500;
  await table.until('S2C_FIRST_OUTCARDS');
  while (model.nowTurnId !== 0) await table.room.follow('NEXT', () => table.settle());
  const hand = table.shown;
  const pair = [hand.at(-1)!, hand[0]!];
  events.emit('PICK_POKER', pair);
  ownPlay.make(pair, 2010031);
  engine.step(0.4);
  expect([onTable(table)[0], table.shown]).toEqual([expect.any(Array), hand.slice(1, -1)]);
  expect(onTable(table)[0]).toHaveLength(2);
  await table.run(1.2);
  expect(table.room.names).toContain('S2C_CARDS_OUT_FAIL');
  expect([onTable(table)[0], table.shown, table.raised]).toEqual([[], hand, []]);
});

test('shows a play on the table even when the hand is drawn again meanwhile', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  ownPlay.make([62], 1010064);
  engine.step(0.05);
  events.emit('OVER_JDZ_ANI_UPDATE');
  engine.step(0.4);
  expect([onTable(table)[0], table.shown]).toEqual([[62], HAND.slice(0, -1)]);
});

test('cycles through the hints and plays the raised one with one tap', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND, [54, 53]);
  const { btn_prompt, btn_out, btn_pass } = table.actions;
  expect([btn_out.disable, btn_prompt.disable, btn_pass.disable]).toEqual([true, false, false]);
  const raised = [0, 1, 2].map(() => {
    table.stage.tap(btn_prompt);
    engine.step(0.2);
    return table.raised;
  });
  expect(new Set(raised.map(String)).size).toBe(3);
  const make = vi.spyOn(ownPlay, 'make');
  table.stage.tap(btn_out);
  expect(make).toHaveBeenCalledExactlyOnceWith(raised[2], expect.any(Number));
  expect(table.actions.node.active).toBe(false);
});

test('disables the play button when the hand is drawn again and its raised cards come down', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  events.emit('PICK_POKER', [62]);
  expect(table.actions.btn_out.disable).toBe(false);
  events.emit('ROOM_ON_GAEM_SHOW');
  expect([table.raised, table.actions.btn_out.disable]).toEqual([[], true]);
});

test.each([
  ['right', 1, 153, 'first'],
  ['left', 2, -153, 'last'],
])('starts a play at the side of its seat: %s', async (_, seat, side, tagged) => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  const straight = [131, 121, 111, 101, 91, 81, 71, 61, 51, 41, 31];
  const { outPoker } = model.getSeatInfo(seat)!;
  Object.assign(outPoker, { poker: straight, eigenvalues: AlgorithmEntrance.Algorithm.getFeature(straight) });
  outPoker.createShowCards([0, 0]);
  Object.assign(model, { landLordIndex: seat, nowTurnId: 0 });
  const area = table.node.getComponentsInChildren(OutPokerOther).find(({ seatIndex }) => seatIndex === seat)!;
  area.start();
  engine.step(0.2);
  const cards = straight.map((code) =>
    area.node.children.map((node) => node.getComponent(PokerOut)!).find((card) => card.getPokerValue() === code)!,
  );
  const places = cards.map(({ node: { x, y } }) => [x, y]);
  const inwards = -Math.sign(side) * 34;
  expect([places[0], places[1], places[10]]).toEqual([
    [side, 28],
    [side + inwards, 28],
    [side, -25],
  ]);
  const tags = cards.filter(({ landLoadTag }) => landLoadTag!.active);
  expect(tags).toEqual([tagged === 'first' ? cards[0] : cards[10]]);
});

test('asks how to read four cards that form two kinds of play', async () => {
  const table = await open(20);
  await table.until('S2C_FIRST_OUTCARDS');
  const cards = [94, 54, 53, 52];
  model.wildInfo = [9, 0];
  table.turn([...cards, 31]);
  const [bomb, trio] = [41010051, 4010051];
  vi.spyOn(AlgorithmEntrance.Algorithm, 'moreTypeSelect').mockReturnValue([bomb, trio]);
  const make = vi.spyOn(ownPlay, 'make');
  events.emit('PICK_POKER', cards);
  engine.step(0.2);
  const { node: button } = table.actions.btn_out;
  table.stage.tap(button);
  while (!ui.stage.getComponentInChildren(SelectPokerType)) await table.stage.run(0.02);
  await table.stage.run(0.1);
  table.stage.tap(button); // the second tap of a double tap
  await table.stage.run(0.5);
  expect(make).not.toHaveBeenCalled();
  const chooser = ui.stage.getComponentInChildren(SelectPokerType)!;
  table.stage.tap(chooser.place_two);
  expect(make).toHaveBeenCalledExactlyOnceWith(cards, trio);
});

test('plays the last pair by itself after a second, but not the two jokers', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  const make = vi.spyOn(ownPlay, 'make');
  for (const [hand, times] of [
    [[170, 160], 0],
    [[74, 73], 1],
  ] as const) {
    table.turn([...hand]);
    events.emit('NEXT');
    await vi.advanceTimersByTimeAsync(999);
    expect(make).toHaveBeenCalledTimes(0);
    await vi.advanceTimersByTimeAsync(2);
    expect(make).toHaveBeenCalledTimes(times);
  }
});

test('sets fire to a selected bomb until the selection changes', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  const burning = (): number[] =>
    table.hand.pokerArray.filter(({ card }) => card.nd_fireEffect?.active).map(({ card }) => card.getPokerValue());
  events.emit('PICK_POKER', [84, 83, 82, 81]);
  expect(burning()).toEqual([84, 83, 82, 81]);
  events.emit('PICK_POKER', [84, 83]);
  expect(burning()).toEqual([]);
});

test.each([
  ['a call', 0, 0, [170, 160], ['Call', 'NoSnatch']],
  ['a grab', 2, 0, [170, 160], ['Snatch', 'NoSnatch']],
  ['a friend room where both jokers oblige to call', 0, 1, [170, 160], ['Call']],
  ['such a room with one joker', 0, 1, [170, 154], ['Call', 'NoSnatch']],
  ['a matched table, after such a room', 0, 1, [170, 160], ['Call', 'NoSnatch'], 10],
])('offers the right buttons for %s', async (_, turnType, twoKingMustJDZ, poker, shown, gametype = 100) => {
  const { node } = await open();
  model.gametype = gametype;
  const area = node.getComponentInChildren(SnatchArea)!;
  model.dzInfo.turnType = turnType;
  model.readRoomObj.twoKingMustJDZ = twoKingMustJDZ;
  model.getSelfSeat()!.handPoker.poker = poker;
  area.updateType();
  const buttons = [area.Call, area.Snatch, area.NoSnatch];
  expect(buttons.filter(({ active }) => active).map(({ name }) => name)).toEqual(shown);
});

test.each([
  ['three points', 2, 0, 4],
  ['two points', 1, 0, 3],
  ['three points, when the player must bid', 2, 1, 3],
  ['two points, when the player must bid', 1, 1, 2],
])('centres the buttons for %s', async (_, callDZMode, twoKingMustJDZ, count) => {
  const { node } = await open();
  model.gametype = 100;
  Object.assign(model.readRoomObj, { callDZMode, twoKingMustJDZ });
  model.getSelfSeat()!.handPoker.poker = [170, 160];
  const area = node.getComponentInChildren(SnatchArea_pw)!;
  area.node.active = true;
  engine.step(0.1);
  const buttons = area.node.children.filter((child) => child.active && child !== area.clock.node);
  expect(buttons).toHaveLength(count);
  const boxes = [...buttons, area.clock.node].map((part) => part.getBoundingBoxToWorld());
  const [left, right] = [Math.min(...boxes.map(({ x }) => x)), Math.max(...boxes.map(({ x, width }) => x + width))];
  expect(Math.abs(left + right - view.win_size.width)).toBeLessThan(40);
});

test('buys a super double only once however often it is tapped, and ignores a late tap for the bid', async () => {
  const { node, stage } = await open();
  const area = node.getComponentInChildren(DoubleArea)!;
  model.gamePattern = 10;
  model.roomBuyPropData = [{ shopId: 109, id: 7, needDiamond: 120, count: 1, describe: '' }] as never;
  user.updateNewRich.diamond = 150;
  const buy = vi.spyOn(socketSend, 'getExchangeProp').mockResolvedValue({ errCode: 0 } as never);
  const double = vi.spyOn(socketSend, 'multiple').mockReturnValue();
  area.node.active = true;
  area.show();
  engine.step(0.7);
  stage.tap(area.superdouble_node); // a late tap, meant for 抢地主
  stage.tap(area.superdouble_node);
  await vi.advanceTimersByTimeAsync(10);
  expect(buy).not.toHaveBeenCalled();
  engine.step(0.6);
  for (let tap = 0; tap < 3; tap++) stage.tap(area.superdouble_node);
  await vi.advanceTimersByTimeAsync(10);
  expect(buy).toHaveBeenCalledExactlyOnceWith(7, 1);
  expect(double.mock.calls.map((call) => call.slice(1))).toEqual([[1, 1]]);
});

test.each([
  ['the landlord at the cap', 0, 32, 0],
  ['the landlord who reaches it with a free double', 0, 16, 0],
  ['the landlord below it', 0, 8, 1],
  ['a peasant, whose multiple can still grow', 1, 32, 1],
])('uses up a super double in a friend room only where the multiple can grow: %s', async (_, landlord, coef, used) => {
  const { node, stage } = await open();
  const area = node.getComponentInChildren(DoubleArea)!;
  Object.assign(model, { gametype: 100, gamePattern: 10, landLordIndex: landlord });
  model.readRoomObj.heightMultiple = 32;
  model.score.coef = coef;
  model.propInfo.friendSuperDouble.count = 1;
  const double = vi.spyOn(socketSend, 'multiple').mockReturnValue();
  area.node.active = true;
  area.show();
  engine.step(0.7);
  stage.tap(area.superdouble_node);
  expect(double).toHaveBeenCalledTimes(used);
  // An open hand would not raise the multiple either, so it is not offered.
  if (landlord === 0) expect(mayOpenAtLead()).toBe(coef < 32);
});

test.each([
  ['the hand begins', 'S2C_FIRST_OUTCARDS', GameState.InGame, 1],
  ['it began while the connection was lost', 'S2C_RECOVER_GAME', GameState.InGame, 1],
  ['the other players still double', 'S2C_RECOVER_GAME', GameState.ShowBottomPoker, 0],
] as const)('keeps the shop for super doubles open until the hand begins: %s', async (_, event, state, closed) => {
  const table = await open();
  const shop = new UIDialog();
  vi.spyOn(ui, 'waitsOpen').mockResolvedValue(shop);
  vi.spyOn(ui, 'getDialogs').mockReturnValue([shop]);
  const close = vi.spyOn(ui, 'close').mockReturnValue();
  const area = table.node.getComponentInChildren(DoubleArea)!;
  model.propInfo.count_supermulitiple.count = 0;
  area.node.active = true;
  area.show();
  engine.step(0.7);
  table.stage.tap(area.superdouble_node);
  await vi.advanceTimersByTimeAsync(10);
  TabelState.setMainStatus(state);
  for (let time = 0; time < 2; time++) events.emit(event);
  expect(close.mock.calls.filter(([layer]) => layer === shop)).toHaveLength(closed);
});

test('promises no multiple for an open hand after another player has opened one', async () => {
  const { node } = await open();
  const { comp_openDeal: button } = node.getComponentInChildren(RoomOperateBtnCrl)!;
  TabelState.setMainStatus(GameState.StartGame);
  button.checkShow();
  const isPromised = () => button.lbl_mulitiple.node.activeInHierarchy;
  const before = isPromised();
  model.Seat[1]!.handPoker.isOpenDeal = true;
  events.emit('S2C_OPEN_DEAL');
  expect([before, isPromised(), button.node.active]).toEqual([true, false, true]);
});

test('does not open the hand on a late tap meant for 不加倍', async () => {
  const { node, stage } = await open();
  const area = node.getComponentInChildren(CanOutArea)!;
  const ask = vi.spyOn(socketSend, 'openDeal').mockResolvedValue(null as never);
  area.node.active = false;
  model.isNeedOpenDeal = 1;
  area.node.active = true;
  for (const [seconds, asked] of [
    [0.5, 0],
    [0.7, 1],
  ] as const) {
    engine.step(seconds);
    stage.tap(area.btn_openDeal.node);
    expect(ask).toHaveBeenCalledTimes(asked);
    await vi.advanceTimersByTimeAsync(1);
  }
});

test('does not play a raised card on a late tap meant for 超级加倍', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  table.turn(HAND);
  events.emit('PICK_POKER', [62]);
  const { node, btn_out } = table.actions;
  const make = vi.spyOn(ownPlay, 'make').mockReturnValue();
  node.active = false;
  node.active = true;
  for (const [seconds, played] of [
    [0.2, 0],
    [0.3, 1],
  ] as const) {
    engine.step(seconds);
    table.stage.tap(btn_out);
    expect(make).toHaveBeenCalledTimes(played);
  }
});

test('asks each player to double only once', async () => {
  const { node, stage } = await open();
  const area = node.getComponentInChildren(DoubleArea)!;
  const choose = vi.spyOn(socketSend, 'multiple').mockReturnValue();
  TabelState.setMainStatus(GameState.ShowBottomPoker);
  area.node.active = true;
  area.show();
  stage.tap(area.superdouble_node); // a late tap, meant for 抢地主
  expect(choose).not.toHaveBeenCalled();
  engine.step(0.6);
  stage.tap(area.normaldouble_node);
  events.emit('S2C_MULTIPLE', 1);
  expect(area.normaldouble_node.active).toBe(false);
});

test('replays a hand from the deal, step by step', async () => {
  const table = await open();
  await table.until('S2C_END_GAME');
  Object.assign(model, { isReplay: 1, isGlobalReplay: 1 });
  rpData.updateInitHanPoker();
  TabelState.setReplayMainStatus(GameState.StartGame);
  events.emit('REP_S2C_START_GAME');
  expect(table.hand.pokerArray.filter(({ card }) => card.node.opacity > 0)).toEqual([]);
  await table.settle();
  expect(table.hand.pokerArray.filter(({ card }) => card.node.opacity > 0)).toHaveLength(17);
  TabelState.setReplayMainStatus(GameState.InGame);
  const plays = rpData.re_outInfo.filter(({ state }) => state === 4);
  for (const step of plays) {
    rpData.nextOut(step, true);
    events.emit('REP_UPDATEPOKER');
    engine.step(0.2);
    expect(inOrder(table.shown)).toEqual(inOrder(rpData.re_SeatInfo[0]!.handPoker.comPoker));
    expect(inOrder(onTable(table)[rpData.re_lastIndex]!)).toEqual(inOrder(step.cards));
  }
  expect(plays.length).toBeGreaterThan(5);
  events.emit('REP_OVERPLAY');
  expect(table.shown).toEqual([]);
});

test('keeps a play that a lost connection interrupts either on the table or in the hand', async () => {
  const table = await open();
  await table.until('S2C_FIRST_OUTCARDS');
  for (const wasHeard of [false, true, false, true]) {
    while (model.nowTurnId !== 0) await table.room.follow('NEXT', () => engine.step(0.1));
    table.room.act();
    if (wasHeard) await vi.advanceTimersByTimeAsync(1);
    engine.step(0.05);
    await table.room.reconnect();
    await table.settle();
    expectTable(table);
  }
});
