import { R } from '#client/core/common/reference/R.ts';
import type { IsoRect } from '../../../../common/IsometricUtils.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { manorClass, ManorMapItemViewType, ManorMapOverlay } from '../../../../view/render/ManorMapRenderable.ts';

/** A flag on a plot for sale. */
@manorClass({ type: ManorMapItemViewType.Flag, template: R['manor-corePre'].map.mods.land.view.flag.FlagView })
export class FlagView extends ManorMapOverlay {
  override onReuse(rect: IsoRect): void {
    this.root.defRect = rect;
    this.setLayer(ManorMapViewLayer.Item);
    this.setPositionFromIso(rect.center);
  }
}
