import { bind, bindOptional, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { exists } from '#client/src/common/exists.ts';
import { DailyGiftBtnItem } from './DailyGiftBtnItem.ts';
import { DailyGiftDt, type DailyGiftRow } from './DailyGiftData.ts';
import { GiftHub } from './GiftHub.ts';

declare global {
  interface ApcMembers {
    DailyGiftDialogNew: typeof DailyGiftDialogNew;
  }
}

/** The list of all current daily gifts. */
export class DailyGiftDialogNew extends GiftHub {
  static override PrefabRoute = R['activity-assets'].dailyGift.prefab.DailyGiftDialogNew;

  /** Missing when it is a page of the activity centre. */
  @bindOptional(Node) btn_close: Node | null = null;
  @bind(List, 'list') btn_list!: List;
  spf_iconArr: SpriteFrame[] = [];
  readonly _listSort = [4, 5, 6, 25, 19, 7, 8, 9, 10, 11, 12, 1, 15, 2];
  /** The picture of each gift. */
  readonly _idToIconIndex: Readonly<Record<number, number>> = {
    4: 0, 5: 1, 6: 2, 25: 3, 24: 4, 19: 5, 7: 6, 8: 7, 9: 8, 10: 9, 11: 10, 12: 11, 1: 12, 15: 13, 2: 14,
  }; // prettier-ignore
  _renderData: DailyGiftRow[] = [];
  _curSelect = -1;
  /** False for a page: its parent calls `pageOnOpen`. */
  isDialog = true;

  override onInit(): void {
    super.onInit();
    if (this.btn_close) onTap(this.btn_close, this.onClickClose, this);
  }

  /** As a page it is started by its parent. */
  override start(): void {
    if (this.isDialog) super.start();
  }

  override onOpen(): void {
    this.pageOnOpen();
  }

  pageOnOpen(): void {
    this._renderData = this._listSort
      .map((id) => DailyGiftDt.cfg_btnList.get(id))
      .filter((row): row is DailyGiftRow => row !== undefined && row.showCondition() && exists(row.resInfo.selfPath));
    this.btn_list.numItems = this._renderData.length;
  }

  onRenderBtn(item: Node, index: number): void {
    const data = this._renderData[index]!;
    item.getComponent(DailyGiftBtnItem)!.init({
      index,
      data,
      iconSpf: this.spf_iconArr[this._idToIconIndex[data.actId] ?? -1] ?? null,
      curSelect: this._curSelect,
      _selectCb: (selected) => this._onClickListBtn(selected),
    });
  }

  _onClickListBtn(index: number): void {
    this.btn_list.getItemByListId(this._curSelect)?.getComponent(DailyGiftBtnItem)?.setSelectLight(index);
    this._curSelect = index;
    this.btn_list.scrollTo(index);
  }

  override onClickClose(): void {
    if (this.isDialog) super.onClickClose();
  }
}

apc.defineVar('DailyGiftDialogNew', DailyGiftDialogNew);
