import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RoomDeskInfoCrl: typeof RoomDeskInfoCrl;
  }
}

/** The blood game shows its information lower on the table. */
const BLOOD_SHIFT = 30;

/** Chooses between two layouts of the table's information. */
export class RoomDeskInfoCrl extends XComponent {
  @bind(Node) nd_old!: Node;
  @bind(Node) nd_new!: Node;

  override start(): void {
    this.nd_old.active = true;
    this.nd_new.active = false;
    const { widget } = this.nd_old;
    if (!widget || !rData.cardGame.paysDuringHand) return;
    widget.bottom = (widget.bottom ?? 0) - BLOOD_SHIFT;
    widget.top = (widget.top ?? 0) + BLOOD_SHIFT;
  }
}

apc.defineVar('RoomDeskInfoCrl', RoomDeskInfoCrl);
