import type { Node, TouchEvent } from '#engine';
import { withClick } from '../audio/clicks.ts';
import { unlessRunning } from '../shared/oneAtATime.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';

type TapHandler = (event: TouchEvent) => unknown;

const handlers = new WeakMap<Node, Map<object, TapHandler>>();

/** True for a dialog that has just opened: the second tap of a double tap must not hit its buttons. */
const isFresh = (owner: object): boolean => 'isFresh' in owner && owner.isFresh === true;

/**
 * Makes a node tappable, with a click sound. Taps are ignored while the handler's promise is pending and on a dialog that
 * has just opened. A new handler replaces the previous one of the same owner, so list rows can be filled again.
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
