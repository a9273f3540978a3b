import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { StaffType } from './StaffUpperLimitDialog.ts';

/**
 * How many more people the farmer wants. They move in with new houses, and a farm that is full first needs buildings for
 * the community: the button leads there.
 */
export class RecruitView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_plant.view.recruitView.RecruitView;

  @bind(Label) lbl_staffCount!: Label;
  @bind(Label) lbl_num!: Label;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_sub!: Node;
  @bind(Node) btn_recruit!: Node;
  @bind(Node) btn_close!: Node;
  @bind(ProgressBar) pro_progress!: ProgressBar;
  @val _nowNum = 0;

  private get staff() {
    const { nowStaffCount = 0, maxStaffCount = 0 } = farm.player?.staff ?? {};
    return { nowStaffCount, maxStaffCount };
  }
  private get _maxRecruitNum(): number {
    const { nowStaffCount, maxStaffCount } = this.staff;
    return Math.max(0, maxStaffCount - nowStaffCount);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_add, () => this.step(1), this);
    onTap(this.btn_sub, () => this.step(-1), this);
    onTap(this.btn_recruit, () => this.recruit(), this);
    this.echo(() => this.refresh());
  }

  private refresh(): void {
    const { nowStaffCount, maxStaffCount } = this.staff;
    const { _nowNum: now, _maxRecruitNum: most } = this;
    this.lbl_staffCount.string = `庄园人数：${nowStaffCount}/${maxStaffCount}`;
    this.lbl_num.string = `${now}/${most}`;
    this.pro_progress.progress = most > 0 ? now / most : 0;
  }

  private step(by: number): void {
    this._nowNum = Math.min(this._maxRecruitNum, Math.max(0, this._nowNum + by));
  }

  private recruit(): void {
    const type = this._maxRecruitNum > 0 ? StaffType.StaffCount : StaffType.StaffCountMax;
    const count = this.staff.nowStaffCount + Math.max(1, this._nowNum);
    this.onClickClose();
    void skipManager.skip(SkipID.StaffUpperLimitDialog, { type, count });
  }
}
