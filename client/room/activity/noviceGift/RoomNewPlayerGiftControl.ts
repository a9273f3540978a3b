import { bind, type Node, Node as NodeType, stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../../main/tableinfo/RData.ts';
import { Shape, shiftForShape } from '../../main/ui/shape.ts';

declare global {
  interface ApcMembers {
    RoomNewPlayerGiftControl: typeof RoomNewPlayerGiftControl;
  }
}

const MOMENTS = ['S2C_PLAYBACK_INFO', 'REP_OVERPLAY', 'REP_RECOVER_OVERREPLAY', 'S2C_END_GAME'] as const;
const FOOT = { box: -40, stars: -4 };
const TURN_SECONDS = 3;
const RISE_SECONDS = 0.8;
const MAX_DELAY_SECONDS = 2;

/** Animated gift box: it hops in a turning light while stars rise. */
export class RoomNewPlayerGiftControl extends XComponent {
  @bind(NodeType) light_node!: Node;
  @bind(NodeType) star_area!: Node;
  @bind(NodeType) gift_node!: Node;
  private isRunning = false;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, () => playClickAudio(), this);
    for (const moment of MOMENTS) this.retainer.on(moment, () => this.run(), this);
  }

  override start(): void {
    shiftForShape(this, this.node, (shape) => ({ x: shape === Shape.long ? rData.roomBothSidesAdapta : 0 }));
    this.run();
  }

  private run(): void {
    if (this.isRunning) return;
    this.isRunning = true;
    tween(this.light_node).by(TURN_SECONDS, { angle: -360 }).repeatForever().start();
    for (const star of this.star_area.children) this.raise(star);
    this.hop();
  }

  private raise(star: Node): void {
    const { y } = star;
    tween(star)
      .delay(Math.random() * MAX_DELAY_SECONDS)
      .set({ y, opacity: 0 })
      .to(0.1, { y: y + 70 / 8, opacity: 255 })
      .to(RISE_SECONDS - 0.1, { y: y + 70, opacity: 0 })
      .repeatForever()
      .start();
  }

  private hop(): void {
    const { y } = this.gift_node;
    tween(this.gift_node)
      .to(0.25, { y: y + 80, scaleX: 0.85 })
      .to(0.2, { y, scaleX: 1.1, scaleY: 0.6 })
      .to(0.2, { scaleX: 1, scaleY: 1 })
      .delay(3)
      .repeatForever()
      .start();
  }

  reset(): void {
    this.isRunning = false;
    for (const part of [this.light_node, this.gift_node, ...this.star_area.children]) stopTweens(part);
    Object.assign(this.gift_node, { y: FOOT.box, scale: 1 });
    for (const star of this.star_area.children) Object.assign(star, { y: FOOT.stars, opacity: 0 });
  }
}

apc.defineVar('RoomNewPlayerGiftControl', RoomNewPlayerGiftControl);
