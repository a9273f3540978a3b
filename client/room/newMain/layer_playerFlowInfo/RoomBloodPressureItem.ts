import { type SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { roomClassics } from '../core/RoomClassics.ts';

/** Blood game: a word for a seat that beats the others several times in a row. */
export class RoomBloodPressureItem extends XComponent {
  spf_pressure: SpriteFrame[] = [];

  seatIndex = 0;
  /** 1 while a word is moving. */
  tweenState = 0;
  private startPos: Vec2 = { x: 0, y: 0 };

  insInit(): void {
    roomClassics.tinyAdapterHorizontalNode(this.node, this.seatIndex);
    const { x, y } = this.node;
    this.startPos = { x, y };
    this.node.opacity = 0;
  }

  /** Longer streaks than there are words show the last word. */
  show(word: number): void {
    const { node, startPos } = this;
    stopTweens(node);
    this.tweenState = 1;
    node.setPosition(startPos.x, startPos.y);
    node.opacity = 0;
    NodeTool.setSpriteFrame(node.children[0], this.spf_pressure[word] ?? this.spf_pressure.at(-1) ?? null);
    const inwards = this.seatIndex === 1 ? -70 : 70;
    tween(node)
      .to(0.6, { x: startPos.x + inwards, opacity: 255 }, { easing: 'sineInOut' })
      .delay(0.8)
      .to(0.3, { opacity: 0 })
      .call(() => (this.tweenState = 0))
      .start();
  }

  hide(): void {
    stopTweens(this.node);
    this.tweenState = 0;
    this.node.opacity = 0;
  }
}
