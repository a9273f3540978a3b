import type { FeatureValue } from '#protocol/cards.ts';
import { LITTLE_JOKER } from '../../mon/figures.ts';
import { VazMod } from '../../mon/VazMod.ts';
import type { FeatureCard } from '../FeatureCard.ts';

/** Answer of a recogniser whose play the cards do not form. */
export const NO_PLAY = -1;

/** How a play is made: the last digit of its value. */
export const Made = {
  /** With wild cards. */
  completed: 1,
  /** A bomb of wild cards of both kinds. */
  bothWilds: 2,
  /** A bomb of wild cards of one kind. */
  oneWild: 3,
  natural: 4,
} as const;

/** Tests at its construction whether the cards of a parse centre form one kind of play. */
export abstract class WildFeature {
  protected abstract readonly type: number;
  private readonly figure: number;

  /** Whether so many cards can be this play. Most recognisers need not look at the cards then. */
  static canBe(_length: number): boolean {
    return true;
  }

  constructor(protected readonly centre: FeatureCard) {
    const { length } = centre.cards;
    this.figure = new.target.canBe(length) ? this.match(centre, length) : NO_PLAY;
  }

  /** The feature value, 0 when the cards are no such play. */
  getFeature(): FeatureValue {
    if (this.figure === NO_PLAY) return 0;
    return VazMod.calcFeatureValue_convert(this.type, this.count(), this.figure * 10 + this.made());
  }

  /** The figure that ranks the play, or `NO_PLAY`. */
  protected abstract match(centre: FeatureCard, length: number): number;

  protected count(): number {
    return 1;
  }

  protected made(): number {
    return this.centre.wildCount > 0 ? Made.completed : Made.natural;
  }

  /** The highest figure that can have `size` cards while wild cards also make up what `others` lacks. */
  protected highestGroup(size: number, others: (figure: number) => number = () => 0): number {
    const { natural, noWildFig, wildCount } = this.centre;
    const can = (figure: number): boolean => size - natural[figure]! + others(figure) <= wildCount;
    const figures = [...noWildFig.filter((figure) => figure < LITTLE_JOKER), this.centre.getBigWild()];
    return Math.max(NO_PLAY, ...figures.filter((figure) => figure > 0 && can(figure)));
  }
}
