import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { showGood } from '#client/src/common/showGood.ts';

const PICTURE_SIZE = 30;
/** Moves the label to the side to make room for the icon. */
const ASIDE = 14;

/** Shows a price on a button with the children "label" and "icon". */
export function showPrice(
  button: Node,
  price: readonly [id: number, amount: number] | undefined,
  retainer: Retainer,
): void {
  const icon = button.getChildByName('icon')!;
  icon.active = price !== undefined;
  const label = button.getChildByName('label')!;
  label.x = price ? ASIDE : 0;
  NodeTool.setLabel(label, price ? calcValueZh(price[1]) : '免费');
  if (price) showGood(icon, { id: price[0] }, retainer, PICTURE_SIZE);
}
