import { bind, EditBox, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { LineService } from '#client/src/common/lineService/OnLineService.ts';
import { ChatItem } from './ChatItem.ts';

declare global {
  interface Doors {
    onLineServiceDialog?: typeof OnLineServiceDialog;
  }
}

const HINT = '点击输入内容...';

/** The chat with the customer service. */
export class OnLineServiceDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].onLineServiceDialog.OnlineServiceDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_send!: Node;
  @bind(EditBox) eb_input!: EditBox;
  @bind(List) sv_input!: List;
  @bind(Node) lbl_empty!: Node;

  /** False: the close button only hides the window. */
  forceHide = false;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_send, this.send, this);
    this.eb_input.node.on('editing-return', this.sendAndWriteOn, this);
    this.retainer.on('ON_LINE_SERVICE_REPLY', this.updateMessage, this);
  }

  override onOpen(): void {
    this.updateMessage();
    LineService.requestService();
  }

  private send(): void {
    playClickAudio();
    const text = this.eb_input.string.trim();
    if (!text) return;
    if (LineService.say(text)) {
      this.resetEditText();
      return;
    }
    toast.show('客服连接中，请稍后再发送');
    LineService.requestService();
  }

  private sendAndWriteOn(): void {
    this.send();
    this.eb_input.focus();
  }

  resetEditText(): void {
    this.eb_input.string = '';
    this.eb_input.placeholder = HINT;
  }

  updateMessage(): void {
    const { length } = LineService.getServiceData();
    this.sv_input.numItems = length;
    this.lbl_empty.active = length === 0;
    if (length > 0) this.sv_input.scrollTo(length - 1, 0.2);
  }

  onListRender(row: Node, index: number): void {
    row.getComponent(ChatItem)!.updateInfo(LineService.getServiceData()[index]!);
  }

  override onClickClose(): void {
    if (this.forceHide) this.node.active = false;
    else super.onClickClose();
  }
}

apc.defineVar('onLineServiceDialog', OnLineServiceDialog);
