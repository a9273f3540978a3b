import type { Component, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** After this many steps, each step becomes larger. */
const STEPS_BEFORE_LARGER = 20;
const LARGER_STEP = 5;

/** Runs one step at once, and repeats it every `pace` seconds while the button is held. */
export function stepWhileHeld(owner: Component, button: Node, step: (size: number) => void, pace = 0.1): void {
  let steps = 0;
  const work = (): void => step(++steps > STEPS_BEFORE_LARGER ? LARGER_STEP : 1);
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
