import { bind, Label, Node, Skeleton, type SkeletonData, stopTweens, tween } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeMS } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import { animalBuyConfigTable } from '../../generated/AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { act, ANIMALS, perform } from '../core/animal/animations.ts';
import { type Animal, AnimalState } from '../core/animal/ManorFarm.ts';

const BUTTONS: Partial<Record<AnimalState, string>> = {
  [AnimalState.HUNGER]: '喂养',
  [AnimalState.EAT]: '加速',
  [AnimalState.PRODUCE_FINISH]: '收取',
};
/** Opacity of the next animal while it isn't bought. */
const FADED_OPACITY = 110;
const RISE = { seconds: 0.8, by: 80 };

/** A trough with an animal, or with the next animal to buy. */
export class TankItem extends XComponent {
  @bind(Node) click!: Node;
  @bind(Skeleton, 'animal') sk_animal!: Skeleton;
  @bind(Node) nd_lock!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_act!: Node;
  @bind(Node) nd_price!: Node;
  @bind(Label) lbl_gold!: Label;
  @bind(Node) lbl_tips!: Node;
  /** Undefined if the animal isn't bought. */
  Animal: Animal | undefined;
  /** Number of the trough, from 1. */
  buyId = 0;
  private farmType = 0;
  /** An animation started by a tap is playing, and overrides that of the state. */
  private isPlaying = false;

  init(farmType: number, buyId: number, animal: Animal | undefined): void {
    this.farmType = farmType;
    this.buyId = buyId;
    this.Animal = animal;
    this.refreshUI();
  }

  /** Sets the skeleton, which loads after the trough is shown. */
  wear(figure: SkeletonData): void {
    this.sk_animal.data = figure;
    if (this.node.active) this.refreshUI();
  }

  /** Seconds until the product is ready. */
  get surplusTime(): number {
    const { endTime = 0, state } = this.Animal ?? {};
    return state === AnimalState.EAT ? Math.max(0, endTime - (farm.manor?.serverTime ?? 0)) : 0;
  }

  refreshUI(): void {
    const { Animal: animal, sk_animal: figure } = this;
    const [price = 0] = animal ? [] : [this.price];
    const text = animal ? BUTTONS[animal.state] : '购买';
    this.btn_act.active = text !== undefined;
    NodeTool.setLabelForChild(this.btn_act, text ?? '');
    this.nd_price.active = price > 0;
    this.lbl_gold.string = String(price);
    this.lbl_gold.node.color = price > (farm.player?.warehouse.Gold ?? 0) ? SHORT : INK.main;
    this.count();
    figure.node.opacity = animal ? 255 : FADED_OPACITY;
    figure.paused = !animal;
    if (!figure.data || this.isPlaying) return;
    figure.skin = farm.player!.skin.animalSkinOf(this.farmType);
    act(figure, ANIMALS[this.farmType]!.acts[animal?.state ?? AnimalState.HUNGER]);
  }

  private get price(): number {
    return animalBuyConfigTable.getAnimInfoByType(this.farmType)[this.buyId - 1]?.price[0]?.[1] ?? 0;
  }

  count(): void {
    this.nd_lock.active = this.Animal?.state === AnimalState.EAT;
    this.lbl_time.string = secondTimestamp2TimeMS(this.surplusTime);
  }

  /** Shows that the animal is hungry. */
  complain(): void {
    const node = this.lbl_tips;
    if (node.active) return;
    const { y } = node;
    node.active = true;
    tween(node)
      .to(RISE.seconds, { y: y + RISE.by })
      .call(() => {
        node.active = false;
        node.y = y;
      })
      .start();
  }

  /** A sheep shakes itself before it is shorn. */
  touched(): Promise<void> {
    return this.play(ANIMALS[this.farmType]!.touched);
  }

  async harvest(): Promise<void> {
    await this.play(ANIMALS[this.farmType]!.gives);
  }

  private async play(movement: string | undefined): Promise<void> {
    if (!movement || !this.sk_animal.data || this.isPlaying) return;
    this.isPlaying = true;
    await perform(this.sk_animal, movement);
    this.isPlaying = false;
    if (this.isValid) this.refreshUI();
  }

  override onDestroy(): void {
    stopTweens(this.lbl_tips);
    super.onDestroy();
  }
}
