import { bind, Node } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { DressUpConfig } from '#client/hall/dressUp/DressUpConfig.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { showFace } from '../../common/visual/showPicture.ts';

const PLAIN = 0;
/** Id of the only avatar frame that friends see. */
const FIVE_TIGERS = 121;

/** A player's avatar with its frame. */
export class FarmerFace extends XComponent {
  @bind(Node) sp_head!: Node;
  @bind(Node) nd_frame!: Node;

  show({ head, borderId = PLAIN }: { head: string; borderId?: number }): void {
    void showFace(this.sp_head, this.retainer, head, this.node.width);
    DressUpConfig.loadDress(
      this.nd_frame,
      GoodKind.Border,
      borderId === FIVE_TIGERS ? FIVE_TIGERS : PLAIN,
      this.retainer,
    );
  }
}
