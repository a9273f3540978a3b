import type { Component, Node } from '#engine';

interface SeatClock extends Component {
  showInit(hasWarning?: boolean): unknown;
}

/** Counts down the present step; the clock stops when its node is switched off. */
export function startClock(node: Node, hasWarning = true): void {
  const clock = node.getComponent('ClockSetTime') as SeatClock | null;
  void clock?.showInit(hasWarning);
}
