import { bindOptional, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { PokerView } from '#client/src/common/poker/PokerView.ts';

/** A played card on the table. */
export class PokerOut extends PokerView {
  @bindOptional(Node, 'nd_landlordTag') landLoadTag: Node | null = null;

  override pokerName = 'play_poker_';
  override bgName = 'play_poker_bg';

  override reset(): void {
    NodeTool.setActivity(this.landLoadTag, false);
    super.reset();
  }
}
