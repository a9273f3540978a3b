import { bind, Node, tween } from '#engine';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { PlayAction } from './PlayAction.ts';

const PASS_SECONDS = 1.2;
const SCALE_SECONDS = 0.8;

/** Effect of a plane, which crosses the table twice. */
export class PlaneAction extends PlayAction {
  @bind(Node) nd_plane!: Node;

  protected override readonly kind = 1;

  play(): void {
    const plane = this.nd_plane;
    Object.assign(plane, { x: -455, y: 526, angle: -135, scale: 0.8, opacity: 255 });
    gameAudio.trioStraightEffect();
    const pass = (x: number, y: number, scale: number) => [
      tween(plane).to(PASS_SECONDS, { x, y }),
      tween(plane).to(SCALE_SECONDS, { scale }),
    ];
    tween(plane)
      .parallel(...pass(950, -363, 1))
      .delay(0.3)
      .set({ x: -298, y: -593, angle: -25 })
      .parallel(...pass(409, 538, 0.8))
      .call(() => {
        plane.opacity = 0;
        this.stop();
      })
      .start();
  }

  stop(): void {
    this.end(this.nd_plane);
  }
}
