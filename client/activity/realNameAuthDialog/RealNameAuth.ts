import { bind, EditBox, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { backToLoginScene } from '#client/src/boot/backToLogin.ts';
import { SdkUtil } from '#client/src/framework/sdk/SdkUtil.ts';
import { LoginUi } from '#client/src/gameUi/login/LoginUi.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { cleanName } from './names.ts';

const MYRIAD = 10_000;
/** Channels whose quick login would skip the check. */
const QUICK_LOGIN: readonly number[] = [536, 537, 781, 799, 800];

/** Asks for the player's name and identity card number, as required by law. */
export class RealNameAuth extends UIDialog {
  static override PrefabRoute = R['activity-assets'].realNameAuthDialog.prefab.realNameAuthDialog;
  override touchMask = false;
  @bind(Node, 'lbl_title') titleLab!: Node;
  @bind(Node) rewardNode!: Node;
  @bind(Node) rewardNumLab!: Node;
  /** A countdown that is never started. */
  @bind(Label) rewardTimeLab!: Label;
  @bind(EditBox) youname!: EditBox;
  @bind(EditBox) younum!: EditBox;
  @bind(Node) comit!: Node;
  @bind(Node) closeBtn!: Node;

  override async onInit(): Promise<void> {
    onTap(this.comit, () => this.comitFun(), this);
    onTap(this.closeBtn, this.onClickClose, this);
    this.youname.node.on('editing-did-ended', this.checkName, this);
    await this.loadReward();
  }

  private async loadReward(): Promise<void> {
    const offer = await readWeb(this, () => httpSend.realNameAuthInit());
    if (!offer) return;
    const [first] = offer.reward ?? [];
    NodeTool.setActivity(this.rewardNode, Boolean(first));
    if (first) NodeTool.setLabel(this.rewardNumLab, `${Number(first.num) / MYRIAD}万游戏豆`);
    NodeTool.setLabel(this.titleLab, first ? '认证领50万豆' : '实名认证');
  }

  private checkName(): void {
    const name = this._checkNameFormat(this.youname.string);
    if (this.youname.string && !name) toast.show('名字格式不正确');
    this.youname.string = name;
  }

  _checkNameFormat(name: string): string {
    return cleanName(name);
  }

  async comitFun(): Promise<void> {
    const name = this._checkNameFormat(this.youname.string);
    const card = this.younum.string;
    if (!name || !card) {
      toast.show('输入不正确,请重新输入!');
      return;
    }
    if (!(await ask(this, () => httpSend.realNameAuthReward(name, card)))) return;
    user.needStop = 0;
    user.certification = 1;
    this.goOn();
  }

  override onClickClose(): void {
    const { status, realTime } = user.experience;
    // During the trial period the dialog can't be closed without an answer.
    if (status !== 0 && realTime * 1000 > serverNow()) return;
    this.goOn();
  }

  private goOn(): void {
    if (QUICK_LOGIN.includes(game.PFID)) storage.set('fastKey', '');
    // Emitted after closing: a further refusal opens this dialog again, which isn't possible while it closes.
    if (ui.get(LoginUi)) ui.whenClosed(this, () => events.emit('REALNAME_FINISH'));
    else backToLoginScene(leaveGame);
    super.onClickClose();
  }
}

function leaveGame(): void {
  SdkUtil.offAllGameViewMethod();
  game.STARTSCENE_ENTER = false;
}
