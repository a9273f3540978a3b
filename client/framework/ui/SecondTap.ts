import { BlockInput, engine, Node, touches, tween, type Vec2 } from '#engine';
import { zIndex } from './UIZIndex.ts';

/** A layer that closes this soon after a tap was closed by that tap. */
const CLOSED_BY_TAP_MS = 500;
/** The second tap of a double tap comes within this time and inside a square of this size around the first. */
const DOUBLE_TAP_SECONDS = 0.35;
const DOUBLE_TAP_SIZE = 120;

/** True if a touch at this position is the second tap of a double tap. */
export function isSecondTap(at: Vec2): boolean {
  const { time, x, y } = touches.lifted;
  return engine.time - time < DOUBLE_TAP_SECONDS * 1000 && Math.hypot(at.x - x, at.y - y) < DOUBLE_TAP_SIZE / 2;
}

/**
 * Blocks touches around the last tap for a moment, so that the second tap of a double tap doesn't hit what the closed layer
 * has uncovered.
 */
export function catchSecondTap(stage: Node): void {
  const { time, x, y } = touches.lifted;
  if (!stage.isValid || engine.time - time > CLOSED_BY_TAP_MS) return;
  const shield = new Node('shield');
  shield.setSize(DOUBLE_TAP_SIZE, DOUBLE_TAP_SIZE);
  shield.addComponent(BlockInput);
  shield.zIndex = zIndex.Shield;
  stage.addChild(shield);
  const spot = stage.toLocal({ x, y });
  shield.setPosition(spot.x, spot.y);
  tween(shield)
    .delay(DOUBLE_TAP_SECONDS)
    .call(() => shield.destroy())
    .start();
}
