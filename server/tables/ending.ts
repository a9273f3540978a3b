// The end of a hand: settles everything but the money, and tells the players.

import { GamePattern, patternOf } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { moneyOf } from '../rooms.ts';
import { turnSeason } from '../seasons/index.ts';
import { isBankrupt, leastFor } from './aid.ts';
import { settleGrade, settleTitle, titleRecord } from './career.ts';
import { settleChallenge } from './challenge.ts';
import { countFeats } from './feats.ts';
import type { Seat } from './hand.ts';
import { tellAndKeep } from './missed.ts';
import { BROKE } from './multiple.ts';
import { makeOffer, scoreCardEnded } from './offers.ts';
import { logGame } from './playLog.ts';
import { playback, recordOf, type HandRecord } from './record.ts';
import { type Result, write } from './result.ts';
import type { Settlement } from './settle.ts';
import { nameAt, seatRecord } from './sitters.ts';
import { winProp } from './skills.ts';
import type { Table } from './table.ts';
import { seatNews, entryOf, paymentsOf, sidOf } from './tell.ts';

type EndFields = Result['fields'];

/** The client's number for the score card. */
const SCORE_CARD = 10;

export function tellEnd(table: Table, settlement: Settlement): void {
  const seats = table.state.sitters.map((_, seat) => seatResult(table, settlement, seat));
  const record = recordOf(table.hand!);
  const news = seatNews(table);
  table.state.sitters.forEach((_, seat) => {
    const player = table.accountAt(seat);
    if (!player) return;
    // A win after midnight on the last day of a season counts for the new season.
    turnSeason(player);
    player.data('season').idle = false;
    const { changeCoin, isDZ, finishIndex } = seats[seat]!;
    const invalidPropType = table.pattern === GamePattern.CLASSIC && scoreCardEnded(player) ? SCORE_CARD : null;
    // A player who was out of a blood game and has left: the hand counts, but there is nobody to tell.
    const isHere = table.playerAt(seat) !== null;
    const outcome = {
      gameType: table.room.gameType,
      change: changeCoin!,
      missing: settlement.missing[seat]!,
      streak: player.data('title').streak,
    };
    if (isHere) makeOffer(player, outcome);
    const streak = countHand(player, settlement.wins[seat]!);
    countFeats(player, table.hand!, seat, settlement.wins[seat]!, streak);
    const game = { gameType: table.room.gameType, coin: changeCoin!, isDz: isDZ!, finishIndex: finishIndex! };
    logGame(player, game, settlement.wins[seat]!);
    player.server.happened.tell('played', player, {
      gameType: table.room.gameType,
      pattern: table.pattern,
      wins: settlement.wins[seat]!,
      multiple: settlement.multiples[seat]!,
      change: moneyOf(table.room) === 'beans' ? changeCoin! : 0,
    });
    if (!isHere) return;
    const score = settleScore(table, player, seat, settlement);
    const fields = { ...resultFor(table, player, seat, settlement), seats, invalidPropType };
    if (player.data('challenge').round && !table.room.isChallenge) fields.isEyChallengeing = 1;
    const payments = table.pattern === GamePattern.BLOOD ? [paymentsOf(table, seat)] : [];
    const result = {
      pattern: table.pattern,
      fields,
      ...score,
      grade: table.pattern === GamePattern.RANK ? settleGrade(player, settlement.wins[seat]!) : null,
      replay: write(say('common', 'S2C_PLAYBACK_INFO', playbackFor(table, record, seat))),
      prop: winProp(table, player, seat),
    };
    const entry = [entryOf(table, player), ...news, ...payments];
    tellAndKeep(player, { entry: entry.map(write), result, isOfRound: table.room.isChallenge === true });
  });
}

/** Settles the title score or, while a round of the stamina challenge is open, that round. */
function settleScore(
  table: Table,
  player: Player,
  seat: Seat,
  settlement: Settlement,
): Pick<Result, 'title' | 'round'> {
  const isOpen = player.data('challenge').round !== null;
  const isForTitle = table.pattern === GamePattern.CLASSIC && isOpen === (table.room.isChallenge === true);
  return {
    title: isForTitle && !isOpen ? settleTitle(table, player, seat, settlement) : null,
    round: isForTitle && isOpen ? settleChallenge(table, player, seat, settlement) : null,
  };
}

function countHand(player: Player, wins: boolean): number {
  const title = player.data('title');
  player.data('career').games++;
  title.streak = wins ? title.streak + 1 : 0;
  if (title.streak === 1) player.data('savedStreak').times = 0;
  return title.streak;
}

export function playbackFor(table: Table, record: HandRecord, own: Seat): MessageFields<'common', 'S2C_PLAYBACK_INFO'> {
  const uids = table.dealtIn.map((sitter) => sitter!.uid);
  const info = playback(record, uids, own);
  const seatsInfo = info.seatsInfo!.map((one, seat) => {
    const { name, head, sex, newVip: vip } = seatRecord(table, seat);
    const { level, name: lName } = titleRecord(table, seat) ?? {};
    return { ...one, name, head, sex, vip, level, lName, gameType: table.room.gameType };
  });
  return { ...info, gameType: table.room.gameType, seatsInfo };
}

function seatResult(table: Table, settlement: Settlement, seat: Seat): NonNullable<EndFields['seats']>[number] {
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
    bankrupt: purse < leastFor(table.room) ? 1 : 0,
    finishIndex: table.hand!.isBlood ? places[seat] || (purse === 0 ? BROKE : hands.length) : 0,
  };
}

function resultFor(table: Table, player: Player, seat: Seat, settlement: Settlement): EndFields {
  const { lastPlay, wild, factors, landlord } = table.hand!.state;
  const bankrupt = isBankrupt(player, table.room) ? 1 : 0;
  return {
    lastCardsInfo: { lastCards: lastPlay!.cards, tzz: lastPlay!.tzz, laizi: wild[0], dLaizi: wild[1] },
    spring: factors.spring > 1 ? 1 : 0,
    isDz: seat === landlord ? 1 : 0,
    changeCoin: settlement.changes[seat],
    coin: settlement.purses[seat],
    ...(patternOf(table.room.gameType) === GamePattern.BLOOD ? { isBankrupt: bankrupt } : { showBankrupt: bankrupt }),
  };
}
