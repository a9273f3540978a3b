import { BlockInput, engine, Node, touches, tween } from '#engine';
import { zIndex } from './UIZIndex.ts';

/** What happens so soon after a tap has come of it. */
const ANSWER = 500; // ms
/** For so long the second tap of a double tap may come, and so near to the first. */
const WAIT = 0.35; // s
const SPOT = 120;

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
