import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { ManorMapItem } from '../../src/ManorMapItem.ts';
import { ManorMapViewLayer } from '../../view/ManorMapView.ts';
import { manorClass, ManorMapItemViewType, ManorMapOverlay } from '../../view/render/ManorMapRenderable.ts';

const unitX = 42;
const unitY = 35;
/** In front of all buildings, whatever their depth. */
const TOP_Z_INDEX = 1000;

/** Four arrows around an item that is being placed or moved. */
@manorClass({
  type: ManorMapItemViewType.Point,
  template: R['manor-corePre'].map.mods.movePoint.view.ManorMovePointView,
})
export class ManorMovePointView extends ManorMapOverlay {
  @bind(Node) points!: Node;

  override onReuse(item: ManorMapItem): void {
    this.setLayer(ManorMapViewLayer.Top);
    this.node.zIndex = TOP_Z_INDEX;
    this.root.retainer.echo(() => {
      const { center, width: w, height: h } = item.isoRect;
      this.setPositionFromIso(center);
      this.point('left', -h, -h);
      this.point('right', h, h);
      this.point('down', w, -w);
      this.point('up', -w, w);
    });
  }

  private point(name: string, x: number, y: number): void {
    this.points.getChildByName(name)!.setPosition(x * unitX, y * unitY);
  }
}
