import { Label, Node, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { logger } from '#engine/log.ts';
import { IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';

const log = logger('farm');

/** Debug views for the console: `apc.manorMap.view.debug._showLand()`. */
export class ManorMapDebugView extends ManorMapViewMod {
  /** Shows the numbers of the visible cells. @outside */
  async _showGride(): Promise<void> {
    await this.mark([this.camera!.isoVisibleRect]);
  }

  /** Marks the plots that are not open yet. @outside */
  async _showLand(): Promise<void> {
    const plots = [...this.map.land.unextendedLand.values()];
    log.info(this.map.land.unextendedLand);
    await this.mark(
      plots.map(([m, n, width, height]) =>
        new IsoRect().fromSize(new IsoVec(m, n), { width: width!, height: height! }),
      ),
    );
  }

  private async mark(areas: readonly IsoRect[]): Promise<void> {
    const { value: tile } = await this.retainer.load(R['manor-res'].intoRes(SpriteFrame, 'map/grid'));
    const layer = this.mapView.debug_layer;
    layer.destroyAllChildren();
    for (const area of areas)
      for (const cell of area.cells()) {
        const node = new Node(`${cell.m}:${cell.n}`);
        const { x, y } = this.mapView.convertIsoToMapSpace(new IsoVec(cell.m + 0.5, cell.n + 0.5));
        node.setPosition(x, y);
        node.opacity = 120;
        if (tile) node.addComponent(Sprite, { spriteFrame: tile });
        const text = new Node('label');
        text.addComponent(Label, { string: node.name, fontSize: 26 });
        node.addChild(text);
        layer.addChild(node);
      }
  }
}
