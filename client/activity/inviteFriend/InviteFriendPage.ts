import { bind, Label, Node, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { inviteFriends } from './invite.ts';
import { InviteFriendRewardItem } from './InviteFriendRewardItem.ts';

const { prefab } = R['activity-assets'].inviteFriend;

/** Rewards for inviting friends: a page of the daily gifts. */
export class InviteFriendPage extends XComponent {
  @bind(Label) lbl_left!: Label;
  @bind(RichText) rtx_count!: RichText;
  @bind(Node) nd_rewards!: Node;
  @bind(Node) btn_invite!: Node;
  @bind(Node) btn_logs!: Node;
  @bind(Node) btn_rules!: Node;

  override onLoad(): void {
    super.onLoad();
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_invite, inviteFriends],
      [this.btn_logs, () => this.openLogs()],
      [this.btn_rules, () => ui.waitsOpen(prefab.inviteRulesDialog)],
    ];
    for (const [button, action] of taps) onTap(button, action, this);
    onNewDay(this, () => this.refresh());
  }

  onOpen(): void {
    void this.refresh();
  }

  async refresh(): Promise<void> {
    const state = await readWeb(this, () => httpSend.inviteInit());
    if (!state) return;
    const { exchangeTimes, invitecount, exchange } = state;
    this.lbl_left.string = `您当前还可选择奖励：${exchangeTimes}次`;
    this.rtx_count.string = `<color=#7a4a2c>当前成功邀请人数: ${invitecount}人</color>`;
    fillChildren(this.nd_rewards, exchange, (cell, choice) =>
      cell.getComponent(InviteFriendRewardItem)!.init(choice, exchangeTimes, () => void this.refresh()),
    );
  }

  private async openLogs(): Promise<void> {
    const log = await readWeb(this, () => httpSend.inviteLog(1, 50));
    if (log) void ui.waitsOpen(prefab.inviteLogsDialog, log.list);
  }
}
