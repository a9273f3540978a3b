import { bind, type Node, stopTweens, tween, type Vec2 } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { hear } from '../hear.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { Shape, shiftForShape } from '../ui/shape.ts';
import { CountPoker } from './CountPoker.ts';
import { PokerAreaBase, type PostFlight } from './PokerAreaBase.ts';

const LANDED_SCALE = 0.2;

/** Another player's closed hand, with the number of its cards. */
export class HandPokerOther extends PokerAreaBase {
  @bind(CountPoker) PokerCountNode!: CountPoker;

  override onLoad(): void {
    super.onLoad();
    hear(this, this.show, 'S2C_START_GAME');
    hear(
      this,
      this.updatePokerCount,
      'S2C_WHO_FIRST',
      'OVER_JDZ_ANI_UPDATE',
      'S2C_CARDS_OUT',
      'S2C_END_GAME',
      'REP_OVERPLAY',
    );
    hear(this, this.recover, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    this.retainer.on('S2C_SOMEONE_QUIT', this.someOneQuit, this);
    hear(this, this.onNextGame, 'NEXT_GAME', 'GO_NEXT');
    hear(this, this.re_startGame, 'REP_S2C_START_GAME');
    hear(this, this.re_updatePokerCount, 'REP_UPDATEPOKER', 'REP_LASTINFO', 'REP_ONEINDEXUPDATE');
  }

  override start(): void {
    this.recover();
  }

  /** On the widest screens the seats stand further outwards. */
  adpaterUiPos(): void {
    shiftForShape(this, this.node, (shape) => ({
      x: shape === Shape.long ? roomClassics.outwards(this.seatIndex) : 0,
    }));
  }

  private recover(): void {
    if (TabelState.getMainStatus() < GameState.StartGame) return;
    this.updatePokerCount();
    this.show();
  }

  /** Hides the hand of an empty seat and, in the blood game, of a player who is out. */
  private show(): void {
    const user = rData.getSeatInfo(this.seatIndex)?.userInfo;
    const isOut = rData.cardGame.paysDuringHand && (user?.finishIndex ?? 0) > 0;
    const isShown = Boolean(user?.uid) && !(isOut && TabelState.getMainStatus() >= GameState.StartGame);
    this.node.opacity = isShown ? 255 : 0;
  }

  private updatePokerCount(): void {
    const seat = rData.getSeatInfo(this.seatIndex);
    if (seat) this.PokerCountNode.setCountLabel(seat.handPoker.total);
  }

  private re_startGame(): void {
    this.node.opacity = 255;
    this.pokerCount = 0;
    // Shows the number again if a card skill has hidden it.
    this.PokerCountNode.initNewGame();
  }

  private re_updatePokerCount(): void {
    const seat = rpData.getReSeatInfo(this.seatIndex);
    if (seat) this.PokerCountNode.setCountLabel(seat.handPoker.comTotal);
  }

  private someOneQuit(seat: number): void {
    if (seat === this.seatIndex) this.node.opacity = 0;
  }

  private onNextGame(): void {
    this.PokerCountNode.initNewGame();
    this.node.opacity = 0;
  }

  // The deal

  getPokerPos(): Vec2[] {
    return [{ x: this.nd_postBox.x, y: this.nd_postBox.y }];
  }

  postTween(card: Node, flight: PostFlight): void {
    stopTweens(card);
    tween(card)
      .delay(this.waitOf(flight.index))
      .call(flight.startCb)
      .to(this.tweenCfg.flyTime, { x: flight.pos.x, y: 0, scale: LANDED_SCALE }, { easing: 'quintInOut' })
      .call(() => {
        this.pokerCount = Math.min(this.pokerTotal, this.pokerCount + 1);
        this.PokerCountNode.setCountLabel(this.pokerCount);
        this.land(card, flight);
      })
      .start();
  }

  override deletePoker(): void {
    super.deletePoker();
    this.pokerCount = 0;
    this.updatePokerCount();
  }
}
