import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { HandleType } from '../core/map/mods/land/ManorLandManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ExtendItem } from '../view_warehouse/ExtendItem.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';

/** The price of the next plot: materials, or only gold bars. */
export class LandExpandDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_expand.view.LandExpandDialog;

  declare extra: { id: number };

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_increase!: Node;
  /** Shown instead while the farm's level is too low. */
  @bind(Node) btn_condition!: Node;
  @bind(Label) lbl_condition!: Label;
  @bind(Node) btn_payIncrease!: Node;
  @bind(Label) lbl_increase!: Label;
  @bind(Node) nd_tips!: Node;
  @bind(Node) nd_people!: Node;
  @bind(Label) lbl_people!: Label;
  @bindAll(ExtendItem, 'list_expandItem') materials!: ExtendItem[];
  /** Ignores taps while a request is in progress. */
  private readonly taps = new TapGuard();

  private get id(): number {
    return this.extra.id;
  }
  private get land() {
    return farm.map!.land;
  }
  private get row() {
    return this.land.getLandIsExpandByCnt();
  }

  override onInit(): void {
    onTap(this.btn_close, this.close, this);
    onTap(this.btn_increase, () => this.expand(), this);
    onTap(this.btn_payIncrease, () => this.pay(), this);
    this.echo(() => this.refreshUI());
  }

  private close(): void {
    this.ui_director?.close(this);
  }

  refreshUI(): void {
    if (!farm.map) {
      this.close();
      return;
    }
    const { row } = this;
    const { lv = 0, staff } = farm.player ?? {};
    const hasLevel = row !== undefined && lv >= row.needManorLv;
    this.nd_tips.active = row === undefined;
    this.btn_increase.active = hasLevel;
    this.btn_condition.active = row !== undefined && !hasLevel;
    this.btn_payIncrease.active = row !== undefined;
    this.lbl_condition.string = `庄园${row?.needManorLv ?? 0}级`;
    this.lbl_increase.string = String(row?.goldCash[0]?.[1] ?? 0);
    const needPeople = Math.max(0, row?.needPeople ?? 0);
    this.nd_people.active = needPeople > 0;
    this.lbl_people.string = `${staff?.nowStaffCount ?? 0}/${needPeople}`;
    this.materials.forEach((material, i) => {
      const [item, count] = row?.buildCash[i] ?? [];
      material.node.active = item !== undefined;
      if (item !== undefined && count !== undefined)
        material.init(
          item,
          count,
          () => this.refreshUI(),
          () => this.close(),
        );
    });
  }

  private async expand(): Promise<void> {
    const { row } = this;
    const { staff } = farm.player!;
    if (!row) return;
    if (staff.nowStaffCount < row.needPeople) {
      void skipManager.skip(SkipID.StaffUpperLimitDialog, { type: 0, count: row.needPeople });
      this.close();
    } else if (this.land.means !== 'materials') toast.show('资源不足');
    else await this.ask(HandleType.EXPAND);
  }

  private async pay(): Promise<void> {
    const [currency = 0, price = 0] = this.row?.goldCash[0] ?? [];
    if (price > farm.player!.warehouse.get(currency).count && InsufficientCashDialog) {
      InsufficientCashDialog.showUI(currency, () => this.close());
      return;
    }
    if (await this.ask(HandleType.GOLDEXPAND))
      BiReportMgr.reportEvent(BiReportName.reportName.manor_ExtendLand_Gold_click);
  }

  /** Buys the plot for materials or gold bars. */
  private async ask(how: HandleType): Promise<boolean> {
    const { land } = this;
    const done = await this.taps.run(() => land.landExpand(this.id, how));
    if (!done) return false;
    if (!done.ok) {
      toast.show(done.err);
      return false;
    }
    const plot = land.expandingLand.get(this.id);
    if (plot) land.addLandInMapItem([plot]);
    this.close();
    return true;
  }
}

skipManager.registerForUILayer(SkipID.LandExpandDialog, LandExpandDialog);
