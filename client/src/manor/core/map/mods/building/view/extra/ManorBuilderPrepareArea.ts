import { Node, Sprite, SpriteFrame, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { IsoRect, IsoVec } from '../../../../common/IsometricUtils.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { ManorBuildingExtra } from './ManorBuildingExtra.ts';

const FREE = 0x4cd964;
const TAKEN = 0xff3b30;
/** Opacity of a building on taken cells, so that the red cells behind it are visible. */
const BLOCKED_OPACITY = 150;
/** Height at which the building floats, and the extra height from which it drops in. */
const LIFT = 30;
const DROP = 50;

/** A building that is being placed or moved: floats above its cells, which show where it fits. */
export class ManorBuilderPrepareArea extends ManorBuildingExtra {
  private cells: Node | null = null;
  private conflicts: readonly (IsoRect | IsoVec)[] = [];

  protected override onShow(): void {
    this.view.setLayer(ManorMapViewLayer.Top);
    this.cells = new Node('prepareView');
    this.node.addChild(this.cells, 0);
    // Check again, because the first check ran before there were cells to colour.
    this.root.linkedItem?.checkAttackItem();
    void this.layOut();
    const { buildingView } = this.view;
    stopTweens(buildingView);
    buildingView.y = LIFT + DROP;
    tween(buildingView).to(0.8, { y: LIFT }, { easing: 'backOut' }).start();
    this.view.openBuildImageBlink();
  }

  override hide(): void {
    const { buildingView, buildingImage } = this.view;
    stopTweens(buildingView);
    buildingView.y = 0;
    this.view.closeBuildImageBlink();
    buildingImage.opacity = 255;
    this.cells?.destroy();
    this.cells = null;
    this.conflicts = [];
    this.view.setLayer(ManorMapViewLayer.Item);
  }

  override onPlace(): void {
    void this.layOut();
  }

  private async layOut(): Promise<void> {
    const { value: tile } = await this.retainer.load(R['manor-res'].intoRes(SpriteFrame, 'map/grid'));
    const { linkedItem: item, mapView } = this.root;
    if (!tile || !this.cells || !item || !mapView) return;
    const { width, height, mMin, nMin } = item.isoRect;
    const all = [...item.isoRect.cells()];
    all.forEach((cell, i) => {
      const node = this.cells!.children[i] ?? new Node();
      if (!node.parent) {
        node.addComponent(Sprite, { spriteFrame: tile });
        node.opacity = 170;
        this.cells!.addChild(node);
      }
      const offset = new IsoVec(cell.m - mMin - (width - 1) / 2, cell.n - nMin - (height - 1) / 2);
      const { x, y } = mapView.convertIsoToMapSpace(offset);
      node.setPosition(x, y);
    });
    this.colour(this.conflicts);
  }

  colour(conflicts: readonly (IsoRect | IsoVec)[]): void {
    this.conflicts = conflicts;
    const item = this.root.linkedItem;
    if (!this.cells || !item) return;
    const taken = [...item.isoRect.cells()].map(({ m, n }) => {
      const cell = new IsoRect().fromVec(m, n, m, n);
      return conflicts.some((one) => (one instanceof IsoVec ? cell.contains(one) : cell.intersects(one)));
    });
    this.cells.children.forEach((node, i) => (node.color = taken[i] ? TAKEN : FREE));
    this.view.buildingImage.opacity = taken.includes(true) ? BLOCKED_OPACITY : 255;
  }
}
