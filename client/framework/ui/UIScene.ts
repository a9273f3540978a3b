import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

/** Number of frames by which its destruction may be delayed. */
const END_DELAY_FRAMES = 3;

/** Base class of full screens: the lobby, the card room, the farm. */
export class UIScene extends UILayer {
  override uiType = UIType.Scene;

  override onLoad(): void {
    this.node.endDelay = END_DELAY_FRAMES;
    super.onLoad();
  }
}
