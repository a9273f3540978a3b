import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import type { FinderResult } from '../mon/TipsFeature.ts';
import { TipsFeature } from '../mon/TipsFeature.ts';
import { JokerPair } from './VazFeature.ts';

/** Hint finders of the classic game. */
export class VazTipsFeature extends TipsFeature {
  getAllBomb(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const fours = this.groups(hand).filter((group) => group.length === 4);
    return this.withRest(hand, this.above(fours, threshold));
  }

  /** Ignores the threshold, since nothing beats the joker pair. */
  getAllJokePair(hand: CardCode[]): FinderResult {
    const jokers = [160, 170];
    if (!jokers.every((joker) => hand.includes(joker))) return [[], hand];
    return this.withRest(hand, [{ cards: jokers, tzz: JokerPair.getFeature() }]);
  }
}
