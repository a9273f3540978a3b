import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { manorShop } from '../core/shop/ManorShop.ts';
import type { ManorWare } from '../core/warehouse/ManorWare.ts';
import { ManorShopSelectionView } from './ManorShopSelectionView.ts';

const PICTURES = { cell: 74, chosen: 130 } as const;

/** What the merchant is to find. */
export class ManorShopSearchView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_shop.view.ManorShopSearchView.ManorShopSearchView;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_search!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_item!: Node;
  @bind(List) list!: List;
  private wares: readonly ManorWare[] = [];
  private chosen = 0;
  private isSearching = false;

  override onInit(): void {
    NodeTool.onClickEnd(this.btn_close, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_search, () => void this.search(), this);
  }
  override onOpen(): void {
    this.onType(null, '0');
  }

  onType(_toggle: unknown, type: string): void {
    const { warehouse } = apc.manorPlayer!;
    this.wares = type === '0' ? warehouse.getAllConfigData() : warehouse.getWareDataByStorageType(Number(type));
    this.choose(this.wares[0]?.id ?? 0);
  }

  onItemRender(cell: Node, index: number): void {
    const { id, count } = this.wares[index]!;
    NodeTool.setLabel(cell.getChildByName('lbl_num'), count);
    cell.getChildByName('nd_chosen')!.active = id === this.chosen;
    void showPicture(cell.getChildByName('sp_icon')!, apc.ModLoadAsset.loadRes(id, this.retainer), PICTURES.cell);
    NodeTool.setTouchEnd(cell, () => {
      apc.modFun.playClickAudio();
      this.choose(id);
    });
  }

  private choose(id: number): void {
    this.chosen = id;
    this.lbl_name.string = warehouseConfigTable.get(id)?.name ?? '';
    void showPicture(this.sp_item, apc.ModLoadAsset.loadRes(id, this.retainer), PICTURES.chosen);
    this.list.numItems = this.wares.length;
  }

  private async search(): Promise<void> {
    apc.modFun.playClickAudio();
    if (this.isSearching || this.chosen === 0) return;
    const { searchType } = this.extra as { searchType: number };
    this.isSearching = true;
    const found = await manorShop.finishShopItem(searchType, this.chosen);
    this.isSearching = false;
    if (!found) return;
    await ui.waitsOpen(ManorShopSelectionView, { searchType, itemId: this.chosen });
    ui.close(this);
  }
}
