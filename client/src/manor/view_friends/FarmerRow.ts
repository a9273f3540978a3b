import { bind, Label, type TouchEvent } from '#engine';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FarmerFace } from './FarmerFace.ts';

/** Base class of rows that show another farmer. */
export abstract class FarmerRow extends XComponent {
  @bind(FarmerFace) face!: FarmerFace;
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_name!: Label;

  private readonly taps = new TapGuard();

  protected showFarmer(farmer: FriendRecord['uInfo'], borderId?: number): void {
    if (!farmer) return;
    this.face.show({ head: farmer.head, ...(borderId && { borderId }) });
    this.lbl_level.string = `${farmer.manorLevel}级`;
    this.lbl_name.string = farmer.manorName;
  }

  /** Runs one action of the row at a time. Pass `tap` if the row may show another farmer afterwards. */
  protected async once(work: () => Promise<void>, tap?: TouchEvent): Promise<void> {
    await this.taps.run(work, tap);
  }
}
