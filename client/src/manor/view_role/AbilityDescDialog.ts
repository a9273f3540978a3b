import { bind, bindAll, instantiate, Label, Node, type Prefab, type Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { INK } from '#client/kit/style.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import type { KnowledgeLevel } from '../../generated/KnowledgeLvTitleConfigTable/KnowledgeLvTitleConfigTable.ts';
import { loadBadge } from '../core/ability/loadBadge.ts';
import { effectName, effectText, type ManorPlayerAbility } from '../core/ability/ManorPlayerAbility.ts';

const BADGE_SIZE = 48;
const REWARD_SIZE = 40;

/** Lists all levels of one kind of knowledge. `extra` is its `subId`. */
export class AbilityDescDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.abilityDesc_dialog.AbilityDescDialog;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_title!: Label;
  @bindAll(Node) nd_center!: Node[];

  override onInit(): void {
    const close = (): void => {
      this.onClickClose();
    };
    onTap(this.btn_close, close, this);
    const ability = farm.player?.abilitys.get(Number(this.extra));
    if (!ability) return;
    this.lbl_title.string = ability.subName;
    for (const panel of this.nd_center) panel.getComponent(AbilityPanel)!.init(ability);
    this.turnTo(0);
  }

  onTab(_toggle: Toggle, data: string): void {
    this.turnTo(Number(data));
  }

  private turnTo(tab: number): void {
    this.nd_center.forEach((panel, at) => (panel.active = at === tab));
  }
}

/** A table with a row for each level. The current one is green. */
abstract class AbilityPanel extends XComponent {
  @bind(List) sv_levelPanel!: List;
  @bind(Label) lbl_desc!: Label;
  protected levelDatas: readonly KnowledgeLevel[] = [];
  private lv = -1;

  init(ability: ManorPlayerAbility): void {
    this.lv = ability.lv;
    this.levelDatas = [...ability.levelDatas.values()];
    this.lbl_desc.string = this.describe(this.levelDatas[0]!);
    this.sv_levelPanel.numItems = this.levelDatas.length;
    this.sv_levelPanel.scrollTo(Math.max(0, this.lv - 2));
  }

  onListRender(row: Node, index: number): void {
    const level = this.levelDatas[index]!;
    NodeTool.setActivity(row.getChildByName('bottom_bg'), index % 2 === 0);
    this.fill(row, index);
    const color = level.level === this.lv ? INK.good : INK.soft;
    for (const { node } of row.getComponentsInChildren(Label)) if (node.name.startsWith('lbl_')) node.color = color;
  }

  protected abstract describe(level: KnowledgeLevel): string;
  protected abstract fill(row: Node, index: number): void;
}

export class AbilityLevelPanel extends AbilityPanel {
  @bind(Label) lbl_effect!: Label;

  protected override describe(level: KnowledgeLevel): string {
    this.lbl_effect.string = effectName(level);
    return `等级提升可减少${effectName(level)}`;
  }

  protected override fill(row: Node, index: number): void {
    const { level, effectNum } = this.levelDatas[index]!;
    NodeTool.setLabel(row.getChildByName('lbl_level'), level);
    NodeTool.setLabel(row.getChildByName('lbl_exp'), this.levelDatas[index - 1]?.needExp ?? 0);
    NodeTool.setLabel(row.getChildByName('lbl_time'), effectNum === 0 ? '-' : effectText(effectNum));
  }
}

export class AbilityTitlePanel extends AbilityPanel {
  pb_reward: Prefab | null = null;

  protected override describe(): string {
    return '升级到指定等级可提升职称';
  }

  protected override fill(row: Node, index: number): void {
    const { level, titleName, titleIcon, titleReward } = this.levelDatas[index]!;
    NodeTool.setLabel(row.getChildByName('lbl_title'), titleName);
    NodeTool.setLabel(row.getChildByName('lbl_level'), level);
    NodeTool.setLabel(row.getChildByName('lbl_none'), titleReward.length > 0 ? '' : '-');
    void showPicture(row.getChildByName('sp_icon')!, loadBadge(this.retainer, titleIcon), BADGE_SIZE);
    const rewards = row.getChildByName('nd_reward')!;
    rewards.destroyAllChildren();
    for (const [id, cnt] of titleReward) {
      const cell = instantiate(this.pb_reward!);
      rewards.addChild(cell);
      showGood(cell, { id, cnt }, this.retainer, REWARD_SIZE);
      explainOnTap(cell, { id });
    }
  }
}
