import { bind, bindAll, Label, Node, ProgressBar } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { manorLevelConfigTable } from '#client/src/generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { SkipID, skipManager } from '#client/src/manor/core/skip/SkipManager.ts';
import { read } from '#client/src/net/ask.ts';
import { PersonalNewDialog } from './PersonalNewDialog.ts';

/** Experience for levels that the table doesn't have. */
const ENDLESS = 100_000;
/** The counters shown in each slot: orders, products, gifts, help. */
const COUNTERS = [9, 21, 17, 23];

/** A summary of the player's farm. */
export class FarmPanel extends XComponent {
  @bind(Label) lbl_farmName!: Label;
  @bind(Label) lbl_farmLevel!: Label;
  @bind(Label) lbl_farmer!: Label;
  @bind(ProgressBar) bar_exp!: ProgressBar;
  @bind(Label) lbl_exp!: Label;
  @bind(Node) nd_title!: Node;
  @bind(Label) lbl_farmTitle!: Label;
  @bind(Node) btn_farmer!: Node;
  @bindAll(Node) nd_counters!: Node[];

  override onLoad(): void {
    super.onLoad();
    const openTitles = (): void => {
      void ui.waitsOpen(apc.ManorPromotionTitleDialog);
      ui.closeAs(PersonalNewDialog);
    };
    onTap(this.nd_title, openTitles, this);
    const openFarmer = (): void => {
      void skipManager.skip(SkipID.ManorRoleDialog);
    };
    onTap(this.btn_farmer, openFarmer, this);
  }

  show(): void {
    const { manorName, lv, exp, roleTitle } = farm.player!;
    this.lbl_farmName.string = manorName || '暂未取名';
    this.lbl_farmLevel.string = String(lv);
    this.lbl_farmer.string = user.uname;
    const need = manorLevelConfigTable.get(lv)?.needExp ?? ENDLESS;
    const have = exp - manorLevelConfigTable.getToltalExp(lv - 1);
    this.bar_exp.progress = have / need;
    this.lbl_exp.string = `${have}/${need}`;
    this.lbl_farmTitle.string = roleTitle.getNowPromotionName() || '暂无身份';
    void this.count();
  }

  private async count(): Promise<void> {
    const told = await read('manage_hall_cmd', ['C2S_ROLE_HALL_INFO', 'S2C_ROLE_HALL_INFO'], null);
    if (!told.ok || !this.isValid) return;
    for (const { cType, count } of told.value.countInfo) {
      const slot = this.nd_counters[COUNTERS.indexOf(cType)];
      if (slot) NodeTool.setLabel(slot.getChildByName('count_label'), `x ${count}`);
    }
  }
}
