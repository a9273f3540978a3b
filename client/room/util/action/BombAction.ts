import { Animation, bind, Node, tween, type Vec2 } from '#engine';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { PlayAction } from './PlayAction.ts';

/** Where the bomb of a seat starts, and how it gets to the middle. */
interface Throw {
  from: Vec2;
  by: Vec2;
  /** In degrees. */
  turn: number;
}
const OWN = { x: -518, y: -301.6 };
const RIGHT = { x: 518, y: 175 };
const LEFT = { x: -518, y: 175 };
const ACROSS = { x: -67, y: 175 };
const low = { x: -200, y: 135 };
const high = { x: -200, y: 235 };
const THREE: readonly Throw[] = [
  { from: OWN, by: low, turn: -360 },
  { from: RIGHT, by: low, turn: -360 },
  { from: LEFT, by: high, turn: 360 },
];
const FOUR: readonly Throw[] = [
  { from: OWN, by: high, turn: -360 },
  { from: RIGHT, by: low, turn: 360 },
  { from: ACROSS, by: low, turn: -360 },
  { from: LEFT, by: low, turn: -360 },
];
const TARGET = { x: 0, y: 70 };
const FLIGHT_SECONDS = 0.28;

/** Effect of a bomb, which flies in from the seat that played it. */
export class BombAction extends PlayAction {
  @bind(Animation) nd_bomb!: Animation;
  @bind(Animation) nd_effect!: Animation;
  @bind(Node) nd_bombFire!: Node;

  protected override readonly kind = 0;

  /** `seat` is a view seat. */
  play(seat: number): void {
    const { from, by, turn } = (isFourGame(rData.gamePattern) ? FOUR : THREE)[seat]!;
    const bomb = this.nd_bomb.node;
    this.nd_bomb.play();
    bomb.setPosition(from.x, from.y);
    bomb.angle = -turn;
    bomb.opacity = 255;
    this.nd_effect.node.opacity = this.nd_bombFire.opacity = 0;
    this.nd_bombFire.scale = 1;
    tween(bomb)
      .parallel(
        tween(bomb).to(FLIGHT_SECONDS, { angle: turn * 2 }),
        tween(bomb).bezierTo(FLIGHT_SECONDS, from, by, TARGET),
      )
      .call(() => this.explode())
      .start();
  }

  private explode(): void {
    this.nd_bombFire.opacity = 255;
    tween(this.nd_bombFire)
      .to(4 / 60, { scale: 1.2 })
      .to(0.35, { opacity: 0 })
      .start();
    gameAudio.bombEffect();
    this.shake();
    this.nd_effect.node.opacity = 255;
    this.nd_effect.once('finished', () => (this.nd_effect.node.opacity = 0), this);
    this.nd_effect.play();
    this.nd_bomb.stop();
    this.nd_bomb.node.opacity = 0;
  }

  stop(): void {
    this.nd_bomb.stop();
    this.nd_effect.off('finished', undefined, this);
    this.nd_effect.stop();
    this.end(this.nd_bomb, this.nd_bombFire);
  }
}
