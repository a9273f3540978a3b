// Card rules of one table. They are pure functions of card codes and the room's settings, so that the client, the server and
// its bots can share them.

import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { gameOf, isGame } from '#protocol/games.ts';
import { ContinueBombOperate } from './ContinueBombParse/ContinueBombOperate.ts';
import { ContinueBombTipsFeature } from './ContinueBombParse/ContinueBombTipsFeature.ts';
import { ContinueBombTipsOperate } from './ContinueBombParse/ContinueBombTipsOperate.ts';
import { FoursomeOperate } from './FoursomePokerParse/FoursomeOperate.ts';
import { FoursomeTipsFeature } from './FoursomePokerParse/FoursomeTipsFeature.ts';
import { isFromDeck } from './mon/deck.ts';
import type { Operate } from './mon/Operate.ts';
import { VazOperate } from './VazPokerParse/VazOperate.ts';
import { VazTipsFeature } from './VazPokerParse/VazTipsFeature.ts';
import { VazTipsOperate } from './VazPokerParse/VazTipsOperate.ts';
import { FeatureOperate } from './wildPokerParse/FeatureOperate.ts';
import { TipsOperate } from './wildPokerParse/TipsOperate.ts';

/**
 * The settings of a room that the rules need. They are read at every call, never copied: the client passes its room model,
 * so that wild figures or rules that arrive later count at once.
 */
export interface RoomSettings {
  /** The rule set, a value of `GamePattern`. */
  readonly gamePattern: number;
  /** 100 is a friend room, the only one that can forbid plays. */
  readonly gametype?: number;
  /** The sky and the floor wild figure; 0 for none. */
  readonly wildInfo?: readonly number[];
  /** Plays that a friend room forbids with a 1. `noFourTwoPair` forbids both kinds of four with two. */
  readonly readRoomObj?: {
    readonly noTrioSingle?: number;
    readonly noTrioPair?: number;
    readonly noFourTwoPair?: number;
  };
}

/** A play that a hand can make. */
export type HintEntry = [cards: CardCode[], tzz: FeatureValue];

/** Without `wildFigures`, the room's wild figures count. */
export interface Rules {
  /**
   * Returns the value of these cards as a play, or 0. `wantedType` is the type of the play to beat (its value divided by
   * 1,000,000, rounded down), 0 when leading. Only the wild games read it.
   */
  getFeature(cards: CardCode[], wantedType?: number, wildFigures?: readonly number[]): FeatureValue;
  /** Returns 1 when `mine` beats `last`. Any other value means that it does not. */
  compareTzz(mine: FeatureValue, last: FeatureValue): number;
  /** Returns the hints for this turn, in order. `last` is 0 when leading. Without hints the player can only pass. */
  getAllHintCards(
    hand: readonly CardCode[],
    last: FeatureValue,
    leading: boolean,
    wildFigures?: readonly number[],
  ): HintEntry[];
  /** Returns the hints of the last play's type, for a tap on one card. */
  wiseHintCards(hand: readonly CardCode[], last: FeatureValue): HintEntry[];
  /** Returns the plays within the cards of one drag. */
  getTypeCards(
    cards: readonly CardCode[],
    last: FeatureValue,
    leading: boolean,
    wildFigures?: readonly number[],
  ): HintEntry[];
  /**
   * Returns the readings of four cards with wild cards: a bomb, then a trio with a single (-1 when that does not beat
   * `last`).
   */
  moreTypeSelect(
    cards: readonly CardCode[],
    wantedType: number,
    last: FeatureValue,
    wildFigures?: readonly number[],
  ): FeatureValue[];
}

/** Rules before a room is entered: no cards form a play. */
export const NO_RULES: Rules = {
  getFeature: () => 0,
  compareTzz: () => 0,
  getAllHintCards: () => [],
  wiseHintCards: () => [],
  getTypeCards: () => [],
  moreTypeSelect: () => [],
};

/** Returns the rules of one table. An unknown pattern has no plays. */
export function rulesFor(room: RoomSettings): Rules {
  const rules = rulesOf(room);
  // Anti-cheat: a changed client may send cards that no hand can hold. They are no play.
  const getFeature: Rules['getFeature'] = (cards, ...args) =>
    cards.length > 0 && isFromDeck(cards, room.gamePattern) ? rules.getFeature(cards, ...args) : 0;
  return { ...rules, getFeature };
}

function rulesOf(room: RoomSettings): Rules {
  if (!isGame(room.gamePattern)) return NO_RULES;
  switch (gameOf(room.gamePattern).rules) {
    case 'plain': {
      const operate = new VazOperate(room);
      return plainRules(operate, new VazTipsOperate(operate, new VazTipsFeature(operate)));
    }
    case 'fourPlayers': {
      const operate = new FoursomeOperate();
      return plainRules(operate, new VazTipsOperate(operate, new FoursomeTipsFeature(operate)));
    }
    case 'continuousBomb': {
      const operate = new ContinueBombOperate(room);
      return plainRules(operate, new ContinueBombTipsOperate(operate, new ContinueBombTipsFeature(operate)));
    }
    case 'wild':
      return wildRules(room);
  }
}

function plainRules(operate: Operate, tips: VazTipsOperate): Rules {
  return {
    getFeature: (cards) => operate.getFeature(cards),
    compareTzz: (mine, last) => operate.compareTZZ(mine, last),
    getAllHintCards: (hand, last, leading) => tips.getHintCardsType(hand, last, leading),
    wiseHintCards: (hand, last) => tips.wiseHintCards(hand, last),
    getTypeCards: (cards, last, leading) => tips.getCards(cards, last, leading),
    moreTypeSelect: () => [],
  };
}

function wildRules(room: RoomSettings): Rules {
  const own = (): readonly number[] => room.wildInfo ?? [];
  return {
    getFeature: (cards, wanted, wild = own()) => FeatureOperate.getCardsFeature(cards, wanted, wild),
    compareTzz: (mine, last) => FeatureOperate.compareTZZ(mine, last),
    getAllHintCards: (hand, last, leading, wild = own()) => TipsOperate.getCardsTips(hand, last, leading, wild),
    wiseHintCards: (hand, last) => TipsOperate.wiseHintCards_laizi(hand, last, own()),
    getTypeCards: (cards, last, leading, wild = own()) => TipsOperate.getCards(cards, last, leading, wild),
    moreTypeSelect: (cards, wanted, last, wild = own()) => FeatureOperate.moreTypeSelect(cards, wanted, last, wild),
  };
}
