import { bind, Component, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { BloodPack } from './BloodPackDialog.ts';

const UNLIMITED = -1;

/** One pack of blood coins. */
export class BloodPackItem extends Component {
  @bind(Label) text_title!: Label;
  @bind(Label) text_times!: Label;
  @bind(Label) text_price!: Label;
  @bind(Sprite) img_box!: Sprite;
  @bind(Node) btn_buy!: Node;
  /** By the place of the row. */
  img_boxArray: SpriteFrame[] = [];
  _data: BloodPack | null = null;
  _index = 0;
  _buyHandle: ((pack: BloodPack) => void) | null = null;

  override onLoad(): void {
    NodeTool.onClickEnd(this.btn_buy, () => this._data && this._buyHandle?.(this._data), this);
  }

  setIndex(index: number): void {
    this._index = index;
  }

  setBuyHandle(handle: (pack: BloodPack) => void): void {
    this._buyHandle = handle;
  }

  init(pack: BloodPack): void {
    this._data = pack;
    const { coin, xlcoin, maxTimes, surplus } = pack;
    this.text_price.string = calcValueZh(coin);
    this.text_title.string = `${calcValueZh(xlcoin)}血流币`;
    this.text_times.string = `剩余兑换次数: ${maxTimes === UNLIMITED ? '无限' : `${surplus}/${maxTimes}`}`;
    this.img_box.spriteFrame = this.img_boxArray[this._index] ?? null;
    if (surplus === 0) Gray.setAllChilds(this.btn_buy);
  }
}
