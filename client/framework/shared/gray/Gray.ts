import { Label, type Node, Sprite } from '#engine';
import { apc } from '../../apc.ts';

declare global {
  interface ApcMembers {
    Gray: typeof Gray;
  }
}

type Drawn = Sprite | Label;

/** Shows pictures and texts grey: what the player can't use now. Touches are not affected. */
export class Gray {
  static set(component: Drawn): void {
    component.look = 'grey';
  }

  static unset(component: Drawn): void {
    component.look = 'normal';
  }

  /** The node's own picture and text, and those of all below it. */
  static setAllChilds(node: Node): void {
    for (const component of drawnBelow(node)) Gray.set(component);
  }

  static show(node: Node, isGrey: boolean): void {
    if (isGrey) Gray.setAllChilds(node);
    else Gray.unsetAllChilds(node);
  }

  static unsetAllChilds(node: Node): void {
    for (const component of drawnBelow(node)) Gray.unset(component);
  }
}

const drawnBelow = (node: Node): Drawn[] => [
  ...node.getComponentsInChildren(Sprite),
  ...node.getComponentsInChildren(Label),
];

apc.defineVar('Gray', Gray);
