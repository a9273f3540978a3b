import { BlockInput, engine, Node, touches, tween, type Vec2 } from '#engine';
import { zIndex } from './UIZIndex.ts';

/** What happens so soon after a tap has come of it. */
const ANSWER = 500; // ms
/** For so long the second tap of a double tap may come, and so near to the first. */
const WAIT = 0.35; // s
const SPOT = 120;

/** A finger that comes down here now is the second half of a double tap. */
export function isSecondTap(at: Vec2): boolean {
  const { time, x, y } = touches.lifted;
  return engine.time - time < WAIT * 1000 && Math.hypot(at.x - x, at.y - y) < SPOT / 2;
}

/** Whoever taps twice means what was there, and not what his first tap has brought under the finger. */
export function catchSecondTap(stage: Node): void {
  const { time, x, y } = touches.lifted;
  if (!stage.isValid || engine.time - time > ANSWER) return;
  const shield = new Node('shield');
  shield.setSize(SPOT, SPOT);
  shield.addComponent(BlockInput);
  shield.zIndex = zIndex.Shield;
  stage.addChild(shield);
  const spot = stage.toLocal({ x, y });
  shield.setPosition(spot.x, spot.y);
  tween(shield)
    .delay(WAIT)
    .call(() => shield.destroy())
    .start();
}
