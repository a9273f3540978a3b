import type { FeatureValue } from '#protocol/cards.ts';
import { LITTLE_JOKER } from '../../mon/figures.ts';
import { VazMod } from '../../mon/VazMod.ts';
import type { FeatureCard } from '../FeatureCard.ts';

/** Result of a recogniser when the cards do not form its play. */
export const NO_PLAY = -1;

/** How a play is made, which is the last digit of its value. */
export const Made = {
  /** Completed with wild cards. */
  completed: 1,
  /** A bomb of wild cards of both kinds. */
  bothWilds: 2,
  /** A bomb of wild cards of one kind. */
  oneWild: 3,
  natural: 4,
} as const;

/** Base class of the recognisers. Its constructor tests whether the cards form one kind of play. */
export abstract class WildFeature {
  protected abstract readonly type: number;
  private readonly figure: number;

  /** Whether this number of cards can form the play. If not, most recognisers need not look at the cards. */
  static canBe(_length: number): boolean {
    return true;
  }

  constructor(protected readonly centre: FeatureCard) {
    const { length } = centre.cards;
    this.figure = new.target.canBe(length) ? this.match(centre, length) : NO_PLAY;
  }

  /** Returns the feature value, or 0 when the cards do not form the play. */
  getFeature(): FeatureValue {
    if (this.figure === NO_PLAY) return 0;
    return VazMod.calcFeatureValue_convert(this.type, this.count(), this.figure * 10 + this.made());
  }

  /** Returns the figure that ranks the play, or `NO_PLAY`. */
  protected abstract match(centre: FeatureCard, length: number): number;

  protected count(): number {
    return 1;
  }

  protected made(): number {
    return this.centre.wildCount > 0 ? Made.completed : Made.natural;
  }

  /** The highest figure that can have `size` cards, while wild cards also fill what `others` lacks. */
  protected highestGroup(size: number, others: (figure: number) => number = () => 0): number {
    const { natural, noWildFig, wildCount } = this.centre;
    const can = (figure: number): boolean => size - natural[figure]! + others(figure) <= wildCount;
    const figures = [...noWildFig.filter((figure) => figure < LITTLE_JOKER), this.centre.getBigWild()];
    return Math.max(NO_PLAY, ...figures.filter((figure) => figure > 0 && can(figure)));
  }
}
