import { bind, Component, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { RevivalPack } from './BloodRevivalPacksDialog.ts';

/** One way back into the blood game. */
export class BloodRevivalPackItem extends Component {
  @bind(Label) text_title!: Label;
  @bind(Label) text_discount!: Label;
  @bind(Label) text_coinNum!: Label;
  @bind(Label) text_price!: Label;
  @bind(Sprite) img_box!: Sprite;
  @bind(Node) btn_buy!: Node;
  /** By the place of the row. */
  img_boxArray: SpriteFrame[] = [];
  _data: RevivalPack | null = null;
  _index = 0;
  _buyHandle: ((pack: RevivalPack) => void) | null = null;

  override onLoad(): void {
    NodeTool.onClickEnd(this.btn_buy, () => this._data && this._buyHandle?.(this._data), this);
  }

  setIndex(index: number): void {
    this._index = index;
  }

  setBuyHandle(handle: (pack: RevivalPack) => void): void {
    this._buyHandle = handle;
  }

  init(pack: RevivalPack): void {
    this._data = pack;
    this.text_price.string = calcValueZh(pack.diamond);
    this.text_coinNum.string = `${calcValueZh(pack.xlcoin)}血流币`;
    this.text_discount.string = pack.rate;
    this.img_box.spriteFrame = this.img_boxArray[this._index] ?? null;
  }
}
