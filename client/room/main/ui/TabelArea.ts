import { GameState } from '#client/core/data/table/GameState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';

/** The table cloth. A tap on it lowers all raised cards. */
export class TabelArea extends XComponent {
  override onLoad(): void {
    super.onLoad();
    NodeTool.touchEnd(this.node, this.lowerCards, this);
  }

  private lowerCards(): void {
    const isPlaying = rData.compareState([GameState.StartGame, GameState.GameOver], ['>', '<']);
    if (rData.isReplay === 0 && isPlaying) events.emit('PICK_POKER', []);
  }
}
