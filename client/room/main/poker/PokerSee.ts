import { PokerView } from '#client/src/common/poker/PokerView.ts';

/** A small card of another player's open hand. */
export class PokerSee extends PokerView {
  override pokerName = 'mini_poker_';
  override bgName = 'mini_poker_bg';

  resetPoker(): void {
    this.reset();
  }
}
