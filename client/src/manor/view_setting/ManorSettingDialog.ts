import { bind, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { AudioChannel } from '#client/framework/audio/audio-manager.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { SettingDialog } from '#client/hall/settingDialog/SettingDialog.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

type Key = 'music' | 'audio';

/** Music and sound of the farm, separate from those of the card game. */
export class ManorSettingDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_setting.view.ManorSettingDialog;
  @bind(Node) btn_close!: Node;
  @bind(Toggle) nd_musicToggle!: Toggle;
  @bind(Toggle) nd_audioToggle!: Toggle;
  /** Opens the settings of the whole game. */
  @bind(Node) btn_more!: Node;

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_setting_exposure);
    const { music, audio } = storage.get('setting');
    this.nd_musicToggle.isChecked = music === 1;
    this.nd_audioToggle.isChecked = audio === 1;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(
      this.btn_more,
      () => {
        this.onClickClose();
        void ui.waitsOpen(SettingDialog);
      },
      this,
    );
  }

  onMusic({ isChecked }: Toggle): void {
    click();
    this.refreshSetting('music', isChecked ? 1 : 0);
    const audio = farm.manor?.audio;
    if (isChecked) audio?.playManorMusic(ManorAudioID.ManorMusic);
    else audio?.stopAll(AudioChannel.Music);
  }

  onSound({ isChecked }: Toggle): void {
    click();
    this.refreshSetting('audio', isChecked ? 1 : 0);
  }

  refreshSetting(key: Key, value: number): void {
    const setting = storage.get('setting');
    if (key in setting) setting[key] = value;
    storage.set('setting', setting);
  }
}

/** Called before the change, so that turning off the sound still clicks. */
const click = (): void => playClickAudio();

skipManager.registerForUILayer(SkipID.ManorSettingDialog, ManorSettingDialog);
