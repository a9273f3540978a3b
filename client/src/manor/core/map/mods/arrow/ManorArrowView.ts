import { R } from '#client/core/common/reference/R.ts';
import type { IsoRect } from '../../common/IsometricUtils.ts';
import { ManorMapViewLayer } from '../../view/ManorMapView.ts';
import { manorClass, ManorMapItemViewType, ManorMapOverlay } from '../../view/render/ManorMapRenderable.ts';

/** An arrow above a building that is about to be picked up. */
@manorClass({ type: ManorMapItemViewType.Arrow, template: R['manor-corePre'].map.mods.arrow.view.ManorArrowView })
export class ManorArrowView extends ManorMapOverlay {
  override onReuse(rect: IsoRect): void {
    this.setLayer(ManorMapViewLayer.Float);
    this.setPositionFromIso(rect.center);
  }
}
