import { bind, EditBox, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

declare global {
  interface Doors {
    ChangeRootNameDialog?: typeof ChangeRootNameDialog;
  }
}

/** Changes the player's name. The server checks the name before it can be saved. */
export class ChangeRootNameDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].changeRootName.prefab.changeRootNameDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Button) btn_sure!: Button;
  @bind(Node) btn_check!: Node;
  @bind(EditBox) edit_name!: EditBox;
  /** The last name that the server accepted. */
  private passed: string | null = null;

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cancel]) onTap(button, this.onClickClose, this);
    onTap(this.btn_check, () => this.check(), this);
    onTap(this.btn_sure.node, () => this.rename(), this);
    for (const event of ['text-changed', 'editing-did-ended']) this.edit_name.node.on(event, this.showState, this);
    this.showState();
  }

  private readonly showState = (): void => {
    this.btn_sure.disable = this.passed === null || this.edit_name.string !== this.passed;
  };

  private async check(): Promise<void> {
    const name = this.edit_name.string;
    if (await this.ask(() => socketSend.checkRootName(name))) this.passed = name;
    this.showState();
  }

  private async rename(): Promise<void> {
    if (this.passed === null) return;
    const name = this.passed;
    if (!(await this.ask(() => socketSend.changeRootName(name)))) return;
    toast.show('修改成功');
    if (this.isValid) this.onClickClose();
  }

  /** Errors are explained where the reply is handled. */
  private ask(send: () => Promise<object | null>): Promise<object | null> {
    return ask(this, send, {}, { failure: '', late: true });
  }
}

apc.defineVar('ChangeRootNameDialog', ChangeRootNameDialog);
