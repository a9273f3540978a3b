import { bind, Label, Node } from '#engine';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { DressUpConfig } from './DressUpConfig.ts';
import { showCardFace } from './showCardFace.ts';
import { type SkinRecord, SkinState } from './skinRecords.ts';

const ROOM = 104;
/** Background colours of items that the player doesn't own yet, and of owned ones. */
const GROUND = { locked: 0xe4e5e8, own: 0xffecc4 } as const;

/** An item in the wardrobe. */
export class DressUpItem extends XComponent {
  @bind(Node) node_skin!: Node;
  @bind(Node) nd_pokerface!: Node;
  @bind(Node) nd_ground!: Node;
  @bind(Node) node_sel!: Node;
  @bind(Node) nd_locked!: Node;
  @bind(Node) nd_worn!: Node;
  @bind(Node) nd_timeTag!: Node;
  @bind(Label) lab_title!: Label;
  index = 0;
  private shown = '';

  setIndex(index: number): void {
    this.index = index;
  }

  initData(record: SkinRecord, select: (index: number) => void, selected: number, tell: (tag: Node) => void): void {
    const { type, skinId, state, endTime, title } = record;
    this.lab_title.string = title;
    this.nd_timeTag.active = endTime > serverSeconds();
    this.nd_locked.active = state === SkinState.locked;
    this.nd_worn.active = state === SkinState.worn;
    this.markSelected(selected);
    onTap(this.nd_timeTag, () => tell(this.nd_timeTag));
    const { index } = this;
    onTap(this.node, () => select(index));
    this.showPicture(type, skinId);
    this.nd_ground.color = state === SkinState.locked ? GROUND.locked : GROUND.own;
  }

  private showPicture(type: number, id: number): void {
    const isFace = type === GoodKind.PokerFace;
    this.node_skin.active = !isFace;
    this.nd_pokerface.active = isFace;
    const shown = `${type} ${id}`;
    if (shown === this.shown) return;
    this.shown = shown;
    if (isFace) void showCardFace(this.nd_pokerface, id, this.retainer);
    else
      DressUpConfig.loadDress(this.node_skin, type, id, this.retainer, () => DressUpConfig.fit(this.node_skin, ROOM));
  }

  markSelected(selected: number): void {
    this.node_sel.active = this.index === selected;
  }
}
