import { bind, instantiate, Node, type Prefab, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ChatExpreItem, type Expression } from './ChatExpreItem.ts';

/** Ids of the packs, which are also those of the heroes' cards. */
const PACKS = [400100, 400200, 400300, 400400, 400500] as const;
const NUMBERS = [1, 2, 3, 4, 5] as const;

/** Page with the packs of expressions. One pack is open at a time. */
export class ChatExpressionPage extends XComponent {
  nd_btnTemp: Prefab | null = null;
  /** One button per pack. Its children are the highlight and "img". */
  @bind(Node) nd_selectArea!: Node;
  @bind(List) comp_expressionList!: List;

  readonly _heroId = PACKS;
  readonly _heroDataMap = new Map<number, Expression[]>();
  _nowSelectIndex = -1;
  _lastSelectIndex = -1;

  private readonly timerFunc = (): void => {
    for (const cell of this.comp_expressionList.content.children) cell.getComponent(ChatExpreItem)?.updateSurplusTime();
  };

  init(): void {
    for (const [i, cid] of PACKS.entries()) {
      const { startTime = 0, endTime = 0 } = user.theCardList.find((card) => card.cid === cid) ?? {};
      this._heroDataMap.set(
        cid,
        NUMBERS.map((index) => ({ cid, index, startTime, endTime })),
      );
      const button = this.nd_selectArea.children[i] ?? this.addButton();
      onTap(button, () => this.onClickPack(i), this);
      void this.loadPicture(button, cid);
    }
  }

  private addButton(): Node {
    const button = instantiate(this.nd_btnTemp!);
    this.nd_selectArea.addChild(button);
    return button;
  }

  private async loadPicture(button: Node, pack: number): Promise<void> {
    const { texture } = R['room-coreAssets'];
    const { value } = await this.retainer.load(texture.expression.intoRes(SpriteFrame, `${pack}`));
    NodeTool.setSpriteFrame(button.getChildByName('img'), value ?? null);
  }

  show(): void {
    this.node.active = true;
    this.openPack(Math.max(0, this._lastSelectIndex));
    this.schedule(this.timerFunc, 1);
    this.timerFunc();
  }

  hide(): void {
    this.unschedule(this.timerFunc);
    this.node.active = false;
  }

  private onClickPack(index: number): void {
    this.openPack(index);
  }

  private openPack(index: number): void {
    if (index === this._nowSelectIndex) return;
    this._nowSelectIndex = this._lastSelectIndex = index;
    for (const [i, button] of this.nd_selectArea.children.entries()) button.children[0]!.active = i === index;
    this.comp_expressionList.numItems = NUMBERS.length;
  }

  onExpreItemRender(cell: Node, position: number): void {
    cell.getComponent(ChatExpreItem)!.initItemData(this._heroDataMap.get(PACKS[this._nowSelectIndex]!)![position]!);
  }
}
