import { bind, instantiate, Label, Node, ScrollView } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, showGood } from '#client/src/common/showGood.ts';
import { hasVideosLeft, makeUpByVideo, makeUpForDiamonds, type Outcome } from './makeUp.ts';
import { SignState } from './month.ts';
import { type SignDay, WEEK_DAYS } from './SignRewardItem.ts';

export interface SelectData {
  supplementInfo: number[];
  data: SignDay;
  /** The price of a day in diamonds. */
  BaseConsume: { cnt: number }[];
  fillSignCb(day: number): void;
  fillSignFreeCb(day: number): void;
  selectRefreshCb(): void;
  selectFreeRefreshCb(): void;
  /** Closes the list. */
  close(): void;
}

/** A missed day in the list. */
export class SignInSelectItem extends XComponent {
  @bind(Label) lbl_day!: Label;
  @bind(Label) lbl_week!: Label;
  @bind(Label) lbl_cost!: Label;
  @bind(ScrollView) itemList!: ScrollView;
  @bind(Node) btn_vedofillSign!: Node;
  @bind(Node) btn_fillSign!: Node;
  @bind(Node) lbl_got!: Node;
  @bind(Node) item!: Node;
  @bind(Node) item_big!: Node;
  data!: SignDay;
  itemData!: SelectData;
  isAlreadyClick = false;

  override onLoad(): void {
    this.item.active = this.item_big.active = false;
    onTap(this.btn_fillSign, () => this.onClickFillSign(), this);
    onTap(this.btn_vedofillSign, () => this.onClickVedoFillSign(), this);
  }

  InitUI(itemData: SelectData): void {
    this.itemData = itemData;
    this.data = itemData.data;
    const { day, week, signState } = this.data;
    const isSigned = signState === SignState.Signed;
    this.lbl_day.string = String(day);
    this.lbl_week.string = WEEK_DAYS[week]!;
    this.lbl_cost.string = String(this.price);
    const withVideo = hasVideosLeft(itemData.supplementInfo);
    this.btn_vedofillSign.active = !isSigned && withVideo;
    this.btn_fillSign.active = !isSigned;
    this.btn_vedofillSign.y = -109;
    this.btn_fillSign.y = withVideo ? -161 : -134;
    this.lbl_got.active = isSigned;
    this.renderRewards(isSigned);
  }

  private get price(): number {
    return Number(this.itemData.BaseConsume[0]?.cnt);
  }

  private renderRewards(isSigned: boolean): void {
    const { content } = this.itemList;
    content.destroyAllChildren();
    this.data.reward.forEach((good, index) => {
      const cell = instantiate(index === 0 ? this.item_big : this.item);
      cell.active = true;
      content.addChild(cell);
      showGood(cell, good, this.retainer);
      explainOnTap(cell, good);
      NodeTool.setActivity(cell.getChildByName('icon_get'), isSigned);
    });
  }

  /** Makes up the day that was tapped. When the reply arrives, the row may show another day. */
  private async makeUp(way: () => Promise<Outcome>, onDone: (day: number) => void, refresh: () => void): Promise<void> {
    if (this.isAlreadyClick) return;
    this.isAlreadyClick = true;
    const { day } = this.data;
    const outcome = await way();
    this.isAlreadyClick = false;
    if (outcome !== 'done') return;
    onDone(day);
    refresh();
  }

  onClickFillSign(): Promise<void> {
    const { data, itemData } = this;
    // Closes the list when the player goes to the shop.
    const closeList = (): void => itemData.close();
    return this.makeUp(
      () => makeUpForDiamonds(data, this.price, closeList),
      itemData.fillSignCb,
      itemData.selectRefreshCb,
    );
  }

  onClickVedoFillSign(): Promise<void> {
    const { data, itemData } = this;
    return this.makeUp(
      () => makeUpByVideo(data, itemData.supplementInfo),
      itemData.fillSignFreeCb,
      itemData.selectFreeRefreshCb,
    );
  }
}
