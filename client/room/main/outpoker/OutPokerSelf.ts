import { type Prefab, tween } from '#engine';
import { hear } from '../hear.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { footDrop, shiftForShape } from '../ui/shape.ts';
import { OutPokerArea, type ShownCards } from './OutPokerArea.ts';

const POP = { scale: 1.05, seconds: 0.1 };
/** Height at the end of a hand, when the place of the hand is empty. */
const END_Y = -100;
const PLAY_Y = 10;

/** The player's own play. It shows before the server has replied. */
export class OutPokerSelf extends OutPokerArea {
  OutPoker: Prefab | null = null;
  override seatIndex = 0;
  outPokerGap = 0;

  protected get template(): Prefab {
    return this.OutPoker!;
  }

  override onLoad(): void {
    super.onLoad();
    this.outPokerGap = this.node.width / 20 - 15;
    hear(this, this.out, 'IS_TO_SHOWOUT');
    hear(this, this.isSelfClear, 'S2C_CARDS_OUT', 'S2C_GAME_RECOVERY');
    hear(this, this.clear, 'S2C_CARDS_OUT_FAIL', 'NEXT_GAME', 'GO_NEXT', 'CLEAR_OUT', 'REP_S2C_START_GAME');
    hear(this, this.outEnd, 'S2C_END_GAME');
    hear(this, this.restore, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.showReplayed, 'REP_UPDATEPOKER');
    this.retainer.on('REP_LASTINFO', this.showStepBack, this);
    hear(this, this.clearForFirstPlay, 'REP_REMOVE_POKER');
    hear(this, () => this.showEnd(true), 'REP_OVERPLAY');
  }

  override start(): void {
    shiftForShape(this, this.node, () => ({ y: -footDrop() }));
    if (rData.isReplay === 0) this.restore();
    if (rData.isEndGame) this.outEnd();
  }

  private out(): void {
    this.show(this.seat?.outPoker.showData);
  }

  private isSelfClear(): void {
    if ((rData.isReplay ? rpData.re_turnIndex : rData.nowTurnId) === 0) this.clear();
  }

  private outEnd(): void {
    if (!isBreakThroughGame(rData.gamePattern)) this.showEnd();
  }

  protected layOut(cards: ShownCards): void {
    const isOver = (rData.isOverReplay && rData.isEndGame) || (rData.isEndOut && rData.isReplay === 0);
    const start = -(cards.length / 2 - 0.5) * this.outPokerGap;
    cards.forEach((look, index) => {
      const card = this.addCard(look, index === cards.length - 1);
      card.setPosition(start + index * this.outPokerGap, isOver ? END_Y : PLAY_Y);
      if (rData.isReplay) return;
      card.scale = POP.scale;
      tween(card).to(POP.seconds, { scale: 1 }, { easing: 'smooth' }).start();
    });
  }
}
