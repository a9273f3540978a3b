import { Component, type SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';

const FRAME = 0.08;

/** Plays pictures one after the other, each at its place, without end. @outside */
export class FrameAction extends Component {
  /** Seconds between two rounds. */
  interval = 0.1;
  frames: SpriteFrame[] = [];
  framesPos: Vec2[] = [];

  play(): void {
    this.stop();
    if (this.frames.length === 0) return;
    const round = tween(this.node);
    this.frames.forEach((frame, at) => {
      const { x, y } = this.framesPos[at] ?? this.node;
      round
        .call((node) => {
          node.sprite!.spriteFrame = frame;
          node.setPosition(x, y);
        })
        .delay(FRAME);
    });
    round.delay(this.interval).repeatForever().start();
  }

  stop(): void {
    stopTweens(this.node);
  }
}
