import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import type { FinderResult } from '../mon/TipsFeature.ts';
import { TipsFeature } from '../mon/TipsFeature.ts';
import { VazMod } from '../mon/VazMod.ts';
import { FoursomeJokerPair } from './FoursomeFeature.ts';

/** Hint finders of the four-player game. With two decks, the rest of a hand loses both copies of a used card. */
export class FoursomeTipsFeature extends TipsFeature {
  /** All cards of each figure that has four or more, longest first. */
  getAllBomb(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const bombs = this.groups(hand).filter((group) => group.length >= 4);
    bombs.sort((a, b) => b.length - a.length);
    return this.withRest(hand, this.above(bombs, threshold));
  }

  /** The four jokers. */
  getAllJokePair(hand: CardCode[]): FinderResult {
    const jokers = hand.filter(PokerParse.isJoker).sort((a, b) => a - b);
    if (!FoursomeJokerPair.isJokerPair(jokers)) return [[], hand];
    return this.withRest(hand, [{ cards: jokers, tzz: FoursomeJokerPair.getFeature() }]);
  }

  /** The four jokers, then the bombs, shortest first. */
  override getBombAndJokerPair(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const [entries] = super.getBombAndJokerPair(hand, threshold);
    const count = (tzz: FeatureValue): number => VazMod.resolveFeatureValue(tzz).b;
    return [entries.sort((a, b) => count(a.tzz) - count(b.tzz)), []];
  }

  /** Finds groups of four cards of a figure, and a little with a big joker. Sorts the hand. @outside */
  getMyBomb(hand: CardCode[]): CardCode[][] {
    hand.sort((a, b) => a - b);
    const fours = this.groups(hand).flatMap((group) => (group.length < 4 ? [] : [group.slice(0, 4), group.slice(4)]));
    const couple = hand.slice(-2);
    return [...fours.filter((group) => group.length === 4), ...(couple.join() === '160,170' ? [couple] : [])];
  }

  /** Trios, then every bomb and the four jokers. */
  override getAllTrioEx(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const bombs = this.getAllBomb(hand, 0)[0];
    return [[...super.getAllTrioEx(hand, threshold)[0], ...bombs, ...this.getAllJokePair(hand)[0]], []];
  }

  override getAllTrioWithPairEx(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    return super.getAllTrioWithPairEx(this.withoutBombs(hand), threshold, invincible);
  }
}
