import { expect, test } from 'vitest';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { seeded } from '../../../server/random.ts';
import { multipleOf } from '../../../server/tables/multiple.ts';
import { TestRoom } from '../testing.ts';
import { highFirst } from './cardOrder.ts';
import { model } from './tableinfo/RData.ts';

/** The server's state of the hand, seen from the player's seat. */
function heldByServer(room: TestRoom) {
  const { table } = room;
  const { state } = table.hand!;
  const own = table.seatOf(room.uid);
  const seats = state.hands.length;
  const view = (seat: number): number => (seat < 0 ? -1 : (seat - own + seats) % seats);
  const inOrder = <T>(list: readonly T[]): T[] => list.map((_, i) => list[(i + own) % seats]!);
  const isBidding = state.stage === 'bid' || state.stage === 'deal';
  return {
    hand: highFirst(state.hands[own]!),
    counts: inOrder(state.hands).map((cards) => cards.length),
    // All seats choose their doubling at once, so nobody has the turn.
    turn: state.stage === 'double' ? model.nowTurnId : view(state.turn),
    landlord: isBidding ? -1 : view(state.landlord),
    toBeat: [state.toBeat?.tzz ?? 0, view(state.toBeat?.seat ?? -1)],
    multiple: multipleOf(state, own),
    doubling: inOrder<number>(state.doubling).map((choice) => (choice < 0 ? 3 : choice)),
    bids: inOrder(state.bids),
    money: inOrder(room.net.server.run(() => state.hands.map((_, seat) => table.moneyAt(seat)))),
    wild: state.wild,
    bottom: isBidding || table.hand!.isBlood ? [] : highFirst(state.bottom),
  };
}

function heldByClient(): ReturnType<typeof heldByServer> {
  const { Seat, lastPokerInfo } = model;
  return {
    hand: highFirst(Seat[0]!.handPoker.poker),
    counts: Seat.map(({ handPoker }) => handPoker.total),
    turn: model.nowTurnId,
    landlord: model.landLordIndex,
    toBeat: [lastPokerInfo.eigenvalues, lastPokerInfo.seatindex],
    multiple: model.score.getMutiple(),
    doubling: Seat.map(({ multiple }) => multiple.multipleType),
    bids: Seat.map(({ dzact }) => dzact.dzState),
    money: Seat.map(({ userInfo }) => userInfo.getFinalShowCoin()),
    wild: model.wildInfo as [number, number],
    bottom: model.bottomPokers,
  };
}

const PATTERNS = {
  ranked: 1,
  classic: 10,
  wild: 20,
  blood: 30,
  'sky and floor': 40,
  'four players': 50,
  'continuous bomb': 70,
};
/** Hands for each game. The environment variable `HANDS` sets another number. */
const HANDS = Number(process.env.HANDS ?? 2);
const hands = Object.entries(PATTERNS).flatMap(([name, gameType]) =>
  Array.from({ length: HANDS }, (_, i) => ({ name, gameType, seed: i + 1 })),
);

test.each(hands)("keeps the model equal to the server's state: $name, hand $seed", async ({ gameType, seed }) => {
  const room = await TestRoom.open({ gameType, seed });
  let compared = 0;
  await room.follow('S2C_END_GAME', () => {
    if (!room.table.hand || room.table.state.phase !== 'hand') return;
    compared++;
    expect(heldByClient()).toEqual(heldByServer(room));
  });
  expect(compared).toBeGreaterThan(4);
  expect(TabelState.getMainStatus()).toBe(GameState.GameOver);
  expect(TabelState.getTurnStatus()).toBe(TurnState.None);
  expect(model.resultInfo.seats).toHaveLength(model.Seat.length);
});

/** What the table shows of the hand, beyond the server's state. */
function shown() {
  const { Seat, dzInfo } = model;
  const isPlayed = TabelState.getMainStatus() === GameState.InGame;
  return {
    ...heldByClient(),
    states: [TabelState.getMainStatus(), isPlayed && TabelState.getTurnStatus()],
    turn: TabelState.getMainStatus() === GameState.ShowBottomPoker ? -1 : model.nowTurnId,
    plays: Seat.map(({ outPoker: { round, poker, showData, isEnd } }) => {
      return {
        round,
        poker,
        isEnd,
        drawn: showData.map((card) => card.getPokerValue() || `wild ${card.getWildValue()}`),
      };
    }),
    hints: isPlayed && model.nowTurnId === 0 ? Seat[0]!.handPoker.promptPokers : null,
    open: Seat.map(({ handPoker }) => [handPoker.isOpenDeal, handPoker.seePoker]),
    mayOpen: model.isNeedOpenDeal,
    asked: TabelState.getMainStatus() === GameState.GrabDZ ? dzInfo.turnType : null,
    isOver: model.isOverPostPoker,
    players: Seat.map(({ userInfo: { uid, sid, name, finishIndex } }) => ({ uid, sid, name, finishIndex })),
  };
}

test.each(hands)(
  'restores the same table after a reconnect at any step: $name, hand $seed',
  async ({ gameType, seed }) => {
    const room = await TestRoom.open({ gameType, seed });
    let cuts = 0;
    await room.follow('S2C_END_GAME', async () => {
      const { table } = room;
      if (!table.isPlaying(table.seatOf(room.uid))) return; // a player who is out has no hand to return to
      const before = structuredClone(shown());
      const moves = table.hand!.moves.length;
      if (++cuts % 2) model.clearAll(); // as after a restart of the program
      await room.reconnect();
      // Another player may have acted meanwhile.
      if (table.hand!.moves.length > moves) expect(heldByClient()).toEqual(heldByServer(room));
      else expect(shown()).toEqual(before);
    });
    expect(cuts).toBeGreaterThan(4);
  },
);

test.each(hands)(
  'recovers from lost connections while plays are on their way: $name, hand $seed',
  async ({ gameType, seed }) => {
    const room = await TestRoom.open({ gameType, seed });
    const random = seeded(seed);
    const { net } = room;
    let isCut = false;
    let compared = 0;
    while (room.table?.state.phase !== 'after' && room.table) {
      net.latency = random() < 0.3 ? 250 : 0;
      if (random() < 0.5) room.act();
      if (random() < 0.03 && room.table.state.phase === 'hand') {
        net.cut();
        isCut = true;
        room.listen();
      }
      await net.run(random() * 0.3);
      isCut &&= !room.names.includes('S2C_ROOM_ID');
      if (isCut || random() < 0.5) continue;
      net.latency = 0;
      await net.run(0.3); // until delayed messages have arrived
      if (!room.table?.isPlaying(room.table.seatOf(room.uid))) continue;
      compared++;
      expect(heldByClient()).toEqual(heldByServer(room));
      expect(model.initative).toBe(false);
    }
    expect(compared).toBeGreaterThan(0);
  },
);
