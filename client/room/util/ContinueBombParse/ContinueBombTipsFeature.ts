import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { ACE, rising } from '../mon/figures.ts';
import type { FinderEntry, FinderResult } from '../mon/TipsFeature.ts';
import { TipsFeature } from '../mon/TipsFeature.ts';
import { VazMod } from '../mon/VazMod.ts';
import { ContinueBomb, ContinueKingBomb } from './ContinueBombFeature.ts';

const byValue = (a: FinderEntry, b: FinderEntry): number => a.tzz - b.tzz;

/** Hint finders of the continuous-bomb game. They sort the given hand. */
export class ContinueBombTipsFeature extends TipsFeature {
  /** Finds bombs and their runs. The rest has no card of any bomb, whether that bomb is listed or not. */
  getAllBomb(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const bombs = this.groups(hand).filter((group) => group.length === 4 && !PokerParse.isJoker(group[0]!));
    const found: FinderEntry[] = [];
    const figure = (bomb: number): number => PokerParse.getFigure(bombs[bomb]![0]!);
    for (let start = 0; start < bombs.length; start++) {
      for (let end = start; end < bombs.length; end++) {
        if (end > start && (figure(end) !== figure(end - 1) + 1 || figure(end) > ACE)) break;
        const tzz = ContinueBomb.getFeatureFromInfo(end - start + 1, figure(start));
        if (this.beats(tzz, threshold)) found.push({ cards: bombs.slice(start, end + 1).flat(), tzz });
      }
    }
    return [found.sort(byValue), VazMod.getRemainCards(hand, bombs.flat())];
  }

  /** Finds one joker bomb of each size, made of the lowest jokers. */
  getAllJokePair(hand: CardCode[], threshold: FeatureValue = 0): FinderResult {
    const jokers = hand.filter(PokerParse.isJoker).sort(rising);
    if (jokers.length < 2) return [[], hand];
    return [this._mathAllJokerCombo(jokers, threshold), hand.filter((card) => !PokerParse.isJoker(card))];
  }

  _mathAllJokerCombo(jokers: readonly CardCode[], threshold: FeatureValue): FinderEntry[] {
    const bombs = jokers.slice(1).map((_, i) => jokers.slice(0, i + 2));
    return bombs
      .map((cards) => ({ cards, tzz: ContinueKingBomb.getFeature(cards) }))
      .filter(({ tzz }) => this.beats(tzz, threshold));
  }

  override getBombAndJokerPair(hand: CardCode[], threshold: FeatureValue): FinderResult {
    const [entries, rest] = super.getBombAndJokerPair(hand, threshold);
    return [entries.sort(byValue), rest];
  }

  /** Two jokers or more are never offered as singles. */
  override getAllSingle(hand: CardCode[], threshold: FeatureValue, invincible = false): FinderResult {
    this.groups(hand);
    return super.getAllSingle(this.getAllJokePair(hand)[1], threshold, invincible);
  }

  /** A bomb is never cut into a trio. */
  override getAllTrio(hand: CardCode[], threshold: FeatureValue): FinderResult {
    return super.getAllTrio(hand, threshold, true);
  }

  protected override groups(hand: CardCode[]): CardCode[][] {
    return super.groups(hand.sort(rising));
  }

  override withoutBombs(hand: CardCode[]): CardCode[] {
    return this.getBombAndJokerPair([...hand], 0)[1];
  }

  /** Jokers alone are a joker bomb, never a pair or a trio. */
  protected override above(plays: readonly CardCode[][], threshold: FeatureValue): FinderEntry[] {
    return super.above(plays, threshold).filter(({ cards }) => !ContinueKingBomb.isKingBomb(cards).ok);
  }

  private beats(tzz: FeatureValue, threshold: FeatureValue): boolean {
    return tzz > 0 && this.operate.compareTZZ(tzz, threshold) === 1;
  }
}
