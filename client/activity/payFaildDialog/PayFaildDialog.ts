import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { LineService } from '#client/src/common/lineService/OnLineService.ts';
import { OnLineServiceDialog } from '../onLineServiceDialog/OnLineServiceDialog.ts';

/** Shows the error code of a failed payment, and offers the customer service. */
export class PayFaildDialog extends UIDialog {
  declare extra: { txt?: string } | null;
  override touchMask = false;
  @bind(Label) txt_node!: Label;
  @bind(Node) btn_common_sure!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_service!: Node;

  override onInit(): void {
    this.txt_node.string = this.extra?.txt ?? '';
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_common_sure, this.confirm, this);
    onTap(this.btn_service, this.openService, this);
  }

  private confirm(): void {
    this.onClickClose();
  }

  private openService(): void {
    if (apc.LineService) LineService.haveUnreadMassage = false;
    void ui.waitsOpen(OnLineServiceDialog);
  }
}
