import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { type DailyGiftRow, RED_MARKS } from './DailyGiftData.ts';

interface Entry {
  index: number;
  data: DailyGiftRow;
  iconSpf: SpriteFrame | null;
  curSelect: number;
  _selectCb(index: number): void;
}

/** One of the daily gifts in their list. */
export class DailyGiftBtnItem extends XComponent {
  @bind(Label) lbl_top!: Label;
  @bind(Label) lbl_under!: Label;
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Node) nd_select!: Node;
  @bind(Node) red_point!: Node;
  _infoCache: DailyGiftRow | null = null;
  _inListIndex = 0;
  _selectCb: Entry['_selectCb'] | null = null;
  _isEcho = false;

  override onLoad(): void {
    onTap(this.node, this._onClickSelf, this);
  }

  init({ index, data, iconSpf, curSelect, _selectCb }: Entry): void {
    this._infoCache = data;
    this._inListIndex = index;
    this._selectCb = _selectCb;
    this.lbl_top.string = data.actName;
    this.lbl_under.string = data.write();
    this.sp_icon.spriteFrame = iconSpf;
    this.setSelectLight(curSelect);
    this.showRedPoint();
    if (this._isEcho) return;
    this._isEcho = true;
    this.echo(() => this.showRedPoint());
  }

  private showRedPoint(): void {
    const mark = RED_MARKS[this._infoCache!.actId as keyof typeof RED_MARKS];
    this.red_point.active = mark !== undefined && user.redPointStatus[mark] === 1;
  }

  setSelectLight(index: number): void {
    this.nd_select.active = index === this._inListIndex;
  }

  private _onClickSelf(): void {
    this.nd_select.active = true;
    this._selectCb?.(this._inListIndex);
    const row = this._infoCache!;
    openGift(row);
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.dailyGiftAct_click, tipStr: [row.actName] });
  }
}

/** Opens a gift: as a dialog of its own, or as a page of the hub. */
export function openGift({ resInfo }: DailyGiftRow): void {
  const { selfPath, isDialog, parentPath, bundleName, inParentIndex } = resInfo;
  if (!isDialog) void ui.waitsOpen(parentPath!, { bundleName, path: selfPath, index: inParentIndex });
  else if (selfPath) void ui.waitsOpen(selfPath);
  else toast.show('活动暂未开放');
}
