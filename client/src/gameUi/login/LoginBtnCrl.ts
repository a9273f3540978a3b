import { bind, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { application } from '../../framework/sdk/app/app-entry.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { NativeLogin, SdkUtil } from '../../framework/sdk/SdkUtil.ts';
import { loginData } from './data/LoginData.ts';
import type { LoginUi } from './LoginUi.ts';

export enum LoginButton {
  None = 0,
  WeChat = 1,
  QQ = 2,
  Third = 3,
  Apple = 4,
  Guest = 5,
  Quit = 6,
}

/** The buttons of the login screen. Each has a number. */
export class LoginBtnCrl extends XComponent {
  @bind(Node) btn_wechat!: Node;
  @bind(Node) btn_qq!: Node;
  @bind(Node) btn_third!: Node;
  @bind(Node) btn_apple!: Node;
  @bind(Node) btn_fast!: Node;
  @bind(Node) btn_quitGame!: Node;

  /** A login by button has succeeded, so further taps are ignored. */
  _isLoginSuccess = false;
  _layerRoot: LoginUi | null = null;

  private get buttons(): readonly (readonly [LoginButton, Node])[] {
    return [
      [LoginButton.WeChat, this.btn_wechat],
      [LoginButton.QQ, this.btn_qq],
      [LoginButton.Third, this.btn_third],
      [LoginButton.Apple, this.btn_apple],
      [LoginButton.Guest, this.btn_fast],
      [LoginButton.Quit, this.btn_quitGame],
    ];
  }

  override onLoad(): void {
    for (const [id, node] of this.buttons) onTap(node, () => this.press(id), this);
  }

  registerRoot(scene: LoginUi): void {
    this._layerRoot = scene;
  }

  private press(id: LoginButton): void {
    if (id === LoginButton.Quit) application.ins.exit();
    else void this.onLogin(id);
  }

  /** The handler of the app. Other hosts replace it. */
  onLogin: (id: LoginButton) => void | Promise<void> = async (id) => {
    const scene = this._layerRoot!;
    if (this._isLoginSuccess || !scene.src_loginNative.checkIsRead()) return;
    SdkUtil.awaitLogin();
    user.needStop = 0;
    loginData.loginFastKey = '';
    storage.set('agree', 1);
    storage.set('fastKey', '');
    const { code } = await login.ins.thirdLogin(id);
    if (!this.isValid) return;
    if (code !== String(NativeLogin.Done)) {
      toast.show('获取登录信息错误，请检查账号登录是否正确');
      return;
    }
    this._isLoginSuccess = true;
    this.show([LoginButton.None]);
    scene.otherLoginSuccess();
  };

  /** Shows exactly these buttons, in place of the login's progress. */
  show(ids: readonly LoginButton[]): void {
    for (const [id, node] of this.buttons) NodeTool.setActivity(node, ids.includes(id));
    if (this.buttons.some(([, node]) => node.active)) this._layerRoot?.src_loginProgress.stop();
  }

  resetLogin(): void {
    this._isLoginSuccess = false;
  }
}
