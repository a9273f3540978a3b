import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

/** A board that stands over the scene and below all dialogs. */
export class UIPanel extends UILayer {
  override uiType = UIType.Panel;
}
