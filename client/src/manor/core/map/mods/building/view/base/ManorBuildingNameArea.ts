import { bind, Label, type Node as NodeType, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { buildingConfigTable } from '../../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { floatScale, manorClass, ManorMapOverlay } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildingViewBase } from './ManorBuildingViewBase.ts';

/** The view's kind; it shows no thing of the map. */
const NAME = 20007;
/** From what floats above a roof down to the name. */
const BELOW_SIGN = 62;

/** Says for a moment what was chosen, and who lives there. */
@manorClass({ type: NAME, template: R['manor-corePre'].map.mods.building.view.base.ManorBuildingNameArea })
export class ManorBuildingNameArea extends ManorMapOverlay {
  @bind(Label) lbl_name!: Label;
  /** How many the building brings, and whether it only makes room for them. */
  @bind(Node) nd_people!: NodeType;
  @bind(Label) lbl_people!: Label;
  @bind(Node) max!: NodeType;

  override onReuse(building: ManorBuildingViewBase): void {
    const { item, node, top, root } = building;
    const row = buildingConfigTable.getBuildDataByType(item?.type ?? 0);
    const { population = -1, populationCeiling = -1 } = row ?? {};
    this.lbl_name.string = row?.name ?? '土地';
    this.nd_people.active = population > 0 || populationCeiling > 0;
    this.max.active = populationCeiling > 0;
    this.lbl_people.string = `+${Math.max(population, populationCeiling)}`;
    this.setLayer(ManorMapViewLayer.Float);
    this.setPosition({ x: node.x, y: node.y + (root.sign ? root.sign.y - BELOW_SIGN : top) });
    this.onMapScaleChange();
    this.onMapScaleChangeEvent();
    stopTweens(this.node);
    this.node.opacity = 0;
    tween(this.node)
      .to(0.2, { opacity: 255 })
      .delay(2)
      .to(0.2, { opacity: 0 })
      .call(() => this.root.renderer?.removeItem(this.root))
      .start();
  }

  override onMapScaleChange(): void {
    this.node.scale = floatScale(this.root.camera!.scale, 1, 1.2);
  }

  override onRecycle(): void {
    stopTweens(this.node);
  }
}
