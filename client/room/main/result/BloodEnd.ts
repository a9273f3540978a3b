import { bind, bindAll, Label, Node, Sprite, type SpriteFrame, tween } from '#engine';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { rData } from '../tableinfo/RData.ts';
import type { SeatResInfo } from '../tableinfo/ResInfo.ts';

const signed = (money: number): string => `${money > 0 ? '+' : money < 0 ? '-' : ''}${calcCoinUnit(Math.abs(money))}`;

/** Final places of a blood game, and what the game brought the player. */
export class BloodEnd extends XComponent {
  won: SpriteFrame | null = null;
  lost: SpriteFrame | null = null;
  /** The player has neither won nor lost. */
  even: SpriteFrame | null = null;
  @bind(Node) nd_glory!: Node;
  @bind(Node) nd_rain!: Node;
  @bind(Sprite) nd_title!: Sprite;
  @bind(Label) lbl_total!: Label;
  /** One node per place, the first place first. */
  @bindAll(Node) nd_places!: Node[];

  /** `seats` begins with the player's own. */
  show(seats: ReadOnly<SeatResInfo[]>): void {
    const total = seats[0]!.changeCoin;
    const hasWon = total > 0;
    this.nd_title.spriteFrame = hasWon ? this.won : total < 0 ? this.lost : this.even;
    this.nd_glory.active = this.nd_rain.active = hasWon;
    this.lbl_total.string = signed(total);
    const places = seats.toSorted((a, b) => a.finishIndex - b.finishIndex);
    for (const [i, place] of this.nd_places.entries()) if (places[i]) this.fill(place, places[i]);
    this.nd_title.node.scale = 0;
    tween(this.nd_title.node).to(0.3, { scale: 1 }, { easing: 'backOut' }).start();
  }

  private fill(place: Node, { name, head, changeCoin }: ReadOnly<SeatResInfo>): void {
    NodeTool.setLabel(place.getChildByName('lbl_name'), rData.getSafeName(name));
    NodeTool.setLabel(place.getChildByName('lbl_money'), signed(changeCoin));
    void showFace(place.find('nd_face/sp_head')!, this.retainer, head);
  }
}
