import { Animation, bind, Node, stopTweens, tween, type Vec2 } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

/** The landlord's hat: appears in the middle of the table and flies to the landlord. */
export class RoomLandLordCenter extends XComponent {
  @bind(Node) landlord_light!: Node;
  @bind(Node) landlord_hat!: Node;

  /** 1 while the hat is flying. */
  _tweenState = 0;
  private startPos: Vec2 = { x: 0, y: 0 };

  private get light(): Animation {
    return this.landlord_light.getComponent(Animation)!;
  }

  insInit(): void {
    const { x, y } = this.node;
    this.startPos = { x, y };
  }

  show(world: Vec2, callback: () => void): void {
    if (this._tweenState === 1) return;
    this._tweenState = 1;
    const { landlord_hat: hat, light } = this;
    this.node.active = true;
    this.landlord_light.getChildByName('box_light')!.active = true;
    const target = this.node.toLocal(world);
    light.once('finished', () => this.fly(target, callback), this);
    light.play();
    stopTweens(hat);
    hat.opacity = 0;
    tween(hat)
      .delay(0.15)
      .set({ scale: 0, opacity: 255, x: 0, y: 0 })
      .to(0.15, { scale: 1.5 })
      .to(0.15, { scale: 1 })
      .start();
  }

  private fly({ x, y }: Vec2, callback: () => void): void {
    const { landlord_hat: hat } = this;
    stopTweens(hat);
    tween(hat)
      .to(0.4, { x, y, opacity: 50, scale: 0.2 })
      .call(() => {
        this.node.active = false;
        this.node.setPosition(this.startPos.x, this.startPos.y);
        this._tweenState = 0;
        callback();
      })
      .start();
  }

  /** An interrupted flight does not run its callback. */
  hide(): void {
    if (this._tweenState === 1) {
      const { landlord_hat: hat, light } = this;
      light.off('finished', undefined, this);
      light.stop();
      stopTweens(hat);
      Object.assign(hat, { scale: 0, opacity: 255 });
    }
    this._tweenState = 0;
    this.node.active = false;
  }
}
