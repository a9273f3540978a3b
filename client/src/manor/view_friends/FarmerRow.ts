import { bind, Label } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FarmerFace } from './FarmerFace.ts';

/** A row about another farmer. */
export abstract class FarmerRow extends XComponent {
  @bind(FarmerFace) face!: FarmerFace;
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_name!: Label;

  protected showFarmer(farmer: FriendRecord['uInfo'], borderId?: number): void {
    if (!farmer) return;
    this.face.show({ head: farmer.head, ...(borderId && { borderId }) });
    this.lbl_level.string = `${farmer.manorLevel}级`;
    this.lbl_name.string = farmer.manorName;
  }
}
