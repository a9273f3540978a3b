import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

interface Notice {
  txt: string;
  cb?: () => void;
  /** Seconds. */
  openTime?: number;
}

/** Longer texts are aligned left. */
const SHORT = 17;

/** An announcement of the server, which closes by itself. */
export class GameNoticeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].notice.prefab.GameNoticeDialog;

  declare extra: Notice | null;
  @bind(Label) notice_label!: Label;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_close_down!: Node;
  callback: (() => void) | null = null;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_close_down, this.onClickClose, this);
    const notice = this.extra;
    if (!notice) return;
    const { txt, cb, openTime } = notice;
    this.callback ??= cb ?? null;
    this.notice_label.horizontalAlign = txt.length > SHORT ? 'left' : 'center';
    this.notice_label.string = txt;
    if (openTime) this.scheduleOnce(() => this.onClickClose(), openTime);
  }

  override onClose(): void {
    this.callback?.();
  }
}
