import type { Component, Node } from '#engine';

interface SeatClock extends Component {
  showInit(hasWarning?: boolean): unknown;
}

/** Starts the countdown of the current step. It stops when its node is deactivated. */
export function startClock(node: Node, hasWarning = true): void {
  const clock = node.getComponent('ClockSetTime') as SeatClock | null;
  void clock?.showInit(hasWarning);
}
