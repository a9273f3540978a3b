// What the players hear when a hand is over, in the order in which the client needs it.
import type { Family, MessageFields } from '../../client/protocol/messages.ts';
import { GamePattern } from '../../client/protocol/cards.ts';
import type { Player } from '../player.ts';
import { ROOMS, moneyOf, patternOf } from '../rooms.ts';
import type { Settlement } from './settle.ts';
import { BROKE, type Seat } from './hand.ts';
import { nameAt, seatRecord, type Table } from './table.ts';
import { sidOf } from './tell.ts';

type Result = MessageFields<'happy', 'S2C_END_HAPPY_GAME'>;

/** All of them have the same fields. */
const END_PUSH: Partial<Record<number, readonly [Family, string]>> = {
  [GamePattern.ranked]: ['ranking', 'S2C_END_RANKING_GAME'],
  [GamePattern.wild]: ['laizi', 'S2C_END_LAIZI_GAME'],
  [GamePattern.skyFloorWild]: ['laizi', 'S2C_END_LAIZI_GAME'],
  [GamePattern.fourPlayers]: ['four', 'S2C_END_FOUR_GAME'],
  [GamePattern.blood]: ['xl', 'S2C_END_XL_GAME'],
};
const USUAL_END_PUSH = ['happy', 'S2C_END_HAPPY_GAME'] as const;

export function tellEnd(table: Table, settlement: Settlement): void {
  const seats = table.state.sitters.map((_, seat) => seatResult(table, settlement, seat));
  table.state.sitters.forEach((_, seat) => {
    const player = table.playerAt(seat);
    if (!player) return;
    player.data('career').games++;
    player.push('common', 'S2C_END_GAME_REWARD', { gameType: table.room.gameType });
    player.push('common', 'S2C_END_COMMON_INFO', {});
    player.push('common', 'S2C_KEEP_WIN_INFO', {});
    player.push('common', 'S2C_PUSH_LUCKY_BOX_DAY_COUNT', {});
    const [family, name] = END_PUSH[table.pattern] ?? USUAL_END_PUSH;
    player.push(family as 'happy', name as 'S2C_END_HAPPY_GAME', resultFor(table, player, seat, settlement, seats));
  });
}

function seatResult(table: Table, settlement: Settlement, seat: Seat): NonNullable<Result['seats']>[number] {
  const { hands, landlord, bet, places } = table.hand!.state;
  const { uid, head } = seatRecord(table, seat);
  const purse = settlement.purses[seat]!;
  return {
    sid: sidOf(seat),
    uid,
    name: nameAt(table, seat),
    head,
    cards: hands[seat]!,
    isDZ: seat === landlord ? 1 : 0,
    isWin: settlement.wins[seat] ? 1 : 0,
    changeCoin: settlement.changes[seat],
    coin: purse,
    baseScore: bet,
    multiple: settlement.multiples[seat],
    topLimit: settlement.ownLimit[seat] ? 1 : 0,
    roomTopLimit: settlement.roomLimit[seat] ? 1 : 0,
    bankrupt: purse === 0 ? 1 : 0,
    finishIndex: table.hand!.isBlood ? places[seat] || (purse === 0 ? BROKE : hands.length) : 0,
  };
}

/** Too little for any room of this money. */
export function isBankrupt(table: Table, player: Player): boolean {
  const money = moneyOf(table.room);
  const least = Math.min(...ROOMS.filter((room) => moneyOf(room) === money).map((room) => room.min));
  return player.data('purse')[money] < least;
}

function resultFor(table: Table, player: Player, seat: Seat, settlement: Settlement, seats: Result['seats']): Result {
  const { lastPlay, wild, factors, landlord } = table.hand!.state;
  const bankrupt = isBankrupt(table, player) ? 1 : 0;
  return {
    seats,
    lastCardsInfo: { lastCards: lastPlay!.cards, tzz: lastPlay!.tzz, laizi: wild[0], dLaizi: wild[1] },
    spring: factors.spring > 1 ? 1 : 0,
    isDz: seat === landlord ? 1 : 0,
    changeCoin: settlement.changes[seat],
    coin: settlement.purses[seat],
    ...(patternOf(table.room) === GamePattern.blood ? { isBankrupt: bankrupt } : { showBankrupt: bankrupt }),
  };
}
