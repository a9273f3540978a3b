import { bind, bindOptional, instantiate, Node, type Prefab, stopTweens, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { PokerView } from '#client/src/common/poker/PokerView.ts';
import { rData } from '../tableinfo/RData.ts';

const GREY = 0x808080;
const WHITE = 0xffffff;
const PULSE = { size: 0.1, seconds: 0.1 };
const LIFT_SECONDS = 0.07;

/** A card in the player's hand. `HandPokerSelf` sets its state, and the card shows it. */
export class PokerHand extends PokerView {
  static readonly PosY = { UpY: 30, DownY: 10 };

  @bind(Node, 'poker_see') pokersee!: Node;
  @bindOptional(Node, 'nd_landlordTag') landLordTips: Node | null = null;
  /** Contains everything that is drawn, and the glow of a bomb. */
  @bind(Node) animNode!: Node;

  override pokerName = 'poker_view_';
  override bgName = 'poker_view_bg';

  /** True while the card is under the finger. */
  select = false;
  /** 1 while the card is raised, as part of the selection. */
  isup: 0 | 1 = 0;
  /** True while the card is moving to the table. */
  isOut = false;
  isSetColor = false;
  nd_fireEffect: Node | null = null;

  /** Moves the card to the position of its state. */
  touchEvent(): void {
    if (this.isOut) return;
    const { scaleTarget: scale } = rData;
    this.stopTween();
    this.node.opacity = 255;
    this.node.scale = this.animNode.scale = scale;
    const { UpY, DownY } = PokerHand.PosY;
    tween(this.node)
      .to(LIFT_SECONDS, { y: this.isup ? UpY : DownY })
      .start();
    pulse(this.node, scale, PULSE.size);
    pulse(this.animNode, scale, -PULSE.size);
  }

  setColor(isGrey: boolean): void {
    if (isGrey === this.isSetColor) return;
    this.isSetColor = isGrey;
    const { bgNode, figureNode, patternNode, jokerNode, nd_pokerface, nd_pattenSm, nd_jokerZ, nd_jokerM } = this;
    const parts = [bgNode, figureNode, patternNode, jokerNode, nd_pokerface, nd_pattenSm, nd_jokerZ, nd_jokerM];
    for (const part of [...parts, this.landLordTips]) if (part) part.color = isGrey ? GREY : WHITE;
  }

  showFireEffect(effect: Prefab): void {
    if (!this.nd_fireEffect) {
      this.nd_fireEffect = instantiate(effect);
      this.nd_fireEffect.setPosition(5, this.animNode.height / 2 + 5);
      this.animNode.addChild(this.nd_fireEffect);
    }
    this.nd_fireEffect.active = true;
  }

  hideFireEffect(): void {
    NodeTool.setActivity(this.nd_fireEffect, false);
  }

  /** Hides the large sign of a covered card, which would shine through the next card while that fades in. */
  setCovered(isCovered: boolean): void {
    for (const sign of [this.patternNode, this.nd_jokerM]) if (sign) sign.opacity = isCovered ? 0 : 255;
  }

  activePokerSee(isShown: boolean): void {
    this.pokersee.active = isShown;
  }

  resetPoker(): void {
    this.reset();
  }

  /** Resets the card for the object pool. */
  override resetAll(): void {
    super.resetAll();
    this.stopTween();
    this.node.opacity = 255;
    this.animNode.scale = rData.scaleTarget;
    this.setColor(false);
    NodeTool.setActivity(this.landLordTips, false);
    this.isup = 0;
    this.isOut = false;
    this.select = false;
  }

  stopTween(): void {
    stopTweens(this.node);
    stopTweens(this.animNode);
  }
}

function pulse(node: Node, scale: number, by: number): void {
  tween(node)
    .to(PULSE.seconds, { scale: scale + by })
    .to(PULSE.seconds, { scale })
    .start();
}
