import { bind, bindAll, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { audioSwitch } from '#client/framework/audio/audio-index.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { backToLoginScene } from '#client/src/boot/backToLogin.ts';
import { PRIVACY, TERMS } from '#client/src/common/agreements.ts';
import { AppSpecialFunc } from '#client/src/framework/app/AppSpecialFunc.ts';
import { SdkUtil } from '#client/src/framework/sdk/SdkUtil.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';

declare global {
  interface Doors {
    SettingDialog?: typeof SettingDialog;
  }
}

const MALE = 1;
const TITLE = '设 置';

/** Settings: sound, voice, rules, agreements and the account. */
export class SettingDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].settingDialog.settingDialogMiniGame;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_changeAccount!: Node;
  @bind(Node) btn_gameIntrodeuce!: Node;
  @bind(Node) btn_deleteAccount!: Node;
  @bind(Toggle) nd_musicToggle!: Toggle;
  @bind(Toggle) nd_audioToggle!: Toggle;
  @bind(Label) ltxt_version!: Label;
  @bind(Label, 'lbl_title') title!: Label;
  @bind(Label) nd_servererms!: Label;
  @bind(Label) nd_policy!: Label;
  @bind(Node) btn_sure!: Node;
  @bind(Node) btn_servererms!: Node;
  @bind(Node) btn_policy!: Node;
  @bind(Node) nd_settingPage!: Node;
  @bind(Node) nd_servermsPage!: Node;
  @bind(Node) nd_line!: Node;
  @bindAll(Toggle) comp_sexToggle!: Toggle[];
  /** True: the dialog has the layout with the choice of a voice. */
  isMiniGame = false;

  override onInit(): void {
    const taps: readonly (readonly [Node, () => void])[] = [
      [this.btn_close, () => this.onClickClose()],
      [this.btn_gameIntrodeuce, this.onRules],
      [this.btn_changeAccount, this.onChangeAccount],
      [this.btn_deleteAccount, this.onDeleteAccount],
      [this.btn_servererms, () => this.showText('服务条款', this.nd_servererms)],
      [this.btn_policy, () => this.showText('隐私政策', this.nd_policy)],
      [this.btn_sure, this.showSettings],
    ];
    for (const [button, action] of taps) onTap(button, action, this);
    this.comp_sexToggle.forEach((toggle, index) =>
      NodeTool.onTouchEnd(toggle.node, () => this.chooseVoice(index === 0 ? MALE : 0), this),
    );
    this.nd_servererms.string = TERMS;
    this.nd_policy.string = PRIVACY;
    this.init();
  }

  override onOpen(): void {
    this.ltxt_version.string = `版本: ${game.VERSION}`;
  }

  /** Shows the current settings. */
  init(): void {
    const isApp = game.ISAPP === 1;
    this.btn_changeAccount.active = isApp;
    this.btn_deleteAccount.active = isApp || this.isMiniGame;
    this.nd_line.active = isApp && !this.isMiniGame;
    if (!this.isMiniGame) this.placeRows(isApp);
    this.nd_musicToggle.isChecked = audioSwitch.getMusicIsOpen;
    this.nd_audioToggle.isChecked = audioSwitch.getAudioIsOpen;
    this.showSettings();
    if (this.isMiniGame) this.comp_sexToggle[user.usex === MALE ? 0 : 1]!.check();
  }

  private placeRows(isApp: boolean): void {
    const [music, sound, rules] = isApp ? APP_ROWS : ROWS;
    this.nd_musicToggle.node.parent!.setPosition(...music);
    this.nd_audioToggle.node.parent!.setPosition(...sound);
    this.btn_gameIntrodeuce.setPosition(...rules);
    if (isApp) this.btn_changeAccount.setPosition(181, -35);
  }

  // ---- sound

  onMusic(toggle: Toggle): void {
    this.flip(toggle, 'MusicSwitch');
  }

  onSound(toggle: Toggle): void {
    this.flip(toggle, 'SoundSwitch');
  }

  private flip(toggle: Toggle, event: 'MusicSwitch' | 'SoundSwitch'): void {
    playClickAudio();
    events.emit(event, toggle.isChecked);
  }

  /** Chooses the voice that calls out plays at the table. */
  private chooseVoice(sex: number): void {
    this.comp_sexToggle[sex === MALE ? 0 : 1]!.check();
    user.usex = sex;
    storage.set('sexStorage', String(sex));
    if (game.SCENE !== Scene.Room) return;
    const own = apc.rData!.getUserInfo(0);
    if (own) own.sex = sex;
  }

  // ---- texts

  private onRules(): void {
    playClickAudio();
    void ui.waitsOpen(apc.PatternRulesDialog);
  }

  private showText(title: string, text: Label): void {
    if (game.ISAPP === 1 && AppSpecialFunc) {
      if (text === this.nd_policy) AppSpecialFunc.openPrivacyPolicy();
      else AppSpecialFunc.openTermsOfService();
      return;
    }
    this.title.string = title;
    for (const other of [this.nd_servererms, this.nd_policy]) pageOf(other).active = other === text;
    this.nd_settingPage.active = false;
    this.nd_servermsPage.active = true;
  }

  private showSettings(): void {
    this.title.string = TITLE;
    this.nd_settingPage.active = true;
    this.nd_servermsPage.active = false;
  }

  // ---- the account

  private onChangeAccount(): void {
    if (game.SCENE === Scene.Room) toast.show('请退出牌局后再操作');
    else logOut();
  }

  private onDeleteAccount(): void {
    if (game.SCENE === Scene.Room) toast.show('请退出牌局后再操作');
    else if (game.ISAPP !== 1) toast.show('请联系在线客服');
    else {
      game.isDeleteAccount = true;
      logOut();
    }
  }
}

type Spot = readonly [x: number, y: number];
/** Positions of music, sound and rules. */
const ROWS: readonly [Spot, Spot, Spot] = [
  [-146, 14],
  [146, 14],
  [255, -133],
];
const APP_ROWS: readonly [Spot, Spot, Spot] = [
  [-178, 63],
  [-178, -36],
  [181, 66],
];

/** The scroll view of a text. */
const pageOf = (text: Label): Node => text.node.parent!.parent!.parent!;

function logOut(): void {
  void socketSend.tovrakLogOut();
  backToLoginScene(() => {
    SdkUtil.offAllGameViewMethod();
    game.STARTSCENE_ENTER = false;
  });
}

apc.defineVar('SettingDialog', SettingDialog);
