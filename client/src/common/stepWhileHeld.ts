import type { Component, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** Whoever has held the button for so many steps wants a lot, and hears that each may be larger now. */
const MANY = 20;
const LARGER = 5;

/** One step at once, and more as long as the finger stays on the button: one in so many seconds. */
export function stepWhileHeld(owner: Component, button: Node, step: (size: number) => void, pace = 0.1): void {
  let steps = 0;
  const work = (): void => step(++steps > MANY ? LARGER : 1);
  const stop = (): void => owner.unschedule(work);
  const start = (): void => {
    steps = 0;
    work();
    owner.schedule(work, pace);
  };
  NodeTool.onTouchStart(button, start, owner);
  NodeTool.onTouchEnd(button, stop, owner);
  NodeTool.onTouchCancel(button, stop, owner);
}
