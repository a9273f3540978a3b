import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { TipType, TipUI } from '../core/tips/propTip.ts';
import type { PassGain } from './ManorPassBuyLvDialog.ts';
import { effectOf, showItem, showPrivilege } from './page.ts';

const PICTURE_SIZE = 62;

/** A reward of the levels for sale. */
export class ManorPassBuyLvItem extends XComponent {
  @bind(Node) icon_prop!: Node;
  @bind(Label) lbl_propCount!: Label;

  init(gain: PassGain): void {
    const { icon_prop: target, lbl_propCount, retainer } = this;
    if ('id' in gain) {
      const { id } = gain;
      showItem(target, lbl_propCount.node, gain, PICTURE_SIZE, retainer);
      const effectType = warehouseConfigTable.get(id)?.effectType;
      onTap(this.node, () => TipUI.show({ target, data: { id, ...(effectType !== undefined && { effectType }) } }));
      return;
    }
    const id = gain.privilegeRewardId;
    lbl_propCount.string = effectOf(id);
    showPrivilege(target, id, PICTURE_SIZE, retainer);
    onTap(this.node, () => TipUI.show({ target, type: TipType.Privilege, data: { id } }));
  }
}
