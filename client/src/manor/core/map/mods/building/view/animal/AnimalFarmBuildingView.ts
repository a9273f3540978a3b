import { bind, bindAll, Skeleton, SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { animalBreedingConfigTable } from '../../../../../../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { ANIMALS } from '../../../../../animal/animations.ts';
import { AnimalState, manorFarm } from '../../../../../animal/ManorFarm.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { ManorMapRenderable } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';
import { EmployeeAnim, WORKERS } from './EmployeeAnim.ts';
import { statesInYard } from './statesInYard.ts';

/** The server doesn't send the animals' states to visitors. */
const GUESTS = [AnimalState.HUNGER, AnimalState.HUNGER, AnimalState.HUNGER] as const;

const CLICKS: Partial<Record<number, keyof typeof BiReportName.reportName>> = {
  [BuildingID.ChickenFarm]: 'manor_chicken_click',
  [BuildingID.DairyFarm]: 'manor_dairy_click',
  [BuildingID.SheepFarm]: 'manor_sheep_click',
};

/** A yard with some of its animals. Finished products float above it. */
export class AnimalFarmBuildingView extends ManorBuildingViewBase {
  @bindAll(Skeleton, 'animals') animals!: Skeleton[];
  @bind(EmployeeAnim, 'worker') worker!: EmployeeAnim;

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    const type = this.item?.type ?? 0;
    void this.dressWorker(type);
    retainer.echo(() => this.showAnimals(type));
    retainer.echo(() => {
      const isStill = !this.root.isShowAnimal;
      for (const animal of this.animals) animal.paused = isStill;
      this.worker.pause(isStill);
    });
  }

  override onRecycle(): void {
    super.onRecycle();
    for (const animal of this.animals) animal.data = null;
    this.worker.hideEmployee();
    this.worker.wear(null);
  }

  override async open(): Promise<unknown> {
    const { item } = this;
    if (!item) return undefined;
    const { type, isoRect: pos } = item;
    BiReportMgr.reportEvent(BiReportName.reportName[CLICKS[type]!]);
    return skipManager.skip(SkipID.FarmDialog, { farmType: type, pos, itemView: item });
  }

  private async dressWorker(type: number): Promise<void> {
    const { value } = await this.root.retainer.load(R['manor-res'].intoRes(SkeletonData, WORKERS[type]!.figure));
    if (value && this.isValid && this.item?.type === type) this.worker.wear(value);
  }

  /** The skin that the owner chose for the animals. */
  private get skin(): string {
    return this.owner?.skin.animalSkinOf(this.item?.type ?? 0) ?? 'default';
  }

  /** Animals only show in a finished building, and not while it is being moved. */
  private get states(): readonly AnimalState[] {
    const { state, isoRect } = this.item ?? {};
    if (state !== ManorMapItemState.Idle || !isoRect) return [];
    if (!this.root.isSelfMap) return GUESTS;
    return manorFarm.get({ posX: isoRect.mMin, posY: isoRect.nMin }).map((animal) => animal.state);
  }

  private showAnimals(type: number): void {
    const { states, skin } = this;
    const shown = statesInYard(states, this.animals.length);
    this.animals.forEach((animal, i) => {
      const state = shown[i];
      animal.node.active = state !== undefined;
      animal.skin = skin;
      if (state) void this.animate(animal, ANIMALS[type]!.figure, ANIMALS[type]!.acts[state]);
    });
    if (states.length > 0) this.worker.renderEmployee(type, states.includes(AnimalState.EAT));
    else this.worker.hideEmployee();
    const isReady = states.includes(AnimalState.PRODUCE_FINISH);
    this.showBalloon(isReady ? [animalBreedingConfigTable.get(type)?.harvest[0]?.[0] ?? 0] : []);
  }
}

for (const type of [BuildingID.ChickenFarm, BuildingID.DairyFarm, BuildingID.SheepFarm])
  ManorMapRenderable.registerItem(type, R['manor-corePre'].map.mods.building.view.animal.AnimalFarmBuildingView);
