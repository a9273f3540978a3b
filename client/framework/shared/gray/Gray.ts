import { Label, type Node, RichText, Skeleton, Sprite, TiledLayer } from '#engine';
import { apc } from '../../apc.ts';

declare global {
  interface ApcMembers {
    Gray: typeof Gray;
  }
}

/** Components that draw pictures or texts. */
const KINDS = [Sprite, Label, RichText, Skeleton, TiledLayer];
type Drawn = InstanceType<(typeof KINDS)[number]>;

/** Shows pictures and texts in grey, for what the player can't use now. They still react to touches. */
export class Gray {
  static set(component: Drawn): void {
    component.look = 'grey';
  }

  static unset(component: Drawn): void {
    component.look = 'normal';
  }

  /** Greys the node and everything below it. */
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

const drawnBelow = (node: Node): Drawn[] =>
  KINDS.flatMap((kind): Drawn[] => node.getComponentsInChildren(kind as new () => Drawn));

apc.defineVar('Gray', Gray);
