import { beforeEach, describe, expect, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import type { Family, MessageFields, MessageName } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { TestRoom } from '../../testing.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { SeatMap } from '../SeatMap.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { model } from '../tableinfo/RData.ts';

let room: TestRoom;
beforeEach(async () => {
  room = await TestRoom.lobby();
  model.clearAll();
  model.inRoom = true;
  game.SCENE = Scene.Room;
  vi.spyOn(toast, 'show');
});

/** Lets the server send this push, and returns the events that follow. */
async function push<F extends Family, N extends MessageName<F>>(
  family: F,
  name: N,
  fields: MessageFields<F, N>,
): Promise<string[]> {
  const { server } = room.net;
  room.listen();
  server.run(() => server.player(room.uid).push(family, name, fields));
  await room.net.run(0.05);
  return room.names;
}

const time = { jdz: 10, double: 5, op: 20, op2: 5, prepareTime: 20 };
/** The player has server seat 2. Server seat 3 is view seat 1, and server seat 1 is view seat 2. */
const seats = () =>
  [1, 2, 3].map((sid) => ({ sid, uid: sid === 2 ? room.uid : 900 + sid, name: `${sid}`, coin: 1000 }));
const enter = (gameType = 10): Promise<string[]> =>
  push('common', 'S2C_ENTER_MATCH', { gameType, seats: seats(), time });

describe('pushes of a hand', () => {
  test('emits the events of each step in their order', async () => {
    expect(await enter()).toEqual(['S2C_ENTER_MATCH']);
    const cards = [33, 43, 53];
    expect(await push('common', 'S2C_START_GAME', { cards, pubCards: [63, 73, 83] })).toEqual(['S2C_START_GAME']);
    expect(await push('nuvocom', 'S2C_WHO_FIRST', { sid: 2 })).toEqual(['S2C_WHO_FIRST', 'NEXT']);
    expect(await push('common', 'S2C_JDZ', { sid: 2, curDzSid: 2, turnSid: 3, turnType: 2 })).toEqual([
      'NEXT',
      'S2C_JDZ',
    ]);
    expect(await push('common', 'S2C_JDZ_SCORE', { sid: 3, score: 3, nowMaxScore: 3 })).toEqual(['NEXT', 'S2C_JDZ']);
    expect([model.dzInfo.nowMaxScore, model.nowTurnId]).toEqual([3, -1]);
    expect(await push('common', 'S2C_OVER_JDZ', { dzsid: 2 })).toEqual(['S2C_OVER_JDZ', 'NEXT']);
    expect(model.Seat[0]!.handPoker.poker).toEqual([83, 73, 63, 53, 43, 33]);
    expect(await push('common', 'S2C_MULTIPLE', { sid: 2, type: 1, multiple: 2 })).toEqual(['S2C_MULTIPLE', 'NEXT']);
    expect(await push('common', 'S2C_UPDATE_COEF', { uid: room.uid, coef: 6 })).toEqual(['S2C_UPDATE_COEF']);
    expect(await push('common', 'S2C_UPDATE_COEF', { uid: 901, coef: 9 })).toEqual([]);
    expect(await push('common', 'S2C_FIRST_OUTCARDS', { sid: 2 })).toEqual(['S2C_FIRST_OUTCARDS', 'NEXT']);
    expect([model.isNeedOpenDeal, TabelState.getTurnStatus()]).toEqual([1, TurnState.SelfTurnFrist]);
    const play = { sid: 2, tzz: 1_010_034, cards: [33] };
    expect(await push('common', 'S2C_CARDS_OUT', play)).toEqual(['S2C_CARDS_OUT', 'NEXT']);
    expect(await push('common', 'S2C_CARDS_OUT', { sid: 3 })).toEqual(['S2C_CARDS_OUT', 'NEXT']);
    expect(await push('common', 'S2C_CARDS_OUT', { sid: 1 })).toEqual(['S2C_CARDS_OUT', 'NEXT']);
    expect([model.nowTurnId, TabelState.getTurnStatus(), model.isNeedOpenDeal]).toEqual([
      0,
      TurnState.SelfTurnFrist,
      0,
    ]);
    const result = seats().map((seat) => ({
      ...seat,
      cards: seat.sid === 2 ? [] : [33],
      isWin: seat.sid === 2 ? 1 : 0,
    }));
    const end = { seats: result, spring: 1, propType: 2 };
    expect(await push('happy', 'S2C_END_HAPPY_GAME', end)).toEqual(['S2C_END_GAME', 'REFLASH_PROP', 'HIDE_REMEBER']);
    expect(await push('happy', 'S2C_END_HAPPY_GAME', end)).toEqual([]);
    const { resultInfo, resultDelayTime } = model;
    expect([resultInfo.isWin, resultInfo.seats.map(({ sid }) => sid), resultInfo.propType]).toEqual([
      true,
      [2, 3, 1],
      3,
    ]);
    expect([resultDelayTime, TabelState.getMainStatus()]).toEqual([1.2, GameState.GameOver]);
    // Another player goes on while this one still reads the result.
    expect(await push('common', 'S2C_VIZ_PREPARE', { uid: 903, type: 1 })).toEqual(['S2C_VIZ_PREPARE']);
    expect(await push('nuvocom', 'S2C_SOMEONE_QUIT', { uid: 903 })).toEqual([]);
    expect(await push('common', 'S2C_SOMEONE_MATCH', { sid: 3, uid: 904 })).toEqual([]);
    expect(await push('common', 'S2C_VIZ_PREPARE', { uid: room.uid, type: 1 })).toEqual([
      'NEXT_GAME',
      'S2C_VIZ_PREPARE',
      'HIDE_RESULTPANEL',
    ]);
    expect([model.isEndGame, model.Seat[0]!.userInfo.prepare]).toEqual([false, true]);
  });

  test('forgets bids and open hands when the cards are dealt again', async () => {
    await enter();
    await push('common', 'S2C_START_GAME', { cards: [33], pubCards: [63] });
    await push('common', 'S2C_OPEN_DEAL', { sid: 1, cards: [43] });
    await push('common', 'S2C_JDZ', { sid: 1, act: 1, turnSid: 2 });
    expect(await push('common', 'S2C_OVER_JDZ', { dzsid: 0 })).toEqual(['AGAIN_POST']);
    const { dzact, handPoker } = model.Seat[2]!;
    expect([dzact.dzState, handPoker.isOpenDeal, model.dzInfo.sid]).toEqual([-1, false, -1]);
  });

  test('updates the model during a replay, but emits no events', async () => {
    await enter();
    model.isReplay = 1;
    expect(await push('common', 'S2C_START_GAME', { cards: [33], pubCards: [63] })).toEqual([]);
    expect(model.Seat[1]!.handPoker.total).toBe(1);
  });
});

test('creates as many seats as the game has', async () => {
  await enter(50);
  expect(model.Seat).toHaveLength(4);
  await enter(10);
  expect(model.Seat).toHaveLength(3);
});

test('converts a challenge level to the normal game type, and keeps the type when a match is refused', async () => {
  await push('common', 'S2C_ENTER_MATCH', { gameType: 63, isEyMode: 1, seats: seats(), time });
  expect([model.gametype, room.told[0]![2]]).toEqual([13, 13]);
  await push('common', 'S2C_ENTER_MATCH', { errCode: 7, gameType: 15 });
  expect([model.gametype, model.needGameType]).toEqual([13, 15]);
});

test.each([
  ['nobody has bid', [-1, -1, -1], GameState.TurnCallDZ, 0],
  ['a player did not call', [1, -1, -1], GameState.GrabDZ, 0],
  ['a player called', [0, -1, -1], GameState.GrabDZ, 2],
])('restores the bidding: %s', async (_, bids, state, turnType) => {
  await enter();
  const sitters = bids.map((jdzState, i) => ({ sid: i + 1, jdzState, lastTzz: -1, cardsCount: 17 }));
  expect(await push('common', 'S2C_RECOVER_GAME', { stage: 2, turnSid: 2, seats: sitters })).toEqual([
    'S2C_RECOVER_GAME',
  ]);
  expect([TabelState.getMainStatus(), model.dzInfo.turnType]).toEqual([state, turnType]);
});

test('drops the offers and marks of an earlier hand when a hand is restored', async () => {
  await enter();
  await push('common', 'S2C_END_GAME_REWARD', { type: 2, isShowOffset: 1, starCount: 1, rewardTipsNum: 500 });
  await push('common', 'S2C_CARDS_OUT', { sid: 2, tzz: 1_010_034, cards: [33], isEnd: 1 });
  await push('happy', 'S2C_END_HAPPY_GAME', { seats: seats(), propType: 2 });
  await push('common', 'S2C_TITLE_INFO', { uInfo: [{ uid: room.uid, score: 70 }] });
  const sitters = [1, 2, 3].map((sid) => ({ sid, lastTzz: -1, cardsCount: 17 }));
  await push('common', 'S2C_RECOVER_GAME', { stage: 4, turnSid: 2, priCards: [33], seats: sitters });
  expect([model.isEndGame, model.endPanelIsShow, model.isEndOut, model.resultInfo.propType]).toEqual([
    false,
    false,
    false,
    0,
  ]);
  expect([model.bounsReward.isShowNoLose, model.reward.rewardStarCount, model.endGameRewardType]).toEqual([
    false,
    0,
    0,
  ]);
  // Sent before the record, for this very hand.
  expect(model.getTitleInfoByUid(room.uid)?.score).toBe(70);
});

test('continues the clock with the rest of the turn, but only once', async () => {
  await enter();
  const sitters = [1, 2, 3].map((sid) => ({ sid, lastTzz: -1, cardsCount: 17 }));
  await push('common', 'S2C_RECOVER_GAME', { stage: 4, turnSid: 3, leftTime: 8, seats: sitters });
  expect([model.tableTime.getTime(), model.tableTime.getTime()]).toEqual([8, 20]);
});

test('does not carry the rest of a finished turn over to the next one', async () => {
  await enter();
  const sitters = [1, 2, 3].map((sid) => ({ sid, lastTzz: -1, cardsCount: 17 }));
  await push('common', 'S2C_RECOVER_GAME', { stage: 4, turnSid: 3, leftTime: 2, seats: sitters });
  await push('common', 'S2C_CARDS_OUT', { sid: 3, tzz: 2_010_034, cards: [31, 32] });
  expect(model.tableTime.getTime()).toBe(20);
});

describe('the blood game', () => {
  test('keeps the place of a player who has finished, and gives the lead to the next', async () => {
    await enter(30);
    await push('common', 'S2C_START_GAME', { cards: [33, 43] });
    await push('nuvocom', 'S2C_WHO_FIRST', { sid: 3 });
    expect(TabelState.getMainStatus()).toBe(GameState.ShowBottomPoker);
    await push('common', 'S2C_FIRST_OUTCARDS', { sid: 3 });
    await push('common', 'S2C_CARDS_OUT', { sid: 3, tzz: 2_010_034, cards: [31, 32] });
    expect(model.nowTurnId).toBe(2);
    expect(await push('xl', 'S2C_ONE_END_GAME', { sid: 3, isNormal: 1 })).toEqual(['S2C_ONE_END_GAME']);
    expect([model.nowTurnId, model.lastPokerInfo.eigenvalues, model.Seat[1]!.userInfo.finishIndex]).toEqual([2, 0, 1]);
    await push('nuvocom', 'S2C_SOMEONE_QUIT', { uid: 903 });
    expect([model.Seat[1]!.userInfo.uid, model.Seat[1]!.userInfo.finishIndex]).toEqual([0, 1]);
  });

  test('pauses the hand during a bankruptcy', async () => {
    await enter(30);
    await push('xl', 'S2C_BANKRUPTCY', { uid: room.uid, sTime: 15 });
    expect([BloodPatternData.suspendGame, BloodPatternData.bankruptcy.isSelf]).toEqual([1, true]);
    expect(await push('xl', 'S2C_GAME_RECOVERY', { sid: 1 })).toEqual(['S2C_GAME_RECOVERY', 'NEXT']);
    expect([BloodPatternData.suspendGame, BloodPatternData.bankruptcy.uid, model.nowTurnId]).toEqual([0, -1, 2]);
  });

  test('ends a pause that was over before the reconnect', async () => {
    await enter(30);
    await push('xl', 'S2C_BANKRUPTCY', { uid: room.uid, sTime: 15 });
    const sitters = [1, 2, 3].map((sid) => ({ sid, lastTzz: -1, cardsCount: 17 }));
    await push('common', 'S2C_RECOVER_GAME', { stage: 4, turnSid: 2, priCards: [33], seats: sitters });
    expect([BloodPatternData.suspendGame, BloodPatternData.bankruptcy.uid]).toEqual([0, -1]);
  });

  test("lists payments with the other player's name and a sign", async () => {
    await enter(30);
    const names = { name: 'A', sName: 'B', tzz: 5 };
    await push('xl', 'S2C_CHANGE_MONEY', { uid: room.uid, sUid: 901, money: 60, ...names });
    await push('xl', 'S2C_CHANGE_MONEY', { uid: 903, sUid: room.uid, money: 20, ...names });
    await push('xl', 'S2C_CHANGE_MONEY', { uid: 903, sUid: 901, money: 20, ...names });
    expect(BloodPatternData.flowingWater.detailsInfo).toEqual([
      { uid: 901, name: 'B', money: -60, tzz: 5 },
      { uid: 903, name: 'A', money: 20, tzz: 5 },
    ]);
    expect(BloodPatternData.flowingWaterForSelf).toBe(false);
    // The result adds what the places have brought.
    await push('xl', 'S2C_END_XL_GAME', { seats: [{ sid: 2, uid: room.uid, changeCoin: 200, finishIndex: 1 }] });
    expect(BloodPatternData.flowingWater.detailsInfo.at(-1)).toEqual({ uid: 0, name: '', money: 240, tzz: 0 });
  });
});

describe('a friend room', () => {
  const hand = (points: number[]) => ({ seats: points.map((changeScore, i) => ({ ...seats()[i]!, changeScore })) });

  test('adds up its hands once, however often the records are requested', async () => {
    const entry = {
      gameType: 100,
      seats: seats(),
      time,
      noTrioPair: 1,
      ownerUid: room.uid,
      curCount: 1,
      isStartGame: 1,
    };
    expect(await push('roomCard', 'S2C_ENTER_ROOMCARD', entry)).toEqual(['NEXT_GAME', 'S2C_ENTER_ROOMCARD']);
    expect([model.gamePattern, model.isNeedShieldType('noTrioPair')]).toEqual([10, true]);
    const tSeats = [hand([2, -1, -1]), hand([-2, 4, -2])];
    expect(await push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats })).toEqual(['S2C_END_GAME']);
    await push('roomCard', 'S2C_RECORD_INFO', { tSeats });
    expect(model.Seat.map(({ userInfo }) => userInfo.score)).toEqual([3, -3, 0]);
    expect([model.curPlayCount, model.isFriendRoomEnd]).toEqual([2, true]);
    // One player leaves, and the others play on.
    await push('nuvocom', 'S2C_SOMEONE_QUIT', { uid: 901 });
    expect(model.isStart).toBe(true);
    await push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats, endSeats: [{ score: 3 }] });
    expect([model.curPlayCount, model.isStart]).toEqual([0, false]);
  });

  test.each([true, false])(
    'starts the next hand although the player is not ready; last result closed: %s',
    async (isSeen) => {
      await push('roomCard', 'S2C_ENTER_ROOMCARD', { gameType: 100, seats: seats(), time, isStartGame: 1 });
      await push('roomCard', 'S2C_ROOM_ENDGAMEM', { tSeats: [hand([2, -1, -1])] });
      model.landLordIndex = 0;
      model.voteData.isVote = true; // the player is still being asked
      if (isSeen) model.roomFriendGoOnGameClear();
      await push('common', 'S2C_TITLE_INFO', { uInfo: [{ uid: room.uid }] });
      expect(await push('common', 'S2C_START_GAME', { cards: [31] })).toEqual(['NEXT_GAME', 'S2C_START_GAME']);
      expect([model.isEndGame, model.landLordIndex, model.titleInfo.length]).toEqual([false, -1, 1]);
      expect(model.voteData.isVote).toBe(true);
      expect(model.Seat.map(({ userInfo }) => userInfo.score)).toEqual([-1, -1, 2]);
    },
  );
});

