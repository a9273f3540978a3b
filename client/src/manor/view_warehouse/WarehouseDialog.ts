import { bind, Label, Node, ProgressBar, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { nextOffer } from '../core/pass/nextOffer.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import type { ManorWare } from '../core/warehouse/ManorWare.ts';
import { WarehouseType } from '../core/warehouse/ManorWarehouse.ts';
import { extendWarehouse, isLargest } from './extend.ts';
import { SellPanel } from './SellPanel.ts';

declare global {
  interface ApcMembers {
    WarehouseDialog?: typeof WarehouseDialog;
  }
}

const ON_A_SHELF = 6;
const SHELVES = 2;
const NEARLY_FULL = 5;
const COLOUR = { plenty: 0x673725, short: 0xd8362a } as const;
const PICTURE_SIZE = 88;
/** Distance of the sell panel from the dialog's edge, and how far it covers the item. */
const MARGIN = 20;
const OVERLAP = 16;

/** The items in the warehouse, which can be sold. */
export class WarehouseDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_warehouse.view.warehouse_dialog.WarehouseDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_extend!: Node;
  @bind(Label) lbl_capacity!: Label;
  @bind(ProgressBar) bar_capacity!: ProgressBar;
  @bind(List) list!: List;
  @bind(Node) nd_no!: Node;
  @bind(Node) nd_sell!: Node;
  @bind(Node, 'nd_sell/mask') nd_sellMask!: Node;
  @bind(SellPanel, 'nd_sell/panel') panel!: SellPanel;
  @bind(Node) nd_offer!: Node;
  private type = WarehouseType.All;
  private wares: readonly ManorWare[] = [];

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_warehouse_exposure);
    const close = (): void => {
      this.onClickClose();
    };
    onTap(this.btn_close, close, this);
    onTap(this.btn_extend, this.extend, this);
    const leave = (event: TouchEvent): void => this.tapPanel(event, () => (this.nd_sell.active = false));
    NodeTool.onTouchEnd(this.nd_sellMask, leave, this);
    this.panel.sold = () => (this.nd_sell.active = false);
    void this.offerMore();
    this.retainer.on('UPDATE_VIP_INFO', this.offerMore, this);
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.echo(() => this.initData());
    this.echo(() => this.showCapacity());
  }

  onSelectClick(_toggle: unknown, value: string): void {
    if (this.type === Number(value)) return;
    this.type = Number(value);
    this.initData();
  }

  initData(): void {
    const all = farm.player?.warehouse.getAllData() ?? [];
    const isWanted = ({ id }: ManorWare): boolean =>
      this.type === WarehouseType.All || warehouseConfigTable.get(id)?.storageType === (this.type as number);
    this.wares = all.filter(isWanted);
    this.nd_no.active = this.wares.length === 0;
    this.list.node.active = !this.nd_no.active;
    this.list.numItems = Math.max(SHELVES, Math.ceil(all.length / ON_A_SHELF));
  }

  private showCapacity(): void {
    const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
    this.lbl_capacity.string = `${usedCapacity} / ${maxCapacity}`;
    this.bar_capacity.progress = maxCapacity > 0 ? Math.min(1, usedCapacity / maxCapacity) : 0;
    this.lbl_capacity.node.color = maxCapacity - usedCapacity <= NEARLY_FULL ? COLOUR.short : COLOUR.plenty;
    this.btn_extend.active = !isLargest();
  }

  onPlankRender(shelf: Node, index: number): void {
    shelf.getChildByName('rack')!.children.forEach((cell, at) => {
      const ware = this.wares[index * ON_A_SHELF + at];
      cell.active = ware !== undefined;
      if (!ware) return;
      NodeTool.setLabel(cell.getChildByName('lbl_name'), warehouseConfigTable.get(ware.id)?.name ?? '');
      NodeTool.setLabel(cell.getChildByName('lbl_num'), ware.count);
      showGood(cell.getChildByName('sp_icon')!, { id: ware.id }, this.retainer, PICTURE_SIZE);
      const offer = (): void => {
        this.nd_sell.active = true;
        this.panel.init(ware);
        this.placePanel(cell);
      };
      onTap(cell, (event) => this.tapPanel(event, offer));
    });
  }

  private tapPanel(event: TouchEvent, work: () => void): void {
    void this.panel.taps.run(() => Promise.resolve(work()), event);
  }

  /** Places the panel below the item, or above it near the lower edge. */
  private placePanel(cell: Node): void {
    const { node: panel } = this.panel;
    const { width, height } = this.nd_sellMask;
    const [aside, low] = [(width - panel.width) / 2 - MARGIN, (panel.height - height) / 2 + MARGIN];
    const { x, y } = panel.parent!.toLocal(cell.toWorld());
    const away = (cell.height + panel.height) / 2 - OVERLAP;
    panel.setPosition(Math.max(-aside, Math.min(aside, x)), y - away >= low ? y - away : y + away);
  }

  private extend(): void {
    extendWarehouse({ complete: () => this.isValid && this.initData(), target: this });
  }

  /** Offers a member card or the pass, which enlarge the warehouse. */
  private async offerMore(): Promise<void> {
    const offer = await nextOffer();
    if (!this.isValid) return;
    this.nd_offer.active = offer !== null;
    if (!offer) return;
    NodeTool.setLabelForChild(this.nd_offer, `开通${offer.name}，升级仓储能力!`);
    void showPicture(this.nd_offer.getChildByName('icon')!, loadPrivilegeIcon(this.retainer, offer.icon), 44);
    onTap(this.nd_offer.getChildByName('btn_open')!, () => offer.open());
  }
}

apc.defineVar('WarehouseDialog', WarehouseDialog);
skipManager.registerForUILayer(SkipID.WarehouseDialog, WarehouseDialog);
