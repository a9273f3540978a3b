import { bind, bindAll, Node, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { animalBreedingConfigTable } from '../../../../../../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { ANIMALS } from '../../../../../animal/animations.ts';
import { type Animal, AnimalState } from '../../../../../animal/ManorFarm.ts';
import type { BalloonTip } from '../../../../build_balloon_tooltips/BuildBalloonTooltips.ts';
import { ManorMapRenderable } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** Who looks after the animals. */
const WORKERS: Readonly<Record<number, readonly [figure: string, animation: string]>> = {
  [BuildingID.ChickenFarm]: ['spine/farm/chicken/yangji', 'yangji_03work'],
  [BuildingID.DairyFarm]: ['spine/farm/cattle/yangniu', '03hat-1front'],
  [BuildingID.SheepFarm]: ['spine/farm/sheep/yangyang', '03touch-1F'],
};

/** Nobody tells a visitor how the animals are: he sees them eat. */
const GUESTS: readonly Animal[] = [1, 2, 3].map((pos) => ({ pos, state: AnimalState.EAT, endTime: 0 }));

/** A yard with some of its animals, and what they have given above it. */
export class AnimalFarmBuildingView extends ManorBuildingViewBase {
  @bindAll(Node, 'animals') animals!: Node[];
  @bind(Skeleton, 'worker') worker!: Skeleton;
  private tip: BalloonTip | undefined;

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    const type = this.item?.type ?? 0;
    const [figure = '', work = ''] = WORKERS[type] ?? [];
    void this.animate(this.worker, figure, work);
    retainer.echo(() => this.showAnimals(type));
    retainer.echo(() => {
      const isStill = !this.root.isShowAnimal;
      for (const one of [this.worker, ...this.animals.map((node) => node.getComponent(Skeleton)!)])
        one.paused = isStill;
    });
  }

  override onRecycle(): void {
    super.onRecycle();
    this.hideTip();
    for (const one of [this.worker, ...this.animals.map((node) => node.getComponent(Skeleton)!)]) one.data = null;
  }

  /** What the owner has dressed them in. */
  private get skin(): string {
    return this.owner?.skin.animalSkinOf(this.item?.type ?? 0) ?? 'default';
  }

  private showAnimals(type: number): void {
    const { mMin: posX = 0, nMin: posY = 0 } = this.item?.isoRect ?? {};
    const animals = this.root.isSelfMap ? apc.manorFarm.get({ posX, posY }) : GUESTS;
    this.animals.forEach((node, i) => {
      const animal = animals[i];
      node.active = animal !== undefined;
      node.getComponent(Skeleton)!.skin = this.skin;
      if (animal)
        void this.animate(node.getComponent(Skeleton)!, ANIMALS[type]!.figure, ANIMALS[type]!.play[animal.state]);
    });
    const isReady = animals.some(({ state }) => state === AnimalState.PRODUCE_FINISH);
    if (!isReady) this.hideTip();
    else
      this.tip ??= apc.buildBalloonTooltips?.showTip(
        [animalBreedingConfigTable.get(type)?.harvest[0]?.[0] ?? 0],
        this.node,
        { x: 0, y: this.top * 0.8 },
      );
  }

  private hideTip(): void {
    if (this.tip) apc.buildBalloonTooltips?.hideTip(this.tip.num);
    this.tip = undefined;
  }
}

for (const type of [BuildingID.ChickenFarm, BuildingID.DairyFarm, BuildingID.SheepFarm])
  ManorMapRenderable.registerItem(type, R['manor-corePre'].map.mods.building.view.animal.AnimalFarmBuildingView);
