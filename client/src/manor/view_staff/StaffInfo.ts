import { bind, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RecruitView } from './RecruitView.ts';

/** The population and its limit, with a button for more. */
export class StaffInfo extends XComponent {
  @bind(Node) btn_recruit!: Node;
  @bind(Label) lbl_staffNum!: Label;
  @bind(ProgressBar) pro_progress!: ProgressBar;

  override onLoad(): void {
    onTap(this.btn_recruit, () => ui.waitsOpen(RecruitView), this);
    this.echo(() => this.init());
  }

  init(): void {
    const { nowStaffCount = 0, maxStaffCount = 0 } = farm.player?.staff ?? {};
    this.lbl_staffNum.string = `${nowStaffCount}/${maxStaffCount}`;
    this.pro_progress.progress = maxStaffCount > 0 ? nowStaffCount / maxStaffCount : 0;
  }
}
