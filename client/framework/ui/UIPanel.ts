import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

/** Base class of panels, which lie above the screen and below all dialogs. */
export class UIPanel extends UILayer {
  override uiType = UIType.Panel;
}
