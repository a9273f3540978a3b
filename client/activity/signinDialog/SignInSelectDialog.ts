import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { closeWithMonth } from './makeUp.ts';
import { SignState } from './month.ts';
import { type SelectData, SignInSelectItem } from './SignInSelectItem.ts';
import type { SignDay } from './SignRewardItem.ts';

interface SelectDialogData extends Pick<
  SelectData,
  'supplementInfo' | 'BaseConsume' | 'fillSignCb' | 'fillSignFreeCb'
> {
  /** The missed days of the month. */
  dataList: SignDay[];
}

/** The list of all missed days of the month. Days that were made up stay in it. */
export class SignInSelectDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].signinDialog.prefab.signInSelectDialog;

  declare extra: SelectDialogData;

  @bind(Label) lbl_fillCnt!: Label;
  @bind(Node) btn_close!: Node;
  @bind(List, 'list') rewardList!: List;
  @bind(Node) bg_tips!: Node;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    closeWithMonth(this);
  }

  override onOpen(): void {
    this.initUI();
  }

  private get data(): SelectDialogData {
    return this.extra;
  }

  private initUI(): void {
    const { supplementInfo, dataList } = this.data;
    this.bg_tips.active = true;
    this.lbl_fillCnt.string = String(supplementInfo[0]);
    this.rewardList.numItems = dataList.length;
  }

  onFillListRender(row: Node, index: number): void {
    const { dataList, ...shared } = this.data;
    const day = dataList[index]!;
    const onDone = (): void => {
      day.signState = SignState.Signed;
      if (this.isValid) this.initUI();
    };
    row.getComponent(SignInSelectItem)!.InitUI({
      ...shared,
      data: day,
      selectRefreshCb: onDone,
      selectFreeRefreshCb: onDone,
      close: () => ui.close(this),
    });
  }
}
