import { bind, Label, Node, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { effectName, effectText } from '../core/ability/ManorPlayerAbility.ts';
import type { AbilityInfo } from '../core/ability/ManorPlayerAbilitys.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { openInTurn } from './openInTurn.ts';
import { TitleUpgradeDialog } from './TitleUpgradeDialog.ts';

interface Rise {
  oldLv: number;
  subId: number;
  /** Called after the dialog has closed. */
  next?: () => void;
}

/** A new level of knowledge and its effect. */
export class KnowledgeLevelDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.knowledgeLevel_dialog.KnowledgeLevelDialog;

  declare extra: Rise | null;
  @bind(Node) nd_light!: Node;
  @bind(Label) lbl_last!: Label;
  @bind(Label) lbl_cur!: Label;
  @bind(Label) lbl_knowledge!: Label;
  @bind(Label) lbl_effect!: Label;
  @bind(Label) lbl_lastNum!: Label;
  @bind(Label) lbl_curNum!: Label;

  static showUI(data: Rise): Promise<unknown> {
    return openInTurn(KnowledgeLevelDialog, PopupUILayer.KnowledgeLevelDialog, data);
  }

  /** Opens at once after an action of the player, followed by the new title if there is one. */
  static async celebrate({ subId, level, oldLv, reward }: AbilityInfo): Promise<void> {
    if (level <= oldLv) return;
    const hasTitle = farm.player!.abilitys.hasNewTitle({ subId, level, oldLv });
    const next = (): void => void (hasTitle && ui.waitsOpen(TitleUpgradeDialog, { subId, level, reward }));
    await ui.waitsOpen(KnowledgeLevelDialog, { oldLv, subId, next });
  }

  override onInit(): void {
    tween(this.nd_light).by(2, { angle: -180 }).repeatForever().start();
    farm.manor?.audio.playManorAudio(ManorAudioID.GetReward);
    const { oldLv, subId } = (this.extra ?? {}) as Rise;
    const ability = farm.player?.abilitys.get(subId);
    const [before, now] = [oldLv, ability?.lv ?? 0].map((level) => ability?.levelDatas.get(level));
    if (!ability || !now) return;
    this.lbl_last.string = String(oldLv);
    this.lbl_cur.string = String(ability.lv);
    this.lbl_knowledge.string = `恭喜您成功将${ability.subName}提升至${ability.lv}级`;
    this.lbl_effect.string = effectName(now);
    this.lbl_lastNum.string = effectText(before?.effectNum ?? 0);
    this.lbl_curNum.string = effectText(now.effectNum);
  }

  override onClose(): void {
    this.extra?.next?.();
  }
}

apc.defineVar('KnowledgeLevelDialog', KnowledgeLevelDialog);
