import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { ask } from '#client/src/net/ask.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import type { ManorPlayerAbility } from '../core/ability/ManorPlayerAbility.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TipUI } from '../core/tips/propTip.ts';
import { BookPlan } from './BookPlan.ts';
import { KnowledgeLevelDialog } from './KnowledgeLevelDialog.ts';

const BOOKS = 5;
const PICTURE_SIZE = 92;

/** Uses books to raise one kind of knowledge. */
export class ExpAcquisitionDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.expAcquisition_dialog.ExpAcquisitionDialog;

  declare extra: { subId?: number } | null;
  @bind(Label) lbl_title!: Label;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  @bind(Label) lbl_lv1!: Label;
  @bind(Label) lbl_lvUp!: Label;
  @bind(Label) lbl_exp!: Label;
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_itemCount!: Label;
  @bind(Label) lbl_useCount!: Label;
  @bind(Node) btn_reduce!: Node;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_top!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_sure!: Node;
  private ability: ManorPlayerAbility | undefined;
  private plan = new BookPlan({ lv: 0, exp: 0, levelDatas: new Map() }, 0, 0);

  private get book() {
    return warehouseConfigTable.getManorPropsByType(BOOKS)[0];
  }

  /** The knowledge is only loaded when a screen needs it. */
  override async onAsync(): Promise<void> {
    if (farm.player?.abilitys.abilityDatas.length === 0) await farm.player.commandRoleInfo();
  }

  override onInit(): void {
    this.prepare();
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_cancel, this.onClickClose, this);
    onTap(this.btn_sure, () => this.onclickSure(), this);
    const step = (button: Node, change: () => string | void): void =>
      onTap(
        button,
        () => {
          const refusal = change();
          if (refusal) toast.show(refusal);
          this.refresh();
        },
        this,
      );
    step(this.btn_add, () => this.plan.add());
    step(this.btn_reduce, () => this.plan.remove());
    step(this.btn_top, () => this.plan.addAll());
  }

  private prepare(): void {
    const { subId = 0 } = (this.extra ?? {}) as { subId?: number };
    const ability = farm.player?.abilitys.get(subId);
    const { book } = this;
    if (!ability || !book) return;
    this.ability = ability;
    this.plan = new BookPlan(ability, farm.player!.warehouse.get(book.itemId).count, book.effectNum);
    if (this.plan.owned > 0) this.plan.add();
    this.lbl_title.string = ability.subName;
    this.lbl_lv1.string = String(ability.lv);
    showGood(this.sp_icon, { id: book.itemId }, this.retainer, PICTURE_SIZE);
    const data = { id: book.itemId, effectType: book.effectType };
    NodeTool.onTouchEndWithAudio(this.sp_icon, () => TipUI.show({ target: this.sp_icon, data }), this);
    this.refresh();
  }

  private refresh(): void {
    const { count, left, gain, experience, need = 0 } = this.plan;
    this.lbl_lvUp.string = gain > 0 ? `+${gain}` : '';
    this.lbl_itemCount.string = `x${left}`;
    this.lbl_useCount.string = String(count);
    this.lbl_useCount.node.color = left > 0 ? INK.main : SHORT;
    this.lbl_exp.string = `${experience}/${need}`;
    this.pb_exp.progress = need > 0 ? experience / need : 0;
  }

  private async onclickSure(): Promise<void> {
    const { ability, plan, book } = this;
    if (!ability || !book) return;
    if (plan.isMaxLv) toast.show(`${ability.subName}已达到当前最大等级`);
    else if (plan.owned <= 0) toast.show('道具数量不足');
    if (plan.count === 0) return;
    const learn = () => farm.player!.abilitys.knowledgeLevel(ability.subId, { id: book.itemId, cnt: plan.count });
    const read = await ask(this, learn, {}, { late: true });
    if (!read) return;
    if (this.isValid) this.onClickClose();
    void KnowledgeLevelDialog.celebrate(read);
  }
}

skipManager.registerForUILayer(SkipID.ExpAcquisitionDialog, ExpAcquisitionDialog);
