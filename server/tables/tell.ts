// What the players hear of a hand while it runs.
import { luckyBoxes } from '../extras/luckyBox.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { endInSeconds, piecesOf, useProp } from '../props.ts';
import { dressOf, wornBy } from '../wardrobe/worn.ts';
import { numbered } from '../rooms.ts';
import { titleRecord } from './career.ts';
import { tellRoom } from './challenge.ts';
import { propPrices } from './chat.ts';
import { Bid, NOBODY, multipleOf, type Happening, type Play, type Seat } from './hand.ts';
import { beginHand, propInfo, tellLook, useLook } from './offers.ts';
import { nameAt, seatRecord } from './sitters.ts';
import type { Table } from './table.ts';
import { BROKE_TIME, TIMES } from './turns.ts';

/** Seats count from 1 on the wire, 0 is nobody. */
export const sidOf = (seat: Seat): number => seat + 1;

export function tellEntry(table: Table, player: Player, isTransition = 0): void {
  const { room, state } = table;
  if (room.isChallenge) tellRoom(player);
  player.push('common', 'S2C_ENTER_MATCH', {
    ...numbered(room),
    isResume: state.phase === 'hand' ? 1 : 0,
    seats: state.sitters.flatMap((sitter, seat) => (sitter ? [seatRecord(table, seat)] : [])),
    time: TIMES,
    baseScore: room.bet,
    baseMultiple: room.baseMultiple,
    fee: room.fee,
    topLimit: room.cap,
    isTransition,
    luckyboxCount: luckyBoxes(player),
  });
  // The table shows them while it waits for others.
  player.push('common', 'S2C_PUSH_PROP_INFO', propInfo(player));
}

/** What the client wants to know of the players before it shows the cards. */
export function tellCompany(table: Table, to = table.players): void {
  const skins = table.state.sitters.flatMap((sitter, seat) => {
    if (!sitter) return [];
    const player = table.playerAt(seat);
    return { uid: sitter.uid, uSkinInfo: player ? wornBy(player) : dressOf(sitter.uid) };
  });
  const messages = [
    say('common', 'S2C_TITLE_INFO', { uInfo: table.state.sitters.map((_, seat) => titleRecord(table, seat)) }),
    say('common', 'S2C_ALL_PLAY_USE_SKIN', { aSkinInfo: skins }),
    say('common', 'S2C_EMOTICON_INFO', propPrices(table)),
    say('common', 'S2C_HAVE_SkILL', {}),
  ];
  for (const player of to) {
    for (const message of messages) player.send(message);
    player.push('common', 'S2C_PUSH_PROP_INFO', propInfo(player));
  }
}

export function tellDeal(table: Table, again: boolean): void {
  if (!again) tellCompany(table);
  const { hands, bottom, wild } = table.hand!.state;
  hands.forEach((cards, seat) =>
    table.playerAt(seat)?.push('common', 'S2C_START_GAME', {
      isFirst: again ? 1 : 0,
      cards,
      // Nobody takes them in the blood game.
      pubCards: table.hand!.isBlood ? bottom : [],
      laizi: wild[0],
      dLaizi: wild[1],
    }),
  );
  for (const player of table.players) beginHand(player, bottom);
}