describe('money', () => {
  test("holds back the beans of a title until its dialog, and keeps other players' money apart", async () => {
    await enter();
    const before = { ...user.updateNewRich };
    await push('common', 'S2C_UPDATE_MONEY', { uid: room.uid, money: before.coin + 500, chMoneyNew: 500, code: 13 });
    await push('common', 'S2C_UPDATE_MONEY', { uid: 901, type: 6, money: 7 });
    expect({ ...user.updateNewRich }).toEqual(before);
    expect(room.told).toContainEqual(['S2C_UPDATE_MONEY', 2, 6, 0]);
    await push('common', 'S2C_TITLE_REWARD', { level: 2, name: '童生', rInfo: [{ type: 3, count: 2 }] });
    expect(model.propInfo.count_cardRecord.count).toBe(2);
    model.titleReward.showReward();
    expect(user.updateNewRich.coin).toBe(before.coin);
    model.titleReward.showReward(true);
    expect(user.updateNewRich.coin).toBe(before.coin + 500);
    // What the player wins before the dialog opens is reported with the title's beans included.
    await push('common', 'S2C_UPDATE_MONEY', { uid: room.uid, money: before.coin + 1000, chMoneyNew: 500, code: 13 });
    await push('common', 'S2C_UPDATE_MONEY', { uid: room.uid, money: before.coin + 3000, chMoneyNew: 2000 });
    model.titleReward.addTmpMoneyInNewRich();
    expect(user.updateNewRich.coin).toBe(before.coin + 3000);
    // The balance that the lobby requests also includes these beans.
    const coin = before.coin + 3500;
    await push('common', 'S2C_UPDATE_MONEY', { uid: room.uid, money: coin, chMoneyNew: 500, code: 13 });
    await push('common', 'S2C_GET_MONEY', { coin });
    model.titleReward.addTmpMoneyInNewRich();
    expect(user.updateNewRich.coin).toBe(coin);
  });

  test('counts a reward only once, and only when it was granted', async () => {
    const reward = [{ type: 1, reward: 100 }];
    expect(await push('common', 'S2C_ADD_REWARD', { code: 1, type: 4, reward })).toEqual([]);
    await push('common', 'S2C_ADD_REWARD', { type: 3, reward });
    expect(await push('common', 'S2C_ADD_REWARD', { type: 6, reward })).toEqual(['S2C_ADD_REWARD']);
    expect([model.reward.reward.length, model.reward.currenRewardInfo.reward.length]).toEqual([2, 1]);
  });

  test.each([
    [3, 'count_supermulitiple', 0],
    [53, 'count_firstlook', 9000],
    [6, 'count_cardRecord', null],
    [109, 'friendSuperDouble', 0],
  ] as const)('props are set by their code: %i', async (type, name, endtime) => {
    await push('common', 'S2C_PUSH_PROP_INFO', { propInfo: [{ type, count: 4, time: endtime ?? 60 }] });
    const now = Math.floor(Date.now() / 1000);
    const { count, endtime: until } = model.propInfo[name];
    if (endtime === null) expect(until - now).toBeGreaterThanOrEqual(59);
    else expect([count, until]).toEqual([4, endtime]);
  });
});

