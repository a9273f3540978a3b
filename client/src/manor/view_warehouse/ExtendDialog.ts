import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { ask, claim } from '#client/src/net/ask.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { warehouseGrowConfigTable } from '../../generated/WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { isLargest, sellInstead } from './extend.ts';
import { ExtendItem } from './ExtendItem.ts';
import { WarehouseDialog } from './WarehouseDialog.ts';

export enum ExtendType {
  Warehouse,
  Building,
  Material,
}

interface Extension {
  extendType?: ExtendType;
  /** The building that needs the materials. */
  buildID?: number;
  materials?: readonly { id: number; cnt: number }[];
  /** Called after each purchase of a material, and after the upgrade. */
  complete?: () => void;
  closeCall?: () => void;
  /** Explains why the dialog has opened. */
  text?: string;
  /** Also closes when the player follows a way to a material. */
  target?: UILayer;
}

/** Position of the materials without a button below them. */
const NO_BUTTON = -36;
const REFUSALS: Readonly<Record<number, string>> = { 1: '仓库满级!', 2: '庄园等级不足!', 3: '物品不足!' };

/** Lists the materials for the next level of the warehouse, for a building, or for something else. */
export class ExtendDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_warehouse.view.warehouse_dialog.ui.ExtendDialog;

  declare extra: Extension | null;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_increase!: Node;
  @bind(Node) btn_finish!: Node;
  /** How much the building raises the population limit. */
  @bind(Label) lbl_people!: Label;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(Node) lbl_tip!: Node;
  @bind(Node) nd_materials!: Node;
  @bind(List) list_item!: List;
  growCost: readonly (readonly [id: number, count: number])[] = [];

  private get data(): Extension {
    return this.extra ?? {};
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_increase, () => this.upgrade(), this);
    onTap(this.btn_finish, () => this.finish(), this);
  }
  override onOpen(): void {
    if (this.data.text) toast.show(this.data.text);
    this.refreshUI();
  }
  override onClose(): void {
    this.data.closeCall?.();
  }

  refreshUI(): void {
    const { extendType = ExtendType.Warehouse } = this.data;
    for (const part of [this.btn_increase, this.btn_finish, this.lbl_tip, this.lbl_desc.node]) part.active = false;
    if (extendType === ExtendType.Building) this.showBuilding();
    else if (extendType === ExtendType.Material) this.showMaterials();
    else this.showWarehouse();
    this.list_item.numItems = this.growCost.length;
    centreFew(this.list_item);
  }

  private showWarehouse(): void {
    this.lbl_title.string = '仓库扩建';
    const { wareHouseLv = 1, maxCapacity = 0 } = farm.player?.warehouse ?? {};
    const next = warehouseGrowConfigTable.get(wareHouseLv + 1);
    this.lbl_tip.active = !next;
    this.growCost = next?.growCost ?? [];
    const more = (next?.capacity ?? 0) - (warehouseGrowConfigTable.get(wareHouseLv)?.capacity ?? 0);
    this.btn_increase.active = true;
    NodeTool.setLabelForChild(this.btn_increase, next ? `增加至${maxCapacity + more}` : '去清理');
  }

  private showBuilding(): void {
    const item = farm.map?.getItem(this.data.buildID ?? 0);
    const [row] = buildingConfigTable.getByType(item?.type ?? 0);
    this.lbl_title.string = row?.name ?? '';
    this.growCost = row?.additionalMaterials ?? [];
    this.lbl_people.string = `+${Math.max(0, row?.populationCeiling ?? 0)}`;
    this.btn_finish.active = true;
  }

  private showMaterials(): void {
    this.lbl_title.string = '材料不足';
    this.nd_materials.y = NO_BUTTON;
    this.lbl_desc.node.active = true;
    this.growCost = (this.data.materials ?? []).map(({ id, cnt }) => [id, cnt] as const);
    const has = (id: number): number => farm.player?.warehouse.get(id).count ?? 0;
    if (this.growCost.every(([id, count]) => has(id) >= count)) ui.close(this);
  }

  onItemRender(row: Node, index: number): void {
    const [id, count] = this.growCost[index]!;
    const bought = (): void => {
      this.data.complete?.();
      if (this.isValid) this.refreshUI();
    };
    row.getComponent(ExtendItem)!.init(id, count, bought, (_way, screen) => {
      // The way to the warehouse only makes room, so `target` stays open.
      if (this.data.target && screen !== SkipID.WarehouseDialog) ui.close(this.data.target);
      this.onClickClose();
    });
  }

  private async upgrade(): Promise<void> {
    if (isLargest()) {
      sellInstead(this);
      return;
    }
    const names = ['C2S_KNCK_UP_LEVEL', 'S2C_KNCK_UP_LEVEL'] as const;
    const kinfo = (await ask(this, () => claim('manage', names, {}, REFUSALS), {}, { late: true }))?.kinfo;
    if (!kinfo) return;
    toast.show('升级成功!');
    farm.manor?.audio.playManorAudio(ManorAudioID.BuildSuccess);
    farm.player?.warehouse.takeLevel(kinfo);
    this.data.complete?.();
    ui.get(WarehouseDialog)?.initData();
    ui.close(this);
  }

  private async finish(): Promise<void> {
    const built = await farm.map?.buildManager.confimBuilding(this.data.buildID ?? 0);
    if (built?.ok) farm.manor?.audio.playManorAudio(ManorAudioID.BuildSuccess);
    else toast.show(String(built?.err ?? ''));
    ui.close(this);
  }
}

skipManager.registerForUILayer(SkipID.ExtendDialog, ExtendDialog);