export function tellHappening(table: Table, happening: Happening, byServer: boolean): void {
  switch (happening.what) {
    case 'dealt':
      return tellDeal(table, happening.again);
    case 'first':
      return table.tellAll('nuvocom', 'S2C_WHO_FIRST', { sid: sidOf(happening.seat) });
    case 'bid':
      if (happening.points !== undefined) return tellPoints(table, happening.seat, happening.points, happening.next);
      return table.tellAll('common', 'S2C_JDZ', {
        sid: sidOf(happening.seat),
        act: happening.bid,
        curDzSid: sidOf(happening.candidate),
        turnSid: sidOf(happening.next),
        turnType: happening.toGrab ? Bid.grab : Bid.call,
      });
    case 'landlord':
      if (happening.seat === NOBODY) return table.tellAll('common', 'S2C_OVER_JDZ', { dzsid: 0 });
      table.tellAll('common', 'S2C_OVER_JDZ', { dzsid: sidOf(happening.seat), pubCards: table.hand!.state.bottom });
      table.players.forEach(useLook);
      return startCounters(table);
    case 'factor':
      return tellMultiples(table, happening);
    case 'double':
      return table.tellAll('common', 'S2C_MULTIPLE', {
        sid: sidOf(happening.seat),
        type: happening.level,
        multiple: multipleOf(table.hand!.state, happening.seat),
      });
    case 'open':
      return table.tellAll('common', 'S2C_OPEN_DEAL', {
        sid: sidOf(happening.seat),
        cards: table.hand!.state.hands[happening.seat]!,
      });
    case 'lead':
      return table.tellAll('common', 'S2C_FIRST_OUTCARDS', { sid: sidOf(happening.seat) });
    case 'play':
      return tellPlay(table, happening.play, happening.ends, byServer);
    case 'paid':
      return tellPayment(table, happening);
    case 'broke':
      return table.tellAll('xl', 'S2C_BANKRUPTCY', {
        uid: table.company[happening.seat]!.uid,
        sTime: BROKE_TIME,
      });
    case 'resumed':
      return table.tellAll('xl', 'S2C_GAME_RECOVERY', { sid: sidOf(happening.seat) });
    case 'out':
      return tellOut(table, happening.seat, happening.place);
    case 'over':
  }
}

function tellPoints(table: Table, seat: Seat, score: number, next: Seat): void {
  const { landlord, points } = table.hand!.state;
  table.tellAll('common', 'S2C_JDZ_SCORE', {
    sid: sidOf(seat),
    score,
    curDzSid: sidOf(landlord),
    turnSid: sidOf(next),
    nowMaxScore: points,
  });
}

const unseenBy = (table: Table, seat: Seat): number[] =>
  table.hand!.state.hands.flatMap((cards, other) => (other === seat ? [] : cards)).sort((a, b) => b - a);

/** The card counter works by itself where there is one. */
function startCounters(table: Table): void {
  table.state.sitters.forEach((sitter, seat) => {
    const player = table.playerAt(seat);
    if (!player) return;
    sitter!.counts = table.counter ?? useProp(player, 'counter') !== null;
    tellCounter(table, player);
  });
}

export function tellCounter(table: Table, player: Player): void {
  const seat = table.seatOf(player.uid);
  const counts = table.state.sitters[seat]?.counts === true;
  player.push('common', 'S2C_REMEMBERCARD_INFO', {
    isShow: counts ? 1 : 0,
    count: piecesOf(player, 'counter'),
    endTime: endInSeconds(player, 'counter'),
    otherCards: counts ? unseenBy(table, seat) : [],
  });
}

