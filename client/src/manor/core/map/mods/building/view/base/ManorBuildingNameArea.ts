import { bind, Label, type Node as NodeType, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { buildingConfigTable } from '../../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { ManorMapViewLayer } from '../../../../view/ManorMapView.ts';
import { floatScale, manorClass, ManorMapOverlay } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildingViewBase } from './ManorBuildingViewBase.ts';

/** Type id of this view; no building has it. */
const VIEW_TYPE = 20007;
/** Distance from a sign above the roof down to the name. */
const BELOW_SIGN = 62;

/** Shows the name and population of the selected building for a moment. */
@manorClass({ type: VIEW_TYPE, template: R['manor-corePre'].map.mods.building.view.base.ManorBuildingNameArea })
export class ManorBuildingNameArea extends ManorMapOverlay {
  @bind(Label) lbl_name!: Label;
  /** How many people the building adds. `max` marks buildings that only raise the population limit. */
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
