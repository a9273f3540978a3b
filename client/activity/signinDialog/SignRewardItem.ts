import { bind, instantiate, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { type Good, showGood } from '#client/src/common/showGood.ts';
import { SignState } from './month.ts';

export interface SignDay {
  day: number;
  /** 1: Monday. */
  week: number;
  reward: Good[];
  selec: boolean;
  signState: SignState;
}

export const WEEK_DAYS = ['', '周一', '周二', '周三', '周四', '周五', '周六', '周日'] as const;
const SATURDAY = 6;
/** Up to so many rewards have fixed positions. More of them scroll. */
const FIXED = 4;
/** Positions for each number of rewards. */
const PLACES: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [],
  [[0, 0]],
  [[-35, 0], [35, 0]],
  [[-35, 36], [35, 36], [0, -36]],
  [[-35, 36], [35, 36], [-35, -36], [35, -36]],
]; // prettier-ignore

/** A day of the sign-in calendar. */
export class SignRewardItem extends XComponent {
  @bind(Sprite) bg!: Sprite;
  @bind(Label) lbl_week!: Label;
  @bind(Label) lbl_day!: Label;
  @bind(Node) tag_today!: Node;
  @bind(Node) tag_tomoroow!: Node;
  @bind(Node) lbl_got!: Node;
  @bind(Node) btn_fillSign!: Node;
  @bind(List) itemList!: List;
  @bind(Node) itemLayout!: Node;
  @bind(Node, 'item') item!: Node;
  /** Backgrounds for today, weekdays and the weekend. */
  bgSpList: SpriteFrame[] = [];
  _data!: SignDay;
  fillSignCb: ((day: SignDay) => void) | null = null;

  override onLoad(): void {
    this.item.active = false;
    onTap(this.btn_fillSign, () => this.fillSignCb?.(this._data), this);
  }

  InitUI(data: SignDay, today: number, fillSignCb: (day: SignDay) => void): void {
    this._data = data;
    this.fillSignCb = fillSignCb;
    const { day, week, signState } = data;
    const isToday = day === today;
    this.bg.spriteFrame = this.bgSpList[isToday ? 0 : week >= SATURDAY ? 2 : 1] ?? null;
    this.lbl_week.string = WEEK_DAYS[week]!;
    this.lbl_day.string = String(day);
    this.tag_today.active = isToday;
    this.tag_tomoroow.active = day === today + 1;
    this.lbl_got.active = signState === SignState.Signed && !isToday;
    this.btn_fillSign.active = signState === SignState.Missed;
    this.renderRewards();
  }

  private renderRewards(): void {
    const { length } = this._data.reward;
    this.itemList.node.active = length > FIXED;
    this.itemLayout.active = length <= FIXED;
    if (length > FIXED) this.itemList.numItems = length;
    else this.renderItemLayout();
  }

  renderItemLayout(): void {
    const { reward } = this._data;
    for (let count = this.itemLayout.children.length; count < reward.length; count++) {
      this.itemLayout.addChild(instantiate(this.item));
    }
    this.itemLayout.children.forEach((cell, index) => {
      cell.active = index < reward.length;
      if (!cell.active) return;
      const [x, y] = PLACES[reward.length]![index]!;
      cell.setPosition(x, y);
      this.onRewardListRender(cell, index);
    });
  }

  onRewardListRender(cell: Node, index: number): void {
    showGood(cell, this._data.reward[index]!, this.retainer);
    NodeTool.setActivity(cell.getChildByName('icon_get'), this._data.signState === SignState.Signed);
  }
}
