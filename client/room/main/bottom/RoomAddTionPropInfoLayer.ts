import { bind } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { RoomAddTionPropInfoItem as Slot } from './RoomAddTionPropInfoItem.ts';

/** Slots beyond this number hide when the bar changes. */
const ALWAYS_SHOWN = 3;

/** Row of the player's props for the table. */
export class RoomAddTionPropInfoLayer extends XComponent {
  @bind(Slot) btn_cardRecord!: Slot;
  @bind(Slot) btn_lookPoker!: Slot;
  @bind(Slot) btn_superDouble!: Slot;
  @bind(Slot) btn_titleAdd!: Slot;

  private get slots(): Slot[] {
    return [this.btn_cardRecord, this.btn_lookPoker, this.btn_superDouble, this.btn_titleAdd];
  }

  override start(): void {
    this.btn_titleAdd.node.active = false;
    this.btn_superDouble.node.active = !isFriendGame(rData.gamePattern);
    this.node.layout?.updateLayout();
  }

  updateAllBtn(): void {
    const isFriend = isFriendGame(rData.gamePattern);
    this.btn_cardRecord.runInit(isFriend ? 'friendCardRecord' : 'count_cardRecord');
    this.btn_lookPoker.runInit(isFriend ? 'friendFirstLook' : 'count_firstlook');
    this.btn_superDouble.runInit(isFriend ? 'friendSuperDouble' : 'count_supermulitiple');
    this.btn_titleAdd.runInit('count_propdouble');
  }

  onChange(_state: number): void {
    for (const { node } of this.slots.slice(ALWAYS_SHOWN)) node.active = false;
    this.node.layout?.updateLayout();
  }

  /** @outside */
  getHaveUse(): boolean {
    return this.slots.slice(1).some((slot) => slot.getIsCanUse());
  }
}
