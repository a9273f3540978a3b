import { table } from '#client/core/data/table/TableData.ts';
import type { HintEntry } from '#client/room/util/rules.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { PokerAttributes } from '../poker/PokerAttributes.ts';
import { PokerTransform } from '../poker/PokerTransform.ts';

/** The player in a seat. */
export class SeatUserInfo {
  /** 0 when the seat is empty. */
  uid = 0;
  /** Server seat, from 1. */
  sid = 0;
  name = '';
  head = '';
  /** 1 for a man, otherwise a woman. */
  sex = -1;
  grade = 0;
  subGrade = 0;
  star = 0;
  /** Beans; then blood coins, the money of the blood game. */
  coin = 0;
  xlcoin = 0;
  fujuan = 0;
  auto = false;
  prepare = false;
  /** Points in the friend room. */
  score = 0;
  /** Figure that cheers the player on in a friend room; 0 for none. */
  cheer = 0;
  pressureScore = 0;
  /** Blood game: 0 while playing, 4 when bankrupt, otherwise the place. */
  finishIndex = 0;
  finishEnd = false;
  /** -1 without a membership. */
  newVip = -1;
  nobleLv = 0;
  playCount = 0;
  /** For the replay: the title with its name, and the money before the hand. */
  level = 0;
  lName = '';
  preCoin = 0;

  getFinalShowCoin(): number {
    return this[this.moneyKey];
  }

  addFinalShowCoin(amount: number): void {
    this[this.moneyKey] = Math.max(0, this[this.moneyKey] + amount);
  }

  private get moneyKey(): 'xlcoin' | 'coin' {
    return table.cardGame.money === 'bloodCoins' ? 'xlcoin' : 'coin';
  }
}

export class SeatHandPoker {
  total = 0;
  /** Known only for the player's own seat. */
  poker: CardCode[] = [];
  /** Hints, in the order in which they are offered. */
  promptPokers: HintEntry[] = [];
  /** Hints of the last play's type. */
  wisePromptPokers: HintEntry[] = [];
  /** Cards of another seat's open hand. */
  seePoker: CardCode[] = [];
  isOpenDeal = false;

  // For the replay: the hand when the connection was lost, and the hand of the current step.
  dispoker: CardCode[] = [];
  dispokertotal = 0;
  comPoker: CardCode[] = [];
  comTotal = 0;

  /** Cards of the player's own play that waits for its reply, removed from a restored hand. */
  initiativeSplicePoker: CardCode[] = [];
}

/** A seat's last play. */
export class SeatOutPoker {
  /** -1: nothing in this trick; 0: passed; 1: played. */
  round = -1;
  eigenvalues: FeatureValue = -1;
  /** Value of the player's own play while it waits for its reply. */
  initiativetzz: FeatureValue = -1;
  poker: CardCode[] = [];
  /** The cards as drawn. */
  showData: PokerAttributes[] = [];
  /** 1 when the server played for the seat. */
  outType = 0;
  /** Blood game: the seat has finished. */
  isEnd = false;

  createShowCards(wildFigures: readonly number[]): void {
    this.showData = new PokerTransform(this.poker, this.eigenvalues, wildFigures).transForm().map((code) => {
      const card = new PokerAttributes();
      if (code % 10 === 5) card.setWildValue(Math.floor(code / 10));
      else card.setPokerValue(code);
      return card;
    });
  }

  resetOutState(): void {
    this.round = -1;
    this.eigenvalues = 0;
    this.poker = [];
    this.showData = [];
  }
}

export class SeatWhoFrist {
  /** -1 no bid yet, 0 call, 1 no call, 2 grab, 3 no grab. */
  dzState = -1;
  /** For the replay: this seat made the first bid. */
  isFirstCall = false;
  /** The bid in points. */
  score = -1;
}

export class SeatMultiple {
  multiple = -1;
  /** 0 no double, 1 double, 2 super double, 3 not chosen yet. */
  multipleType = 3;
  errcode = -1;
  isSelf = false;
}

/** One seat of the table. */
export class SeatInfo {
  userInfo = new SeatUserInfo();
  dzact = new SeatWhoFrist();
  outPoker = new SeatOutPoker();
  handPoker = new SeatHandPoker();
  multiple = new SeatMultiple();
  prepareCode = -1;

  /** Prepares the seat for a new hand of the same player. */
  clearHand(): void {
    this.handPoker = new SeatHandPoker();
    this.outPoker = new SeatOutPoker();
    this.dzact = new SeatWhoFrist();
    this.multiple = new SeatMultiple();
  }
}

/** The cards that the player has raised. */
export class SelfPokerSelectInfo {
  selectedpoker: CardCode[] = [];

  selectPoker(card: CardCode): void {
    this.selectedpoker.push(card);
  }

  getSelectedPoker(): CardCode[] {
    return this.selectedpoker.sort((a, b) => b - a);
  }

  clearSelectedPoker(): void {
    this.selectedpoker = [];
  }

  getLength(): number {
    return this.selectedpoker.length;
  }
}

/** The play to beat. */
export class LastPokerInfo {
  bigoutpoker: CardCode[] = [];
  /** 0 when the player leads. */
  eigenvalues: FeatureValue = 0;
  seatindex = -1;
  isSelfBig = false;

  reset(): void {
    this.bigoutpoker = [];
    this.eigenvalues = 0;
    this.seatindex = -1;
    this.isSelfBig = true;
  }
}
