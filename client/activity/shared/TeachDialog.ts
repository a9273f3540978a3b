import { bind, Node } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { StepsDialog } from '#client/src/common/StepsDialog.ts';

/** How to share something. It can be shared again from here. */
export abstract class TeachDialog extends StepsDialog {
  @bind(Node) btn_known!: Node;
  @bind(Node) btn_again!: Node;

  override onInit(): void {
    super.onInit();
    NodeTool.onClickEnd(this.btn_known, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_again, this.shareAgain, this);
  }

  private shareAgain(): void {
    playClickAudio();
    (this.extra as { share?: () => void } | null)?.share?.();
  }
}
