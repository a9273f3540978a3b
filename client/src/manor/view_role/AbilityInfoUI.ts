import { bind, Label, Node, ProgressBar, type Toggle } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { INK } from '#client/kit/style.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { KnowledgeID } from '../../generated/KnowledgeConfigTable/KnowledgeID.ts';
import { loadBadge } from '../core/ability/loadBadge.ts';
import { effectName, effectText, type ManorPlayerAbility } from '../core/ability/ManorPlayerAbility.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { AbilityDescDialog } from './AbilityDescDialog.ts';

/** Knowledge shown by each tab; 0 shows all kinds. */
const KINDS = [0, KnowledgeID.FarmKnowledge, KnowledgeID.AnimalKnowledge, KnowledgeID.FabricateKnowledge];
const BADGE_SIZE = 96;
/** Height of a row with and without its description. */
const HEIGHT = { unfolded: 148, folded: 128 } as const;

/** The farmer's knowledge. */
export class AbilityInfoUI extends XComponent {
  @bind(List) sv_ability!: List;
  private kind = 0;

  private get curData(): readonly { subId: number }[] {
    const { abilityDatas = [] } = farm.player?.abilitys ?? {};
    return abilityDatas.filter(({ subId }) => this.kind === 0 || subId === this.kind);
  }

  /** Called each time the page is shown. */
  async init(): Promise<void> {
    const asked = await farm.player?.commandRoleInfo();
    if (!this.isValid) return;
    if (asked?.ok === false) toast.show(String(asked.err));
    this.sv_ability.numItems = this.curData.length;
  }

  onTab(_toggle: Toggle, data: string): void {
    playClickAudio();
    this.kind = KINDS[Number(data)]!;
    this.sv_ability.numItems = this.curData.length;
  }

  onListAbilityRender(row: Node, index: number): void {
    const arrange = (): void => {
      this.sv_ability.numItems = this.curData.length;
    };
    row.getComponent(AbilityItem)!.init(this.curData[index]!, arrange);
  }
}

/** A row for one kind of knowledge. */
export class AbilityItem extends ListItem {
  @bind(Label) lbl_abilityName!: Label;
  @bind(Label) lbl_lv!: Label;
  @bind(Node) nd_job!: Node;
  @bind(Label) lbl_exp!: Label;
  @bind(Label) lbl_effectDec!: Label;
  @bind(Label) lbl_effectNum!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(Node) sp_icon!: Node;
  @bind(Node) btn_ability!: Node;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_desc!: Node;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  @val private subId = 0;
  private onFold?: () => void;

  override onLoad(): void {
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_ability, () => ui.waitsOpen(AbilityDescDialog, this.subId)],
      [this.btn_add, () => skipManager.skip(SkipID.ExpAcquisitionDialog, { subId: this.subId })],
    ];
    for (const [button, open] of taps) {
      const tap = (): void => {
        void open();
      };
      onTap(button, tap, this);
    }
    const turn = (): void => {
      this.fold(this.lbl_desc.node.active);
      this.onFold?.();
    };
    onTap(this.btn_desc, turn, this);
    this.echo(() => {
      const ability = farm.player?.abilitys.get(this.subId);
      if (ability) this.show(ability);
    });
  }

  /** `onFold` is called when the row's height changes. */
  init({ subId }: { subId: number }, onFold?: () => void): void {
    this.onFold = onFold;
    if (subId === this.subId) return;
    this.subId = subId;
    void showPicture(this.sp_icon, loadBadge(this.retainer, subId), BADGE_SIZE);
  }

  private fold(isFolded: boolean): void {
    this.lbl_desc.node.active = !isFolded;
    this.btn_desc.children[0]!.scaleY = isFolded ? -1 : 1;
    this.node.height = isFolded ? HEIGHT.folded : HEIGHT.unfolded;
  }

  private show(ability: ManorPlayerAbility): void {
    const { lv, exp, title = '', effect = 0, effectDec = '' } = ability;
    const need = ability.needExp ?? ability.levelDatas.get(1)?.needExp ?? 1;
    this.lbl_abilityName.string = ability.subName;
    this.lbl_desc.string = ability.desc;
    this.btn_add.active = lv < (farm.player!.abilitys.getMaxLvData(this.subId)?.level ?? 0);
    this.lbl_lv.string = `${lv}级`;
    NodeTool.setLabelForChild(this.nd_job, title);
    this.nd_job.active = title !== '';
    this.lbl_exp.string = `${exp}/${need}`;
    this.pb_exp.progress = exp / need;
    this.lbl_effectDec.string = effect === 0 ? '无' : effectName({ effectDec });
    this.lbl_effectDec.node.color = effect === 0 ? INK.faint : INK.good;
    this.lbl_effectNum.string = effect === 0 ? '' : effectText(effect);
  }
}