test("replays a recorded hand from the player's seat without changing the live table", async () => {
  await enter();
  const step = { sid: 2, state: 4, tzz: 1_010_034, cards: [33], handCards: [43], szCoef: [12] };
  const seatsInfo = seats().map((seat) => ({ ...seat, gameType: 10, cards: [33, 43] }));
  const outInfo = [
    { ...step, index: 1, outIndex: 1 },
    { ...step, sid: 3, index: 2, outIndex: 2, tzz: 0, cards: [] },
  ];
  await push('common', 'S2C_PLAYBACK_INFO', { gameType: 10, seatsInfo, outInfo });
  expect([model.isCanReplay, rpData.re_SeatInfo.map(({ userInfo }) => userInfo.sid)]).toEqual([true, [2, 3, 1]]);
  rpData.nextOut(rpData.re_outInfo[0]!, true);
  expect([rpData.re_turnIndex, rpData.getSelfReSeatInfo()!.handPoker.comPoker]).toEqual([1, [43]]);
  rpData.nextOut(rpData.re_outInfo[1]!, true);
  expect([rpData.re_turnIndex, rpData.re_SeatInfo[1]!.outPoker.round, model.nowTurnId]).toEqual([-1, 0, -1]);
  rpData.updateOneIndex();
  expect(rpData.re_turnIndex).toBe(0);
});

