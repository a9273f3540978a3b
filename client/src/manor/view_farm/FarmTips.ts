import { bind, Label, Node, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { watchVideo } from '../../common/watchVideo.ts';
import { animalBreedingConfigTable } from '../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { SpeedType } from '../core/freeSpeed/ManorFreeSpeed.ts';
import { feedingTime, workTimeText } from '../core/privilege/workTime.ts';
import type { TankItem } from './TankItem.ts';

export enum FarmTipType {
  Animal,
  FODDER,
}

export interface SpeedUp {
  isFree?: boolean;
  watchVideo?: boolean;
}

/** A tip about the fodder, or about an eating animal with its product, remaining time and speed-ups. */
export class FarmTips extends XComponent {
  @bind(Node) nd_mask!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Label) lbl_num!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) lbl_hint!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Node) sp_gold!: Node;
  @bind(Label) lbl_price!: Label;
  @bind(Node) panel_speed!: Node;
  @bind(Node) btn_video!: Node;
  @bind(Node) btn_gold!: Node;
  /** The trough that the tip belongs to. */
  tank: TankItem | undefined;
  /** Resolves to true if the animal was sped up. */
  speedUp!: (tank: TankItem, how: SpeedUp) => Promise<boolean>;
  /** Shared with the dialog, so that the second tap of a double tap doesn't close the tip that the first one opened. */
  taps!: TapGuard;
  private isFree = false;
  private isVideo = false;

  override onLoad(): void {
    NodeTool.onTouchEnd(this.nd_mask, (tap) => void this.taps.run(() => Promise.resolve(this.hide()), tap), this);
    // Ignores the second tap of a double tap, which would choose between video and gold.
    const tap = (button: Node, work: () => Promise<void> | undefined): void =>
      onTap(button, async (event) => (await this.taps.run(() => Promise.resolve(true), event)) && work(), this);
    tap(this.btn_buy, () => this.choose());
    tap(this.btn_video, () => this.byVideo());
    tap(this.btn_gold, () => this.ask({}));
    this.schedule(() => this.count(), 0.5);
  }

  initFodder(type: FarmTipType, farmType: number, tank?: TankItem): void {
    const row = animalBreedingConfigTable.get(farmType)!;
    const [feed] = row.feedCost[0]!;
    const [product, count] = row.harvest[0]!;
    const isAnimal = type === FarmTipType.Animal;
    this.tank = tank;
    this.node.active = true;
    this.nd_mask.active = this.btn_buy.active = isAnimal;
    this.lbl_hint.active = !isAnimal;
    this.panel_speed.active = false;
    this.lbl_name.string = isAnimal ? '你将获得:' : (warehouseConfigTable.get(feed)?.name ?? '');
    this.lbl_num.string = `x${count}`;
    this.lbl_time.string = workTimeText(feedingTime(row));
    void this.retainer.load(R.common.intoRes(SpriteFrame, `public/items/${product}`)).then(({ value }) => {
      if (value && this.isValid) this.sp_icon.spriteFrame = value;
    });
    if (tank) this.offer(farmType, row.freeAcceleration, tank);
  }

  private offer(farmType: number, freeOnes: number, tank: TankItem): void {
    const speedUps = farm.player!.manorFreeSpeed;
    const videos = speedUps.getUseCntByVideo();
    const price = miscellaneousConfigTable.priceOfTime(tank.surplusTime);
    this.isFree = speedUps.getUseCntByType(SpeedType.Farm, farmType) < freeOnes;
    this.isVideo = videos > 0;
    this.sp_gold.active = !this.isFree && !this.isVideo;
    this.lbl_price.string = this.isFree ? '免费' : this.isVideo ? '加速' : String(price);
    NodeTool.setLabelForChild(this.btn_video, `${videos}/${speedUps.getMaxCntByType(SpeedType.Video, 1)}`);
    NodeTool.setLabelForChild(this.btn_gold, price);
    this.count();
  }

  private count(): void {
    const { tank } = this;
    if (!tank) return;
    if (tank.surplusTime === 0) this.hide();
    else this.lbl_time.string = secondTimestamp2TimeMS(tank.surplusTime);
  }

  hide(): void {
    this.tank = undefined;
    this.node.active = false;
  }

  private choose(): Promise<void> | undefined {
    if (this.isFree) return this.ask({ isFree: true });
    if (!this.isVideo) return this.ask({});
    this.btn_buy.active = false;
    this.panel_speed.active = true;
    return undefined;
  }

  private async byVideo(): Promise<void> {
    const { tank } = this;
    if ((await watchVideo()) === null || !this.isValid || tank !== this.tank) return;
    await this.ask({ watchVideo: true });
  }

  private async ask(how: SpeedUp): Promise<void> {
    const { tank } = this;
    if (!tank || !(await this.speedUp(tank, how)) || !this.isValid) return;
    if (how.watchVideo) toast.show('成功加速五分钟!');
    if (tank === this.tank) this.hide();
  }
}
