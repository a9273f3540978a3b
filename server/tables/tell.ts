// The messages that players get about a running hand.

import { boxesToCome } from '../extras/luckyBox.ts';
import { say, type Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { piecesOf } from '../props.ts';
import { numbered } from '../rooms.ts';
import { dressOf, wornBy } from '../wardrobe/worn.ts';
import { titleRecord } from './career.ts';
import { propPrices } from './chat.ts';
import { Bid, type Happening, type Play, type Seat } from './hand.ts';
import { BROKE, multipleOf, NOBODY } from './multiple.ts';
import { endOffers } from './offers.ts';
import { nameAt, seatRecord } from './sitters.ts';
import { hideCounts, looksBySkill, openSkill, useLooks } from './skills.ts';
import type { Table } from './table.ts';
import { countedBy, startCounter, tellLook, tellProps, useLook } from './tableProps.ts';
import { BROKE_SECONDS, TIMES } from './turns.ts';
import { bottomWorth } from './worth.ts';

/** Messages count seats from 1; 0 is nobody. */
export const sidOf = (seat: Seat): number => seat + 1;

/** The multiplier of the bottom cards in the running hand. */
export const bottomFactor = ({ state, hand }: Table): number =>
  state.phase === 'hand' ? hand!.state.factors.bottom : 0;

/** The message for entering a table: the room, and its seats. */
export function entryOf(table: Table, player: Player, isTransition = 0): Outgoing {
  // Empty seats drop out here, so the seats list can be shorter than the table. Outside a running
  // hand, isResume and bottomMultiple are both 0.
  const { room, state } = table;
  return say('common', 'S2C_ENTER_MATCH', {
    ...numbered(room),
    isResume: state.phase === 'hand' ? 1 : 0,
    seats: state.sitters.flatMap((sitter, seat) => (sitter ? [seatRecord(table, seat)] : [])),
    time: TIMES,
    baseScore: room.bet,
    baseMultiple: room.baseMultiple,
    fee: room.fee,
    topLimit: table.cap,
    isTransition,
    luckyboxCount: boxesToCome(player),
    bottomMultiple: bottomFactor(table),
  });
}

/** What players see of each other at the seats: titles and skins. */
export function seatNews(table: Table): Outgoing[] {
  const skins = table.state.sitters.flatMap((sitter, seat) => {
    if (!sitter) return [];
    // A seat can be taken without a player object behind it. The skin is then looked up by the
    // sitter's uid, so no occupied seat is missing from the news.
    const player = table.playerAt(seat);
    return { uid: sitter.uid, uSkinInfo: player ? wornBy(player) : dressOf(sitter.uid) };
  });
  const titles = table.state.sitters.flatMap((sitter, seat) => (sitter ? [titleRecord(table, seat)] : []));
  return [
    say('common', 'S2C_TITLE_INFO', { uInfo: titles }),
    say('common', 'S2C_ALL_PLAY_USE_SKIN', { aSkinInfo: skins }),
  ];
}

/** Sends the seats, and what each player can use and throw. */
export function tellSeatNews(table: Table, to = table.players): void {
  // These messages are the same for everyone, so they are built once and sent to each receiver.
  // Only the open skill and the props below are worked out per player.
  const messages = [...seatNews(table), say('common', 'S2C_EMOTICON_INFO', propPrices(table))];
  for (const player of to) {
    for (const message of messages) player.send(message);
    player.push('common', 'S2C_HAVE_SkILL', openSkill(table, player));
    tellProps(player, table);
  }
}

/**
 * Sends each player only the cards of their own seat. Seats without a player are passed over, and
 * a repeated deal leaves out the seat news. The hand must already be set on the table.
 */
export function tellDeal(table: Table, again: boolean): void {
  if (!again) tellSeatNews(table);
  const { hands, wild } = table.hand!.state;
  hands.forEach((cards, seat) =>
    table.playerAt(seat)?.push('common', 'S2C_START_GAME', {
      isFirst: again ? 1 : 0,
      cards,
      laizi: wild[0],
      dLaizi: wild[1],
    }),
  );
  for (const player of table.players) {
    endOffers(player);
    tellLook(table, player);
  }
}

/**
 * Turns one event of the hand into its messages. The events carry only part of the data; the rest
 * is read from table.hand, which must therefore still be there. Only plays use byServer, and
 * 'over' sends nothing from here.
 */
export function tellHappening(table: Table, happening: Happening, byServer: boolean): void {
  switch (happening.what) {
    case 'dealt':
      return tellDeal(table, happening.again);
    case 'first':
      table.tellAll('nuvocom', 'S2C_WHO_FIRST', { sid: sidOf(happening.seat) });
      // Blood games stop after naming the first seat; the looks below belong to the other games.
      if (table.hand!.isBlood) return;
      useLooks(table);
      for (const player of table.players) if (looksBySkill(table, player)) tellLook(table, player);
      return;
    case 'bid':
      // The test is against undefined because 0 points is a bid too: it must go out as a score,
      // not as a call or a grab.
      if (happening.points !== undefined) return tellPoints(table, happening.seat, happening.points, happening.next);
      return table.tellAll('common', 'S2C_JDZ', {
        sid: sidOf(happening.seat),
        act: happening.bid,
        curDzSid: sidOf(happening.candidate),
        turnSid: sidOf(happening.next),
        turnType: happening.toGrab ? Bid.grab : Bid.call,
      });
    case 'landlord':
      // Without a landlord the message has no bottom cards, and the return keeps looks and card
      // counters from starting.
      if (happening.seat === NOBODY) return table.tellAll('common', 'S2C_OVER_JDZ', { dzsid: 0 });
      hideCounts(table);
      table.tellAll('common', 'S2C_OVER_JDZ', { dzsid: sidOf(happening.seat), pubCards: table.hand!.state.bottom });
      for (const player of table.players) {
        useLook(table, player);
        startCounter(table, player);
      }
      return;
    case 'factor':
      return tellMultiples(table, happening);
    case 'double':
      // The multiple is computed from the hand's state as it stands when this message goes out;
      // the event itself brings only the level.
      return table.tellAll('common', 'S2C_MULTIPLE', {
        sid: sidOf(happening.seat),
        type: happening.level,
        multiple: multipleOf(table.hand!.state, happening.seat),
      });
    case 'open':
      // This shows the whole hand to the table. From then on it depends on state.open whether
      // handFor includes these cards for a player who reconnects.
      return table.tellAll('common', 'S2C_OPEN_DEAL', {
        sid: sidOf(happening.seat),
        cards: table.hand!.state.hands[happening.seat]!,
      });
    case 'lead':
      table.tellAll('common', 'S2C_FIRST_OUTCARDS', { sid: sidOf(happening.seat) });
      // In other games the counter starts when there is a landlord.
      if (table.hand!.isBlood) for (const player of table.players) startCounter(table, player);
      return;
    case 'play':
      return tellPlay(table, happening.play, happening.ends, byServer);
    case 'paid':
      return tellPayment(table, happening);
    case 'broke':
      // The uid comes from those dealt into the hand, looked up by seat, as in the payment
      // messages.
      return table.tellAll('xl', 'S2C_BANKRUPTCY', {
        uid: table.dealtIn[happening.seat]!.uid,
        sTime: BROKE_SECONDS,
      });
    case 'resumed':
      return table.tellAll('xl', 'S2C_GAME_RECOVERY', { sid: sidOf(happening.seat) });
    case 'out':
      return tellOut(table, happening.seat, happening.place);
    case 'over':
  }
}

function tellPoints(table: Table, seat: Seat, score: number, next: Seat): void {
  // With point bidding, the leading seat and the highest score are read from the state, while
  // other bids bring their candidate in the event.
  const { landlord, points } = table.hand!.state;
  table.tellAll('common', 'S2C_JDZ_SCORE', {
    sid: sidOf(seat),
    score,
    curDzSid: sidOf(landlord),
    turnSid: sidOf(next),
    nowMaxScore: points,
  });
}

function tellMultiples(table: Table, { multiples, changes, bottomKind }: Happening & { what: 'factor' }): void {
  // The lists multiples and changes run parallel by seat. Each player hears only their own
  // numbers, and seats without a player are skipped. A bottomKind that is set marks a change that
  // comes from the bottom cards.
  multiples.forEach((coef, seat) => {
    const player = table.playerAt(seat);
    player?.push('common', 'S2C_UPDATE_COEF', {
      uid: player.uid,
      coef,
      changeCoef: changes[seat],
      isBottomCoef: bottomKind ? 1 : 0,
      coefType: bottomKind,
    });
  });
}

function tellPlay(table: Table, { seat, cards, tzz }: Play, ends: boolean, byServer: boolean): void {
  table.tellAll('common', 'S2C_CARDS_OUT', {
    sid: sidOf(seat),
    tzz,
    cards,
    type: byServer ? 1 : 0,
    isEnd: ends ? 1 : 0,
    suppressCount: table.hand!.state.beatenInRow[seat],
  });
}

function tellPayment(table: Table, { from, to, money, tzz }: Happening & { what: 'paid' }): void {
  // The first uid and name are the payer's, the second pair the receiver's. totalScore is the
  // receiver's entry in pressure, not the payer's.
  table.tellAll('xl', 'S2C_CHANGE_MONEY', {
    uid: table.dealtIn[from]!.uid,
    name: nameAt(table, from),
    sUid: table.dealtIn[to]!.uid,
    sName: nameAt(table, to),
    money,
    tzz,
    totalScore: table.hand!.state.pressure[to],
  });
}

function tellOut(table: Table, seat: Seat, place: number): void {
  // Places up to 3 are normal finishes. Place 2 gives isNormal 1, while place 4 gives isBankrupt 1
  // and the second message below.
  const isBankrupt = place > 3;
  table.tellAll('xl', 'S2C_ONE_END_GAME', {
    sid: sidOf(seat),
    isNormal: isBankrupt ? 0 : 1,
    isBankrupt: isBankrupt ? 1 : 0,
  });
  // This names the seat whose turn it is in the state, not the seat that just went out.
  if (isBankrupt) table.tellAll('xl', 'S2C_GAME_RECOVERY', { sid: sidOf(table.hand!.state.turn) });
}

/** The running hand as this player sees it, for all kinds of tables. */
export function handFor(table: Table, player: Player) {
  // Other seats show their cards only when open, otherwise just the count. While bidding runs, the
  // landlord and the bottom cards are held back, and blood games never list the bottom here. A
  // doubling of -1 becomes null, so it stays distinct from 0.
  const { state, isBlood, isBidding } = table.hand!;
  // This seat picks the private cards and the multiple, so the player must be seated in the hand.
  const own = table.seatOf(player.uid);
  // The turn can be NOBODY; the time left is then asked for the player's own seat.
  const { turn } = state;
  return {
    stage: { deal: 1, bid: 2, double: 3, play: 4, over: 5 }[state.stage],
    turnSid: sidOf(turn),
    leftTime: table.turns.left(turn === NOBODY ? own : turn, own, table.hand!),
    dzSid: isBidding ? 0 : sidOf(state.landlord),
    baseScore: state.bet,
    curMultiple: multipleOf(state, own),
    pubCards: isBidding || isBlood ? [] : state.bottom,
    priCards: state.hands[own]!,
    seats: state.hands.map((cards, seat) => ({
      sid: sidOf(seat),
      openDeal: state.open[seat] ? 1 : 0,
      cards: state.open[seat] ? cards : [],
      cardsCount: cards.length,
      jdzState: state.bids[seat]!,
      addMultiple: state.doubling[seat] === -1 ? null : state.doubling[seat],
      lastTzz: state.lastPlays[seat]?.tzz ?? -1,
      lastCards: state.lastPlays[seat]?.cards ?? [],
    })),
  };
}

/** Sends the bottom cards if the player can see them, or their multiplier. */
export function tellBottom(table: Table, player: Player): void {
  tellLook(table, player);
  const { isBidding, state } = table.hand!;
  const { kind, factor } = bottomWorth(state.bottom);
  // During bidding the multiplier would give away something about hidden cards, and a factor of 1
  // changes nothing, so neither is sent.
  if (isBidding || state.factors.bottom === 1) return;
  // coef is the player's whole multiple, while changeCoef is the share of the bottom cards alone.
  const coef = multipleOf(state, table.seatOf(player.uid));
  const bottom = { isBottomCoef: 1, coefType: kind, changeCoef: factor };
  player.push('common', 'S2C_UPDATE_COEF', { uid: player.uid, coef, ...bottom });
}

/** The whole hand, for a player who reconnects. */
export function tellRecovery(table: Table, player: Player): void {
  const { state, isBlood } = table.hand!;
  const own = table.seatOf(player.uid);
  // The seats are taken out so that money and finishing place can be added to each; the other
  // fields pass through unchanged.
  const { seats, ...hand } = handFor(table, player);
  const counter = countedBy(table, own);
  if (table.skills.length > 0) player.push('common', 'S2C_ROOM_USESKILL', { skInfo: table.skills });
  player.push('common', 'S2C_RECOVER_GAME', {
    ...hand,
    laizi: state.wild[0],
    dLaizi: state.wild[1],
    seats: seats.map((one, seat) => {
      // Finishing places are flattened: 0 stays 0, any place from 1 to below BROKE becomes 1, and
      // BROKE itself is passed on as it is.
      const place = state.places[seat]!;
      return { ...one, coin: table.moneyAt(seat), finishIndex: place > 0 && place < BROKE ? 1 : place };
    }),
    isShowRC: counter.isOn ? 1 : 0,
    rcCount: piecesOf(player, 'counter'),
    otherCards: counter.cards,
  });
  // The bottom cards and payments follow the S2C_RECOVER_GAME message, which carries the hand they
  // belong to.
  tellBottom(table, player);
  if (isBlood) tellPayments(table, player, own);
}

/** The player's payments in a blood game, and whether it waits for a player without money. */
export function paymentsOf(table: Table, own: Seat): Outgoing {
  const { payments, broke } = table.hand!.state;
  return say('xl', 'S2C_FLOWINGWATER', {
    isSuspend: broke === NOBODY ? 0 : 1,
    detailsInfo: payments
      .filter(({ from, to }) => from === own || to === own)
      .map(({ from, to, money, tzz }) => {
        // Each line names the other side, and the sign is seen from this player. Paying 50 to seat
        // 2 gives seat 2's name with -50; receiving 50 from seat 2 gives +50. Payments between two
        // others were filtered out above.
        const other = from === own ? to : from;
        const uid = table.dealtIn[other]!.uid;
        return { uid, name: nameAt(table, other), money: from === own ? -money : money, tzz };
      }),
  });
}

function tellPayments(table: Table, player: Player, own: Seat): void {
  const { broke } = table.hand!.state;
  player.send(paymentsOf(table, own));
  if (broke === NOBODY) return;
  // A player who comes back gets the seconds that remain for the broke seat, not the full
  // BROKE_SECONDS sent when it went broke.
  const sTime = table.turns.left(broke, own, table.hand!);
  player.push('xl', 'S2C_BANKRUPTCY', { uid: table.dealtIn[broke]!.uid, sTime });
}

/** How the player's multiple is made up. */
export function multipleInfo(table: Table, player: Player): ReturnType<typeof say> {
  const { landlord, doubling, factors, baseMultiple } = table.hand!.state;
  const own = table.seatOf(player.uid);
  // Choices become factors: 0 gives 1, 1 gives 2, 2 gives 4. The choice -1 is raised to 0, since
  // it would otherwise halve the multiple. With factors 2, 1, 4 and the landlord in seat 0, the
  // landlord gets pMultiple [1, 4] and seat 2 gets [4].
  const doubled = doubling.map((choice) => 2 ** Math.max(0, choice));
  return say('common', 'S2C_MULTIPLE_INFO', {
    baseMultiple,
    openMultiple: factors.open,
    jdzMultiple: factors.bid,
    bottomMultiple: factors.bottom,
    bombMultiple: factors.bomb,
    springMultiple: factors.spring,
    dzMultiple: doubled[landlord] ?? 1,
    // The landlord plays against all peasants, each peasant only against the landlord.
    pMultiple: own === landlord ? doubled.filter((_, seat) => seat !== landlord) : [doubled[own]!],
  });
}