test.each([
  [13, 3, 2, [2, 0, 1]],
  [50, 4, 4, [1, 2, 3, 0]],
  [60, 2, 1, [0, 1]],
  [10, 3, 0, [-1, -1, -1]],
])('maps the server seats of game type %i to view seats', (gameType, count, own, seen) => {
  SeatMap.initSeatView(own, Math.floor(gameType / 10), false);
  expect(Array.from({ length: count }, (_, i) => SeatMap.getLocalSid(i + 1))).toEqual(seen);
  expect(SeatMap.getLocalSid(count + 1)).toBe(-1);
  expect([SeatMap.getNextSid(count - 1), SeatMap.getPreSid(0)]).toEqual([0, count - 1]);
});

test.each([
  ['a new match', () => model.nextGameClear(true), [0, 0, 0]],
  ['the next hand', () => model.nextGameClear(), [2, 0, 0]],
  ['the same players', () => model.goOnGameClear(), [2, 903, 901]],
  ['a closed result', () => model.closeResultClear(), [2, 0, 0]],
  ['leaving', () => model.clearAll(), []],
])('keeps the players who stay when the table is cleared: %s', async (_, clear, uids) => {
  await enter();
  await push('common', 'S2C_START_GAME', { cards: [33], pubCards: [63] });
  model.initiativeOutpoker = [33];
  for (const { userInfo } of model.Seat) userInfo.auto = true;
  clear();
  expect(model.Seat.map(({ userInfo }) => userInfo.uid)).toEqual(uids.map((uid) => (uid === 2 ? room.uid : uid)));
  // Otherwise the empty table offers to end the autoplay of the last hand.
  expect(model.Seat.some(({ userInfo }) => userInfo.auto)).toBe(false);
  expect(model.Seat.map(({ handPoker }) => handPoker.total)).toEqual(uids.map(() => 0));
  expect([model.initiativeOutpoker, model.bottomPokers, model.nowTurnId]).toEqual([[], [], -1]);
});
