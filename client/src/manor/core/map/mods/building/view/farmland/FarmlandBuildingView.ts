import { bind, SkeletonData, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { CoinType } from '../../../../../../../framework/view/flycoin/CoinType.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { plantConfigTable } from '../../../../../../../generated/PlantConfigTable/PlantConfigTable.ts';
import { Hint } from '../../../../../../hint/Hint.ts';
import { listType, PlantView } from '../../../../../../view_plant/PlantView.ts';
import { ManorAudioID } from '../../../../../audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { askForRoom } from '../../../../../warehouse/askForRoom.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { flyFrom } from '../../../builder/ManorBuildManager.ts';
import { type FarmlandBuilding, FarmlandType, HARVEST, NO_ROOM } from '../../src/farmland/FarmlandBuilding.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';
import { FarmlandFigure } from './FarmlandFigure.ts';

/** Default clothes, which have no skeleton of their own. */
const PLAIN = 21101;
const RETRY_SECONDS = 2;

/**
 * A field with its crop. The farmer works on it while the crop grows. Seeds and the sickle call `changeUI` when they touch
 * it.
 */
@manorClass({
  type: BuildingID.Farmland,
  template: R['manor-corePre'].map.mods.building.view.farmland.FarmlandBuildingView,
})
export class FarmlandBuildingView extends ManorBuildingViewBase {
  @bind(Sprite) sp_plant!: Sprite;
  @bind(FarmlandFigure) figure!: FarmlandFigure;

  get farmlandItem(): FarmlandBuilding | null {
    return this.item as FarmlandBuilding | null;
  }

  /** A tall crop counts too, so that a tap on it selects the field. */
  override get top(): number {
    const { node, spriteFrame } = this.sp_plant;
    const { y, height } = spriteFrame?.trimmed ?? { y: 0, height: 0 };
    return Math.max(super.top, node.y + y + height);
  }

  override onReuse(): void {
    super.onReuse();
    this.sp_plant.spriteFrame = null;
    void this.changeSeedSP();
    this.root.retainer.echo(() => void this.dress(this.owner?.skin.getUsingRole()?.id));
    this.root.retainer.echo(() => {
      this.figure.pause(!this.root.isShowAnimal);
      this.showFigure();
    });
  }

  protected override face(side: 1 | -1): void {
    super.face(side);
    this.sp_plant.node.scaleX = side;
  }

  /** Shows the farmer in the current skin. */
  private async dress(skin = PLAIN): Promise<void> {
    const { farm } = R['manor-res'].spine;
    const route = skin === PLAIN ? farm.figure.tian : R['manor-res'].intoRes(SkeletonData, `spine/farm/farmer/${skin}`);
    const { value } = await this.root.retainer.load(route);
    if (value && this.isValid && this.item && skin === (this.owner?.skin.getUsingRole()?.id ?? PLAIN))
      this.figure.wear(value);
  }

  private showFigure(): void {
    const isGrowing = this.farmlandItem?.nowState === FarmlandType.Planting;
    const isHeld = this.item?.state === ManorMapItemState.Moving;
    this.controlFigure(isGrowing && !isHeld);
  }

  controlFigure(visible: boolean): void {
    if (visible) this.figure.showFigure();
    else this.figure.hideFigure();
  }

  /** Shows the crop in its current stage. */
  async changeSeedSP(): Promise<void> {
    const item = this.farmlandItem;
    const seedId = item?.nowPlant?.seedId;
    const stage = seedId ? item!.getPlantState() : null;
    this.showFigure();
    if (!seedId || !stage) {
      this.sp_plant.spriteFrame = null;
      return;
    }
    const route = R['manor-res'].intoRes(SpriteFrame, `farmland/${seedId}.${stage}`);
    const { value } = await this.root.retainer.load(route);
    const isStill = item === this.farmlandItem && item?.nowPlant?.seedId === seedId && item.nowPlantState === stage;
    if (value && this.isValid && isStill) this.sp_plant.spriteFrame = value;
  }

  /** Opens the seeds for an empty field or the sickle for a ripe one. A second tap on a ripe field harvests it. */
  override async open(): Promise<void> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_farmland_click);
    const { node: targetFarmland, input } = this.root;
    const state = this.farmlandItem?.nowState;
    if (state === FarmlandType.Planting) {
      input?.cancelSelectByBuilding();
      return;
    }
    const panel = ui.get(PlantView);
    const type = state === FarmlandType.Harvested ? listType.TOOL : listType.SEED;
    if (!panel) await skipManager.skip(SkipID.PlantView, { type, targetFarmland });
    else if (type === listType.TOOL && panel.selectFarmland === targetFarmland && panel.plantViewType === type) {
      await this.changeUI(HARVEST);
      input?.cancelSelectByBuilding();
    } else panel.change(type, targetFarmland);
  }

  /** True if the seed can be sown here, or the sickle can harvest here. */
  hasUseFor(seed: number): boolean {
    const wanted = seed === HARVEST ? FarmlandType.Harvested : FarmlandType.Leisure;
    const { isBusy, nowState } = this.farmlandItem ?? {};
    return !isBusy && nowState === wanted;
  }

  /** Sows or harvests the field. Returns true on success. */
  async changeUI(seed: number): Promise<boolean> {
    const item = this.farmlandItem;
    const mode = farm.player?.plantInfo.isPlantMode;
    if (!item || !mode?.value || !this.hasUseFor(seed)) return false;
    const isHarvest = seed === HARVEST;
    item.isBusy = true;
    const done = isHarvest ? await item.commandHarvestRequest() : await item.commandPlantingRequest(seed);
    if (!done.ok) {
      if (isHarvest && done.code === NO_ROOM) askForRoom();
      else toast.show(done.err);
      mode.value = false;
      item.retainer.scheduleOnce(() => (item.isBusy = false), RETRY_SECONDS);
      return false;
    }
    item.isBusy = false;
    if (isHarvest) await this.harvest(done.value as number);
    else this.sown(item);
    return true;
  }

  private sown(item: FarmlandBuilding): void {
    this.root.input?.cancelSelectObj();
    farm.manor?.audio.playManorAudio(ManorAudioID.Plant);
    item.openClock();
  }

  /** Animates the crop's way to the warehouse, after any kind of harvest. */
  async harvest(seedId: number): Promise<void> {
    const item = this.farmlandItem;
    this.root.input?.cancelSelectObj();
    farm.manor?.audio.playManorAudio(ManorAudioID.PlantOver);
    if (item) await this.playHarvestAnimation(item, seedId);
  }

  private async playHarvestAnimation(item: FarmlandBuilding, seedId: number): Promise<void> {
    const crop = plantConfigTable.get(seedId);
    if (!crop) return;
    flyFrom(item, CoinType.ManorExperience, crop.manorExp);
    const goodsPos = this.node.toWorld();
    await Hint.show({ goodsId: crop.harvest[0]?.[0] ?? 0, goodsPos, goodsNum: 1 });
  }
}
