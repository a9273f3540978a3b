import { bind, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { today } from '#client/core/data/serverTime.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';

interface Tip {
  str: string;
  call: () => void;
}

/** Offers to open the orders. The player can turn this off for the day. */
export class ManorAddSpeedTipsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_addSpeedProduce.view.addSpeedTipsDialog;

  declare extra: Tip;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Label) lbl_desc!: Label;

  static showUI(tip: Tip): void {
    void ui.waitsOpen(ManorAddSpeedTipsDialog, tip);
  }

  override onInit(): void {
    const { str, call } = this.extra;
    this.lbl_desc.string = str;
    onTap(this.btn_close, this.onClickClose, this);
    const go = (): void => {
      call();
      this.onClickClose();
    };
    onTap(this.btn_sure, go, this);
  }
  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
  }

  onSilence({ isChecked }: Toggle): void {
    storage.set('manorAddSpeedOrderTips', { date: today(), tips: isChecked ? 1 : 0 });
  }
}
