import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

/** A whole screen: the lobby, the card room, the farm. */
export class UIScene extends UILayer {
  override uiType = UIType.Scene;

  override onLoad(): void {
    this.node.isScreen = true;
    super.onLoad();
  }
}
