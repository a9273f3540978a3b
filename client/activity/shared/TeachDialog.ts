import { bind, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { StepsDialog } from '#client/src/common/StepsDialog.ts';

/** The base of dialogs that explain how to share something. They have a button to share it again. */
export abstract class TeachDialog extends StepsDialog {
  @bind(Node) btn_known!: Node;
  @bind(Node) btn_again!: Node;

  override onInit(): void {
    super.onInit();
    onTap(this.btn_known, this.onClickClose, this);
    onTap(this.btn_again, this.shareAgain, this);
  }

  private shareAgain(): void {
    (this.extra as { share?: () => void } | null)?.share?.();
  }
}
