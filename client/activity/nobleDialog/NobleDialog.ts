import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { today } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { formatNumberWithSeparator } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { NoblePageItem } from './NoblePageItem.ts';

declare global {
  interface Doors {
    NobleDialog?: typeof NobleDialog;
  }
}

const TURN_SECONDS = 0.5;

/** The noble ranks, with a page for each level. */
export class NobleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].nobleDialog.prefab.nobleDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_skipPageLeft!: Node;
  @bind(Node) btn_skipPageRight!: Node;
  @bind(List) comp_pageList!: List;
  @bind(Node) nd_curNoble!: Node;
  @bind(Node) nd_nextNoble!: Node;
  @bind(ProgressBar) pro_exp!: ProgressBar;
  @bind(Label) lbl_exp!: Label;
  @bind(Node) lay_desc!: Node;
  @bind(Node) btn_charge!: Node;
  @bind(Node) btn_max!: Node;
  /** The level of the current page. */
  _curPageIdx = 1;

  private get pagesNum(): number {
    return nobleControl.nobleConf?.length ?? 0;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_skipPageLeft, () => this.turn(-1), this);
    onTap(this.btn_skipPageRight, () => this.turn(1), this);
    onTap(this.btn_charge, () => this.charge(), this);
    this.comp_pageList.node.on('scroll-ended', this.onPage, this);
    this.comp_pageList.numItems = 0;
    const waiting = [this.nd_curNoble, this.nd_nextNoble, this.btn_skipPageLeft, this.btn_skipPageRight];
    for (const node of [...waiting, this.lay_desc, this.btn_max]) node.active = false;
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.noble_exposure);
    user.redPointStatus.nobleDailyRed = 0;
    storage.set('nobleDailyRedData', { date: today(), show: true });
    void this.load();
  }

  private async load(): Promise<void> {
    // Loads the levels if they didn't arrive at the login.
    if (!nobleControl.nobleConf) await socketSend.getNobleCfg();
    const home = await socketSend.getNobleData();
    if (!this.isValid) return;
    if (!home || this.pagesNum === 0) {
      toast.show('数据错误');
      return;
    }
    const { nobleLv, nobleExp, getNobleLv } = home;
    Object.assign(nobleControl, { nobleLv, nobleExp, getNobleLv });
    this._curPageIdx = Math.max(1, nobleLv);
    this.comp_pageList.numItems = this.pagesNum;
    this.comp_pageList.skipPage(this._curPageIdx - 1, 0);
    this._initPageBtn();
  }

  onRenderPage(page: Node, index: number): void {
    page.getComponent(NoblePageItem)!.init(nobleControl.nobleConf![index]!);
  }

  private turn(by: 1 | -1): void {
    const page = Math.min(Math.max(0, this.comp_pageList.curPageNum + by), this.pagesNum - 1);
    this.comp_pageList.skipPage(page, TURN_SECONDS);
    this._curPageIdx = page + 1;
  }

  private onPage(): void {
    if (this.pagesNum === 0) return;
    this._curPageIdx = this.comp_pageList.curPageNum + 1;
    this._initPageBtn();
  }

  private _initTop(): void {
    const { nobleLv, nobleExp } = nobleControl;
    const highest = this.pagesNum;
    const next = Math.min(nobleLv + 1, highest);
    showLevel(this.nd_curNoble, nobleLv);
    showLevel(this.nd_nextNoble, next);
    const isHighest = nobleLv >= highest;
    const target = nobleControl.getTargetExp(next);
    this.pro_exp.progress = isHighest ? 1 : nobleExp / target;
    this.lbl_exp.node.active = !isHighest;
    this.lbl_exp.string = `${nobleExp}/${target}`;
    this.btn_charge.active = !isHighest;
    this.btn_max.active = isHighest;
    if (isHighest) this.lay_desc.active = false;
    else if (this._curPageIdx >= nobleLv) this.showMissing(Math.max(this._curPageIdx, next));
  }

  private showMissing(level: number): void {
    this.lay_desc.active = true;
    const yuan = formatNumberWithSeparator(nobleControl.getCurLvNeedCharge(level));
    NodeTool.setLabel(this.lay_desc.getChildByName('lbl_money'), `${yuan}元`);
    NodeTool.setLabel(this.lay_desc.getChildByName('lbl_desc2'), `可升级贵族${level}`);
  }

  private _initPageBtn(): void {
    this._initTop();
    this.btn_skipPageLeft.active = this._curPageIdx > 1;
    this.btn_skipPageRight.active = this._curPageIdx < this.pagesNum;
    const [before, after] = nobleControl.isNeedShowRewardRed(this._curPageIdx);
    NodeTool.setActivity(this.btn_skipPageLeft.getChildByName('red_point'), before === 1);
    NodeTool.setActivity(this.btn_skipPageRight.getChildByName('red_point'), after === 1);
  }

  private async charge(): Promise<void> {
    BiReportMgr.reportEvent(BiReportName.reportName.noble_upgrade_click);
    const isOpen = await moduleDispatcher.showShop(ShopPage.diamonds);
    if (isOpen && this.isValid) this.onClickClose();
  }
}

function showLevel(badge: Node, level: number): void {
  badge.active = true;
  NodeTool.setLabel(badge.getChildByName('lbl_lv'), level);
  Gray.show(badge, level <= 0);
}

apc.defineVar('NobleDialog', NobleDialog);
