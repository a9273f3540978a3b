import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { WarehouseID } from '#protocol/items.ts';
import { showGood } from '../../common/showGood.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { InsufficientCashDialog } from './InsufficientCashDialog.ts';
import { buyGoods } from './trade.ts';

declare global {
  interface ApcMembers {
    InsufficientMaterialDialog?: typeof InsufficientMaterialDialog;
  }
}

interface Material {
  id: number;
  cnt: number;
}

/** Missing materials, which can be bought together for gold bars. */
export class InsufficientMaterialDialog extends UIDialog {
  static override PrefabRoute =
    R['manor-otherPre'].view_common.view.Insufficient_material_dialog.InsufficientMaterialDialog;

  declare extra: { materials: readonly Material[]; completeCb?: () => void };
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(List) list!: List;
  override touchMask = false;

  /** @outside */
  static showUi(materials: readonly Material[], completeCb?: () => void): void {
    if (SwitchControl.isReviewed) toast.show('材料不足');
    else void ui.waitsOpen(InsufficientMaterialDialog, { materials, completeCb });
  }

  private get data(): { materials: readonly Material[]; completeCb?: () => void } {
    return this.extra;
  }
  private get price(): number {
    const priceOf = ({ id, cnt }: Material): number => Math.max(0, warehouseConfigTable.get(id)?.goldValue ?? 0) * cnt;
    return this.data.materials.reduce((sum, material) => sum + priceOf(material), 0);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_buy, () => this.buy(), this);
    NodeTool.setLabelForChild(this.btn_buy, this.price);
  }
  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.Prohibit);
    this.list.numItems = this.data.materials.length;
    centreFew(this.list);
  }

  onItemRender(cell: Node, index: number): void {
    showGood(cell, this.data.materials[index]!, this.retainer);
  }

  private async buy(): Promise<void> {
    const { materials, completeCb } = this.data;
    if (this.price > (farm.player?.warehouse.Gold ?? 0)) {
      InsufficientCashDialog.showUI(WarehouseID.Gold);
      this.onClickClose();
      return;
    }
    const errCode = await buyGoods(materials);
    if (errCode === undefined) return;
    if (errCode === 0) completeCb?.();
    else if (errCode === 1) toast.show('负重上限了!');
    else if (errCode === 2) toast.show('物品不足!');
    this.onClickClose();
  }
}

apc.defineVar('InsufficientMaterialDialog', InsufficientMaterialDialog);
