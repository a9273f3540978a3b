import { bind, Component, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { timestamp2Date, timestamp2Time } from '#client/framework/shared/utils/times.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { inviteFriends } from './invite.ts';

type Friend = WebPayload<'vizInviteFriend logs'>['list'][number];

const LONGEST_NAME = 6;

export class InviteFriendLogsItem extends Component {
  @bind(Node) nd_band!: Node;
  @bind(Label) lbl_number!: Label;
  @bind(Node) sp_head!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_time!: Label;

  init({ uname, time }: Friend, index: number): void {
    this.nd_band.active = index % 2 === 0;
    this.lbl_number.string = String(index + 1);
    this.lbl_name.string = simpleLongString(uname, LONGEST_NAME, LONGEST_NAME);
    const ms = Number(time) * 1000;
    this.lbl_time.string = ms > 0 ? `${timestamp2Date(ms, '-')}  ${timestamp2Time(ms)}` : '';
  }
}

/** The players who came through the player's invitation. */
export class InviteFriendLogsDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_invite!: Node;
  @bind(Node) lbl_empty!: Node;
  @bind(Node) lbl_note!: Node;
  @bind(List) list!: List;

  private get friends(): Friend[] {
    return this.extra as Friend[];
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_invite, inviteFriends, this);
    const { length } = this.friends;
    this.lbl_empty.active = length === 0;
    this.lbl_note.active = length > 0;
    this.list.numItems = length;
  }

  onRenderLogs(row: Node, index: number): void {
    const friend = this.friends[index]!;
    const item = row.getComponent(InviteFriendLogsItem)!;
    item.init(friend, index);
    void showFace(item.sp_head, this.retainer, friend.uface, 48);
  }
}
