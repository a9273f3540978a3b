import { bind, Label, Node } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import type { FriendNewsRecord } from '../core/friend/ManorFriend.ts';
import { FarmerFace } from './FarmerFace.ts';
import { agoText } from './friendRows.ts';

const ACCEPTED = 1;
const ENDED = 2;

/** What a friend has done. */
export class FriendsDymicItem extends XComponent {
  @bind(FarmerFace) face!: FarmerFace;
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) nd_accepted!: Node;
  @bind(Node) nd_ended!: Node;

  initData({ uInfo, type, recordTime }: FriendNewsRecord): void {
    const { head = '', manorLevel = 0, manorName = '' } = uInfo ?? {};
    this.face.show({ head });
    this.lbl_level.string = `${manorLevel}级`;
    this.lbl_name.string = manorName;
    this.lbl_time.string = agoText(recordTime);
    this.nd_accepted.active = type === ACCEPTED;
    this.nd_ended.active = type === ENDED;
  }
}
