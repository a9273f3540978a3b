import { instantiate, type Node, type Prefab } from '#engine';
import { CARD } from '#client/kit/index.ts';
import type { PokerHand } from '../poker/PokerHand.ts';

const MARGIN = 30;

/** Effect on a selected bomb: fire on each card, and one frame around them. */
export class BombGlow {
  private readonly frame: Node;
  private burning: PokerHand[] = [];

  constructor(
    light: Prefab,
    private readonly fire: Prefab,
  ) {
    this.frame = instantiate(light);
  }

  show(cards: readonly PokerHand[]): void {
    this.hide();
    const [first] = cards;
    const last = cards.at(-1);
    if (!first || !last) return;
    this.burning = [...cards];
    for (const card of cards) card.showFireEffect(this.fire);
    const span = last.node.x - first.node.x;
    this.frame.setSize(CARD.hand.w + span + MARGIN, CARD.hand.h + MARGIN);
    this.frame.setPosition(span / 2, 0);
    this.frame.zIndex = 1;
    first.animNode.addChild(this.frame);
    this.frame.active = true;
  }

  hide(): void {
    this.frame.active = false;
    this.frame.removeFromParent();
    for (const card of this.burning.splice(0)) if (card.isValid) card.hideFireEffect();
  }

  destroy(): void {
    this.frame.destroy();
  }
}
