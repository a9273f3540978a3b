import { bind, Label, Node } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { stepWhileHeld } from '../../common/stepWhileHeld.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { type Group, manorAddSpeedHelper, type ManorAddSpeedHelper } from './ManorAddSpeedHelper.ts';

const PICTURE_SIZE = 104;

/** A product in the list: whether to speed it up, and how many of it. */
export class ManorAddSpeedProduceItem extends XComponent {
  @bind(Node) nd_pick!: Node;
  @bind(Node) nd_chosen!: Node;
  @bind(Node) checkmark!: Node;
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_making!: Label;
  @bind(Label) lbl_count!: Label;
  @bind(Node) btn_minus!: Node;
  @bind(Node) btn_plus!: Node;
  private group!: Group;
  private picture = 0;

  private get helper(): ManorAddSpeedHelper {
    return manorAddSpeedHelper;
  }

  override onLoad(): void {
    const pick = (): void => {
      this.helper.changeSelect(this.group, { isChosen: !this.helper.getSelectInfo(this.group).isChosen });
    };
    onTap(this.nd_pick, pick, this);
    stepWhileHeld(this, this.btn_minus, () => this.step(-1));
    stepWhileHeld(this, this.btn_plus, () => this.step(1));
  }

  private step(by: number): void {
    playClickAudio();
    this.helper.changeSelect(this.group, { count: this.helper.getSelectInfo(this.group).count + by });
  }

  init(group: Group): void {
    this.group = group;
    const { isChosen, count } = this.helper.getSelectInfo(group);
    const [item, each] = this.helper.goodsOf(group);
    const all = group.producers.length;
    if (this.picture !== item) showGood(this.sp_icon, { id: item }, this.retainer, PICTURE_SIZE);
    this.picture = item;
    this.nd_chosen.active = this.checkmark.active = isChosen;
    this.lbl_name.string = warehouseConfigTable.get(item)?.name ?? '';
    this.lbl_making.string = `生产中:${all * each}`;
    this.lbl_count.string = String(count * each);
    this.btn_minus.getComponent(Button)!.disable = count <= 1;
    this.btn_plus.getComponent(Button)!.disable = count >= all;
  }
}
