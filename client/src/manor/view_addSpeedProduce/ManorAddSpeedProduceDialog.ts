import { bind, bindAll, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr, { ReportMode } from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { manorAddSpeedHelper, type ManorAddSpeedHelper, type Target } from './ManorAddSpeedHelper.ts';
import { ManorAddSpeedProduceItem } from './ManorAddSpeedProduceItem.ts';
import { WORKS } from './works.ts';

declare global {
  interface ApcMembers {
    ManorAddSpeedProduceDialog?: typeof ManorAddSpeedProduceDialog;
  }
}

/** Includes the gap to the next product. */
const CARD_WIDTH = 240;
/** Opacity of the tab of an empty page. */
const EMPTY_OPACITY = 150;

/** Lists everything that is growing or being made, to speed it up together. */
export class ManorAddSpeedProduceDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_addSpeedProduce.view.addSpeedProduceDialog;

  declare extra: Target | null;
  @bind(Node) btn_close!: Node;
  @bindAll(Toggle, 'tabs') tabs!: Toggle[];
  @bind(List) list!: List;
  @bind(Node) nd_empty!: Node;
  @bind(Label) lbl_gold!: Label;
  @bind(Node) nd_free!: Node;
  @bind(Node) btn_all!: Node;
  @bind(Node) btn_speed!: Node;
  private readonly taps = new TapGuard();

  private get helper(): ManorAddSpeedHelper {
    return manorAddSpeedHelper;
  }

  override onInit(): void {
    const target = this.extra;
    this.helper.open(target ?? {});
    this.tabs[this.helper.dataType]!.isChecked = true;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_all, () => this.helper.selectAll(!this.helper.isAllSelected), this);
    onTap(this.btn_speed, (tap) => this.taps.run(() => this.speedUp(), tap), this);
    this.schedule(() => this.helper.load(), 1);
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manorAddSpeed_exposure, null, ReportMode.direct);
    this.echo(() => this.refresh());
  }

  onTab(_toggle: Toggle, index: string): void {
    if (Number(index) !== this.helper.dataType) this.helper.updateSelectDataType(Number(index));
  }

  private refresh(): void {
    const { groups, isAllSelected, needGold } = this.helper;
    this.list.numItems = groups.length;
    // Centres a short list.
    const free = this.list.node.width - groups.length * CARD_WIDTH;
    this.list.node.find('view')!.x = -this.list.node.width / 2 + Math.max(0, free / 2);
    this.tabs.forEach(({ node }, page) => (node.opacity = WORKS[page]!.producers().length > 0 ? 255 : EMPTY_OPACITY));
    this.nd_empty.active = groups.length === 0;
    this.lbl_gold.string = String(needGold);
    this.nd_free.active = needGold === 0 && groups.some((group) => this.helper.getSelectInfo(group).isChosen);
    NodeTool.setLabelForChild(this.btn_all, isAllSelected ? '一键取消' : '一键全选');
  }

  onRenderProduceList(row: Node, index: number): void {
    row.getComponent(ManorAddSpeedProduceItem)!.init(this.helper.groups[index]!);
  }

  private async speedUp(): Promise<void> {
    const done = await this.helper.addSpeed();
    if (!done.ok && done.err) toast.show(done.err);
  }
}

apc.defineVar('ManorAddSpeedProduceDialog', ManorAddSpeedProduceDialog);
