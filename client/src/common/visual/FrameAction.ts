import { Component, type SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';

const FRAME_SECONDS = 0.08;

/** Plays pictures one after another without end, each at its own position. @outside */
export class FrameAction extends Component {
  /** Pause between two rounds, in seconds. */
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
        .delay(FRAME_SECONDS);
    });
    round.delay(this.interval).repeatForever().start();
  }

  stop(): void {
    stopTweens(this.node);
  }
}
