import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';

declare global {
  interface ApcMembers {
    ManorTipsDialog?: typeof ManorTipsDialog;
  }
}

interface Tips {
  str?: string;
  /** Called after the player has confirmed. */
  call?: () => void;
}

const HOW_TO_RISE = `1、玩家可通过农田种植、喂养动物等方式提升等级。
2、玩家可通过每日签到、日常活动奖励领取获取经验提升等级。
`;

/** A message to the player; by default how to reach the next level. */
export class ManorTipsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_common.view.tipsDialog.TipsDialog;

  declare extra: Tips | null;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Label) lbl_tips!: Label;

  static showUI(tips: Tips = {}): void {
    void ui.waitsOpen(ManorTipsDialog, tips);
  }

  override onInit(): void {
    const { str = HOW_TO_RISE, call } = (this.extra ?? {}) as Tips;
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.lbl_tips.string = str;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(
      this.btn_sure,
      () => {
        call?.();
        this.onClickClose();
      },
      this,
    );
  }
}

apc.defineVar('ManorTipsDialog', ManorTipsDialog);
