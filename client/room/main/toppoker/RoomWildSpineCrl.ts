import { bind, Label, Node, stopTweens, tween, type Vec2 } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { PokerHand } from '../poker/PokerHand.ts';

const TITLES = { lai: '癞子', tian: '天癞子', di: '地癞子' } as const;
export type WildTitle = keyof typeof TITLES;

const MIXED = { faces: 10, seconds: 0.07 };
const FLIGHT_SECONDS = 0.4;

/** Draws a wild figure: cards are mixed in the middle of the table until the figure lies on top. */
export class RoomWildSpineCrl extends XComponent {
  @bind(PokerHand) nd_card!: PokerHand;
  @bind(Node) nd_rays!: Node;
  @bind(Label) lbl_title!: Label;

  /** Position that the figure flies to. */
  target: Vec2 = { x: 0, y: 0 };
  private onComplete: (() => void) | null = null;

  /** Ends an earlier reveal at once and runs its `onComplete`. */
  show(figure: number, title: WildTitle, onComplete: () => void): void {
    this.finish();
    this.onComplete = onComplete;
    this.node.active = true;
    this.lbl_title.string = TITLES[title];
    this.lbl_title.node.opacity = this.nd_rays.opacity = 0;
    const { node } = this.nd_card;
    node.scale = 0.3;
    tween(node).to(0.2, { scale: 1 }, { easing: 'backOut' }).start();
    tween(this.node)
      .repeat(
        MIXED.faces,
        tween(this.node)
          .call(() => this.mix())
          .delay(MIXED.seconds),
      )
      .call(() => this.showFigure(figure))
      .delay(0.8)
      .call(() => (this.nd_rays.opacity = 0))
      .to(FLIGHT_SECONDS, { ...this.target, scale: 0.3 }, { easing: 'cubicIn' })
      .call(() => this.finish())
      .start();
  }

  private mix(): void {
    const figure = 3 + Math.floor(Math.random() * 13);
    this.nd_card.resetPoker();
    this.nd_card.setPokerValue(figure * 10 + 1 + Math.floor(Math.random() * 4));
  }

  private showFigure(figure: number): void {
    this.nd_card.setWildValue(figure);
    this.nd_rays.opacity = this.lbl_title.node.opacity = 255;
    tween(this.nd_rays).by(1.2, { angle: 60 }).start();
    const { node } = this.nd_card;
    tween(node).to(0.1, { scale: 1.2 }).to(0.16, { scale: 1 }, { easing: 'backOut' }).start();
  }

  private finish(): void {
    const done = this.onComplete;
    this.forceHide();
    done?.();
  }

  forceHide(): void {
    this.onComplete = null;
    for (const node of [this.node, this.nd_card.node, this.nd_rays]) stopTweens(node);
    this.node.scale = 1;
    this.node.active = false;
  }
}
