import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showFace } from '../../common/visual/showPicture.ts';

const BORDER = 1;
const PLAIN = 0;
/** The one frame that friends see. */
const FIVE_TIGERS = 121;

/** Somebody's face in its frame. */
export class FarmerFace extends XComponent {
  @bind(Node) sp_head!: Node;
  @bind(Node) nd_frame!: Node;
  private readonly size = { face: 0 };

  show({ head, borderId = PLAIN }: { head: string; borderId?: number }): void {
    // A picture changes the node's size.
    this.size.face ||= this.sp_head.width;
    void showFace(this.sp_head, this.retainer, head, this.size.face);
    apc.dressUpCfg.loadDress(this.nd_frame, BORDER, borderId === FIVE_TIGERS ? FIVE_TIGERS : PLAIN, this.retainer);
  }
}
