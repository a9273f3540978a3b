import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

/** Frames for which its end may wait. */
const FRAMES = 3;

/** A whole screen: the lobby, the card room, the farm. */
export class UIScene extends UILayer {
  override uiType = UIType.Scene;

  override onLoad(): void {
    this.node.endDelay = FRAMES;
    super.onLoad();
  }
}
