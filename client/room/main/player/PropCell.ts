import { bind, bindAll, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnitForRoom } from '#client/src/common/mod/functions/amounts.ts';
import { emojiConfigTable } from '#client/src/generated/EmojiConfigTable/EmojiConfigTable.ts';
import { rData } from '../tableinfo/RData.ts';

const BEANS = 1;
const FRAME = 'expression/';

export type PropRow = NonNullable<ReturnType<typeof emojiConfigTable.get>>;

/** A prop to throw, with its price for this player. */
export class PropCell extends XComponent {
  @bind(Node) img!: Node;
  @bind(Node) nd_super!: Node;
  @bind(Node) nd_lock!: Node;
  @bind(Node) nd_price!: Node;
  @bind(Node) icon_bean!: Node;
  @bind(Node) icon_diamond!: Node;
  @bind(Label) lbl_price!: Label;
  /** Badges of the member cards. */
  @bindAll(Node) nd_badges!: Node[];

  private row: PropRow | null = null;

  show(row: PropRow): void {
    const { type, freeLevel, payType } = row;
    const level = user.uvipp;
    const isOpen = emojiConfigTable.isUnlock(level, type);
    const isFree = freeLevel !== 0 && (!isOpen || level + 1 >= freeLevel);
    const price = isFree ? 0 : (rData.emoticonInfo.get(type) ?? 0);
    this.nd_super.active = row.icon[0] !== '0';
    this.nd_lock.active = !isOpen;
    this.icon_bean.active = price > 0 && payType === BEANS;
    this.icon_diamond.active = price > 0 && payType !== BEANS;
    this.lbl_price.string = price > 0 ? calcCoinUnitForRoom(price) : '免费';
    for (const [i, badge] of this.nd_badges.entries()) badge.active = !isOpen && i === freeLevel - 1;
    void this.loadPicture(row);
  }

  private async loadPicture(row: PropRow): Promise<void> {
    if (this.row === row) return;
    this.row = row;
    const [, name] = row.icon;
    const isFrame = name.startsWith(FRAME);
    const { texture } = R['room-coreAssets'];
    const route = isFrame
      ? texture.expression.expression.intoRes(SpriteFrame, name.slice(FRAME.length))
      : texture.intoRes(SpriteFrame, name);
    const { value } = await this.retainer.load(route);
    if (!this.isValid || this.row !== row) return;
    NodeTool.setSpriteFrame(this.img, value ?? null);
    this.img.scale = isFrame ? 0.7 : 1;
  }
}
