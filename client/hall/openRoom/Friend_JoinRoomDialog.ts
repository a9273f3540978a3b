import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

declare global {
  interface Doors {
    JoinRoomDialog?: typeof Friend_JoinRoomDialog;
  }
}

const DIGITS = 6;
const TRIES = 3;

/** Joins a friend room by its six-digit number. */
export class Friend_JoinRoomDialog extends UIDialog {
  static override PrefabRoute = R['hall-assets'].openRoom.joinRoomDialog;

  /** By digit. */
  @bindAll(Node) number_btn!: Node[];
  @bindAll(Label) roomLabel!: Label[];
  @bind(Node) delete_btn!: Node;
  @bind(Node) clear_btn!: Node;
  @bind(Node) btn_close!: Node;

  private entered = '';

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.number_btn.forEach((button, digit) => this.onTap(button, () => this.enter(digit)));
    this.onTap(this.delete_btn, () => this.showDigits(this.entered.slice(0, -1)));
    this.onTap(this.clear_btn, () => this.showDigits(''));
  }

  private onTap(button: Node, act: () => void): void {
    onTap(button, () => act());
  }

  override onOpen(): void {
    this.showDigits('');
  }

  private showDigits(digits: string): void {
    this.entered = digits;
    this.roomLabel.forEach((label, i) => (label.string = digits[i] ?? ''));
  }

  private enter(digit: number): void {
    if (this.entered.length === DIGITS) return;
    this.showDigits(this.entered + digit);
    if (this.entered.length === DIGITS) void waits.for(this.askToEnter(Number(this.entered)));
  }

  /** The reply is handled by the room system. */
  private async askToEnter(number: number): Promise<void> {
    user.verifyCode = number;
    for (let tries = 0; tries < TRIES && this.isValid; tries++) {
      if (await socketSend.friendEnterRoom(number)) return;
    }
  }
}

apc.defineVar('JoinRoomDialog', Friend_JoinRoomDialog);
