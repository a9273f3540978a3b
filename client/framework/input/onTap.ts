import type { Node, TouchEvent } from '#engine';
import { withClick } from '../audio/clicks.ts';
import { unlessRunning } from '../shared/oneAtATime.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';

type TapHandler = (event: TouchEvent) => unknown;

const handlers = new WeakMap<Node, Map<object, TapHandler>>();

/** A dialog that has just opened, perhaps under a finger that taps twice. */
const isFresh = (owner: object): boolean => 'isFresh' in owner && owner.isFresh === true;

/**
 * Makes something tappable, with the click sound. Taps that come while the handler's promise still runs do nothing, nor do
 * those on the buttons of a dialog that has just opened. A later handler of the same owner replaces the earlier one, so
 * that rows of lists can be filled again and again.
 */
export function onTap(node: Node | null | undefined, handler: TapHandler, owner?: object): void {
  if (!node?.isValid) return;
  const whose = owner ?? node;
  offTap(node, whose);
  const tapped = (event: TouchEvent): void => {
    if (!isFresh(whose))
      void unlessRunning(whose, handler, () => withClick(event.touch, () => handler.call(whose, event)));
  };
  NodeTool.onClickEnd(node, tapped, whose);
  const owners = handlers.get(node) ?? new Map<object, TapHandler>();
  handlers.set(node, owners.set(whose, tapped));
}

export function offTap(node: Node | null | undefined, owner?: object): void {
  const whose = owner ?? node;
  const tapped = whose && handlers.get(node!)?.get(whose);
  if (tapped) NodeTool.offClickEnd(node, tapped, whose);
}