function tellMultiples(table: Table, { by, multiples, bottomKind }: Happening & { what: 'factor' }): void {
  multiples.forEach((coef, seat) => {
    const player = table.playerAt(seat);
    player?.push('common', 'S2C_UPDATE_COEF', {
      uid: player.uid,
      coef,
      changeCoef: by,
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
    suppressCount: table.hand!.state.beatenInRow,
  });
}

function tellPayment(table: Table, { from, to, money, tzz }: Happening & { what: 'paid' }): void {
  table.tellAll('xl', 'S2C_CHANGE_MONEY', {
    uid: table.company[from]!.uid,
    name: nameAt(table, from),
    sUid: table.company[to]!.uid,
    sName: nameAt(table, to),
    money,
    tzz,
    totalScore: table.hand!.state.pressure[to],
  });
}

function tellOut(table: Table, seat: Seat, place: number): void {
  const isBankrupt = place > 3;
  table.tellAll('xl', 'S2C_ONE_END_GAME', {
    sid: sidOf(seat),
    isNormal: isBankrupt ? 0 : 1,
    isBankrupt: isBankrupt ? 1 : 0,
  });
  if (isBankrupt) table.tellAll('xl', 'S2C_GAME_RECOVERY', { sid: sidOf(table.hand!.state.turn) });
}

/** The whole hand for a player who comes back. */
export function tellRecovery(table: Table, player: Player): void {
  const { state } = table.hand!;
  const own = table.seatOf(player.uid);
  const { turn, landlord } = state;
  const left = Math.ceil((table.turns.until[turn === NOBODY ? own : turn]! - table.server.clock.now()) / 1000);
  const isBidding = state.stage === 'bid' || state.stage === 'deal';
  const counts = !isBidding && table.state.sitters[own]?.counts === true;
  player.push('common', 'S2C_RECOVER_GAME', {
    stage: { deal: 1, bid: 2, double: 3, play: 4, over: 5 }[state.stage],
    turnSid: sidOf(turn),
    leftTime: Math.max(0, left),
    dzSid: isBidding ? 0 : sidOf(landlord),
    baseScore: state.bet,
    curMultiple: multipleOf(state, own),
    pubCards: isBidding && !table.hand!.isBlood ? [] : state.bottom,
    priCards: state.hands[own]!,
    laizi: state.wild[0],
    dLaizi: state.wild[1],
    seats: state.hands.map((cards, seat) => ({
      sid: sidOf(seat),
      coin: table.moneyAt(seat),
      openDeal: state.open[seat] ? 1 : 0,
      cards: state.open[seat] ? cards : [],
      cardsCount: cards.length,
      jdzState: state.bids[seat]!,
      addMultiple: state.doubling[seat] === -1 ? null : state.doubling[seat],
      lastTzz: state.lastPlays[seat]?.tzz ?? -1,
      lastCards: state.lastPlays[seat]?.cards ?? [],
      finishIndex: state.places[seat]! > 0 && state.places[seat]! < 4 ? 1 : state.places[seat],
    })),
    isShowRC: counts ? 1 : 0,
    rcCount: piecesOf(player, 'counter'),
    otherCards: counts ? unseenBy(table, own) : [],
  });
  if (isBidding) tellLook(player, state.bottom);
  if (table.hand!.isBlood) tellPayments(table, player, own);
}

/** The player's gains and losses in a running blood game, and whether it waits for somebody's money. */
function tellPayments(table: Table, player: Player, own: Seat): void {
  const { payments, broke } = table.hand!.state;
  player.push('xl', 'S2C_FLOWINGWATER', {
    isSuspend: broke === NOBODY ? 0 : 1,
    detailsInfo: payments
      .filter(({ from, to }) => from === own || to === own)
      .map(({ from, to, money, tzz }) => {
        const other = from === own ? to : from;
        const uid = table.company[other]!.uid;
        return { uid, name: nameAt(table, other), money: from === own ? -money : money, tzz };
      }),
  });
  if (broke === NOBODY) return;
  const left = Math.ceil((table.turns.until[broke]! - table.server.clock.now()) / 1000);
  player.push('xl', 'S2C_BANKRUPTCY', { uid: table.company[broke]!.uid, sTime: Math.max(1, left) });
}

/** Where the multiple of the player's hand comes from. */
export function multipleInfo(table: Table): ReturnType<typeof say> {
  const { state } = table.hand!;
  const doubled = state.doubling.map((choice) => 2 ** Math.max(0, choice));
  return say('common', 'S2C_MULTIPLE_INFO', {
    baseMultiple: state.baseMultiple,
    openMultiple: state.factors.open,
    jdzMultiple: state.factors.bid,
    bottomMultiple: state.factors.bottom,
    bombMultiple: state.factors.bomb,
    springMultiple: state.factors.spring,
    dzMultiple: doubled[state.landlord] ?? 1,
    pMultiple: doubled.filter((_, seat) => seat !== state.landlord),
  });
}
