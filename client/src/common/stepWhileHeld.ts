import type { Component, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** One step at once, and more as long as the finger stays on the button: one in so many seconds. */
export function stepWhileHeld(owner: Component, button: Node, step: () => void, pace = 0.1): void {
  const work = (): void => step();
  const stop = (): void => owner.unschedule(work);
  const start = (): void => {
    work();
    owner.schedule(work, pace);
  };
  NodeTool.onTouchStart(button, start, owner);
  NodeTool.onTouchEnd(button, stop, owner);
  NodeTool.onTouchCancel(button, stop, owner);
}
