import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { NewRankView } from './NewRankView.ts';

/** Opens and closes the leaderboards. */
class GameRankShow {
  private isOpening = false;

  async openGameRank(): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      await ui.waitsOpen(NewRankView);
    } finally {
      this.isOpening = false;
    }
  }

  hideGameRank(): void {
    ui.closeAs(NewRankView);
  }
}

export const GameRankShowCrl = new GameRankShow();

declare global {
  interface Doors {
    GameRankShowCrl?: GameRankShow;
  }
}
apc.defineVar('GameRankShowCrl', GameRankShowCrl);
