import { bind, Label, Node } from '#engine';
import type { FriendNewsRecord } from '../core/friend/ManorFriend.ts';
import { FarmerRow } from './FarmerRow.ts';
import { agoText } from './friendRows.ts';

const ACCEPTED = 1;
const ENDED = 2;

/** News about a friend. */
export class FriendsDymicItem extends FarmerRow {
  @bind(Label) lbl_time!: Label;
  @bind(Node) nd_accepted!: Node;
  @bind(Node) nd_ended!: Node;

  initData({ uInfo, type, recordTime }: FriendNewsRecord): void {
    this.showFarmer(uInfo);
    this.lbl_time.string = agoText(recordTime);
    this.nd_accepted.active = type === ACCEPTED;
    this.nd_ended.active = type === ENDED;
  }
}
