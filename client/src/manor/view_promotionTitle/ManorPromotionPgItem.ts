import { bind, Label, Node, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { WarehouseID } from '#protocol/items.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { TipUI } from '../core/tips/propTip.ts';
import { ManorPromotionJumpType } from '../core/title/ManorPromotionTitle.ts';
import { type Need, titles } from './promotion.ts';

const ICON_SIZE = 34;
const { LEVEL, REPUTAIION, BEAUTIFUL } = ManorPromotionJumpType;

/** The item that represents each requirement. */
const ITEMS: Partial<Record<ManorPromotionJumpType, number>> = {
  [LEVEL]: WarehouseID.ManorExp,
  [REPUTAIION]: WarehouseID.Reputation,
  [BEAUTIFUL]: WarehouseID.Beautiful,
};

/** The progress of a requirement. */
export class ManorPromotionPgItem extends ListItem {
  @bind(ProgressBar) pb_need!: ProgressBar;
  @bind(Label) lbl_need!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_icon!: Node;
  @bind(Node) btn_add!: Node;

  init({ jumpType, nowPg, maxPg, txt }: Need): void {
    this.pb_need.progress = Math.min(1, nowPg / maxPg);
    this.lbl_need.string = `${nowPg}/${maxPg}`;
    this.lbl_name.string = txt;
    const item = ITEMS[jumpType];
    this.btn_add.active = item !== undefined && nowPg < maxPg;
    void showPicture(this.sp_icon, item ? ModLoadAsset.loadRes(item, this.retainer) : Promise.resolve(null), ICON_SIZE);
    // `jumpOther` expects the total experience since level 1.
    const target = jumpType === LEVEL ? manorLevelConfigTable.getToltalExp(maxPg - 1) : maxPg;
    onTap(this.btn_add, () => titles().jumpOther(jumpType, target));
    const effectType = warehouseConfigTable.get(item ?? 0)?.effectType;
    const explain = (): void => {
      if (item && effectType !== undefined) TipUI.show({ target: this.sp_icon, data: { id: item, effectType } });
    };
    onTap(this.sp_icon, explain);
  }
}
