import { BlockInput, engine, Node, touches, tween } from '#engine';
import { zIndex } from './UIZIndex.ts';

/** A dialog that closes so soon after a tap has closed by it. */
const ANSWER = 500; // ms
/** For so long the second tap of a double tap may come, and so near to the first. */
const WAIT = 0.35; // s
const SPOT = 120;

/** Whoever taps twice on what closes a dialog means nothing that stood behind it. */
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
