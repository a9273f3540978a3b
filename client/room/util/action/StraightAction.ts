import { Animation, bind, Node, type SpriteFrame, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { PlayAction } from './PlayAction.ts';

const SECONDS = 2.1;
const VOYAGE_SECONDS = 2;
/** Height of the boats, so that both lie equally deep in the water. */
const BOAT_Y = { single: 40, pair: 80 };
const WATER_Y = -70;

/** Effect of a straight: a boat crosses the table, rowed for a straight, with a spinnaker for a pair straight. */
export class StraightAction extends PlayAction {
  @bind(Node) boat!: Node;
  @bind(Animation) wave!: Animation;
  @bind(Animation) slurry!: Animation;
  @bind(Node) wind!: Node;
  @bind(Node) nd_text!: Node;

  singleBoatSprite: SpriteFrame | null = null;
  pairBoatSprite: SpriteFrame | null = null;
  single_sprite: SpriteFrame | null = null;
  pair_sprite: SpriteFrame | null = null;

  protected override readonly kind = 3;
  private _textOriginPos = 0;

  override onLoad(): void {
    super.onLoad();
    this._textOriginPos = this.nd_text.x;
  }

  /** `kind`: 1 a straight, 2 a pair straight. */
  play(kind: number): void {
    const isPair = kind === 2;
    const { boat, nd_text: text, wind } = this;
    gameAudio.pairStraightEffect();
    NodeTool.setSpriteFrame(boat, isPair ? this.pairBoatSprite : this.singleBoatSprite);
    NodeTool.setSpriteFrame(text, isPair ? this.pair_sprite : this.single_sprite);
    this.slurry.node.active = !isPair;
    if (!isPair) this.slurry.play();
    this.wave.play();

    boat.setPosition(24, isPair ? BOAT_Y.pair : BOAT_Y.single);
    this.wave.node.y = WATER_Y - boat.y;
    boat.opacity = text.opacity = wind.opacity = 0;
    tween(boat).by(VOYAGE_SECONDS, { x: -620 }).start();
    tween(boat).to(0.4, { opacity: 255 }).delay(0.6).to(0.4, { opacity: 0 }).start();
    text.x = this._textOriginPos;
    tween(text).by(VOYAGE_SECONDS, { x: -50 }).start();
    tween(text).delay(0.8).to(0.4, { opacity: 255 }).delay(0.4).to(0.2, { opacity: 0 }).start();
    tween(wind).delay(1).set({ opacity: 255 }).delay(0.2).to(0.4, { opacity: 0 }).start();
    this.scheduleOnce(() => this.stop(), SECONDS);
  }

  stop(): void {
    this.wave.stop();
    this.slurry.stop();
    this.end(this.boat, this.nd_text, this.wind);
  }
}
