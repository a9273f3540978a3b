import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { animalBuyConfigTable } from '../../generated/AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

export interface AnimalPurchase {
  farmType: number;
  /** Number of the trough, from 1. */
  buyId: number;
  call: () => void;
}

const PICTURE_SIZE = 120;

/** Asks the player to confirm the purchase of an animal. */
export class BuyAnimalDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_farm.view.dialog.BuyAnimalDialog;

  declare extra: AnimalPurchase;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Node) sp_animal!: Node;
  @bind(Label) lbl_price!: Label;

  override onInit(): void {
    const { farmType, buyId, call } = this.extra;
    const row = animalBuyConfigTable.getBuyInfoByTypeAndBuyId(farmType, buyId);
    this.lbl_price.string = `${row?.price[0]?.[1] ?? 0} 购买`;
    // Free animals have no picture in the table, so use that of the last one.
    const { buyIcon: id = 0 } = animalBuyConfigTable.getAnimInfoByType(farmType).at(-1) ?? {};
    showGood(this.sp_animal, { id }, this.retainer, PICTURE_SIZE);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(
      this.btn_buy,
      () => {
        this.onClickClose();
        call();
      },
      this,
    );
  }
}

skipManager.registerForUILayer(SkipID.BuyAnimalDialog, BuyAnimalDialog);
