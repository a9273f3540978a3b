import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { plantConfigTable } from '../../generated/PlantConfigTable/PlantConfigTable.ts';
import { growingTime, workTimeText } from '../core/privilege/workTime.ts';

/** A bubble with information about the seed that the player holds. */
export class SeedBubble extends XComponent {
  @bind(Label) lbl_name!: Label;
  @bind(Node) nd_seedInfo!: Node;
  @bind(Label) lbl_price!: Label;
  /** Amount of this crop in the warehouse. */
  @bind(Label) lbl_sum!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_desc!: Label;

  /** Returns true if the farm's level is too low for the seed. */
  show(plantId: number): boolean {
    const crop = plantConfigTable.get(plantId)!;
    const isLocked = (farm.player?.lv ?? 0) < crop.needLevel;
    this.node.active = true;
    this.lbl_name.string = crop.plantName;
    this.nd_seedInfo.active = !isLocked;
    this.lbl_desc.node.active = isLocked;
    this.lbl_desc.string = `需要庄园等级达到${crop.needLevel}级`;
    const [, price] = crop.buy[0] ?? [];
    this.lbl_price.string = `价格：${price ?? '免费'}`;
    const item = crop.harvest[0]?.[0] ?? 0;
    this.lbl_sum.string = `在仓库中：${farm.player?.warehouse.get(item).count ?? 0}`;
    this.lbl_time.string = `生长时间：${workTimeText(growingTime(crop))}`;
    return isLocked;
  }
}
