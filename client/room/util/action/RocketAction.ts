import { Animation, bind, Node, tween } from '#engine';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { PlayAction } from './PlayAction.ts';

const SECONDS = 2;
const MUSIC_DELAY_SECONDS = 0.1;

/** Effect of a rocket, which goes up at the left and comes down in the middle. */
export class RocketAction extends PlayAction {
  @bind(Node) rocket!: Node;
  @bind(Node) text!: Node;
  @bind(Animation) bomb!: Animation;

  protected override readonly kind = 2;

  play(): void {
    const { rocket, text } = this;
    text.opacity = this.bomb.node.opacity = 0;
    this.bomb.node.scale = 2;
    tween(text).to(0.4, { opacity: 255 }).delay(0.4).to(0.2, { opacity: 0 }).start();
    rocket.active = true;
    gameAudio.jokeyFlyEffect();
    Object.assign(rocket, { x: 174, y: -656, angle: 25, scale: 0.8, opacity: 150 });
    tween(rocket)
      .parallel(tween(rocket).to(0.3, { x: -466, y: 717, scale: 1 }), tween(rocket).to(0.2, { opacity: 255 }))
      .delay(0.3)
      .set({ x: 0, y: 664, angle: -180 })
      .to(0.4, { x: 10, y: 80, scale: 0.6, opacity: 150 })
      .call(() => this.explode())
      .start();
    this.scheduleOnce(() => this.stop(), SECONDS);
  }

  private explode(): void {
    const { node } = this.bomb;
    node.opacity = 255;
    gameAudio.jokeyBombEffect();
    this.shake();
    this.bomb.once('stop', () => (node.opacity = 0), this);
    this.bomb.play();
    this.rocket.active = false;
    this.scheduleOnce(() => gameAudio.playRocketMusic(), MUSIC_DELAY_SECONDS);
  }

  stop(): void {
    this.bomb.off('stop', undefined, this);
    this.bomb.stop();
    this.end(this.rocket, this.text);
  }
}
