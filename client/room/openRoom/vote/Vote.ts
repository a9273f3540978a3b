import { bind, bindAll, Label, Node } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { hear } from '#client/room/main/hear.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { RoomComponentUiMod } from '#client/room/main/ui/RoomComponentUiMod.ts';
import { DissoluRoomDialog } from '../dissolu/DissoluRoomDialog.ts';

/** Above the question to the player, and above dialogs that open during the vote, such as the records. */
const ABOVE_DIALOGS = zIndex.UIDialog + 90;
const REFUSES = 2;
const NO_VOTE = -1;

/** Shows who wants to dissolve the friend room. */
export class Vote extends RoomComponentUiMod {
  /** Marks of each player: not voted, agreed, refused. */
  @bindAll(Node) vote_dissolve_list!: Node[];
  @bind(Label) time_label!: Label;

  private hideTime = 0;
  private lastTick = 0;
  /** The player has already been asked in this vote. */
  private vote_dialog_isShow = false;

  private readonly tick = (): void => {
    const now = serverNow();
    this.hideTime -= Math.max(1, Math.round((now - this.lastTick) / 1000));
    this.lastTick = now;
    this.time_label.string = `(${Math.max(0, this.hideTime)})`;
    if (this.hideTime <= 0) this.unschedule(this.tick);
  };

  override registerComp(): void {
    this.conditionShow(isFriendGame(rData.gamePattern) && rData.voteData.isVote);
    if (!isFriendGame(rData.gamePattern)) return;
    this.lift();
    // The player's answer may have been lost with the connection. Then the server sends the vote without it.
    hear(this, () => (this.vote_dialog_isShow = ui.getAs(DissoluRoomDialog).length > 0), 'S2C_ENTER_ROOMCARD');
    hear(this, () => this.conditionShow(true), 'S2C_VOTE_CLOSE_ROOM');
    hear(this, () => this.conditionShow(false), 'S2C_VOTE_CLOSE_ROOM_RESULT');
  }

  /** Moves the vote above the table's layer. It still ends with the table. */
  private lift(): void {
    const { node } = this;
    const room = ui.layerOf(node);
    if (!room) return;
    ui.whenClosed(room, () => node.destroy());
    node.zIndex = ABOVE_DIALOGS;
    ui.stage.addChild(node);
  }

  override onDisable(): void {
    this.unschedule(this.tick);
  }

  conditionShow(isShown: boolean): void {
    this.node.active = isShown;
    if (!isShown) {
      this.vote_dialog_isShow = false;
      for (const row of this.vote_dissolve_list) mark(row, 0);
      return;
    }
    const { vote_info: votes, time = 0, toldAt = serverNow() } = rData.voteData;
    for (const [i, row] of this.vote_dissolve_list.entries()) {
      const vote = votes[i];
      if (vote) mark(row, vote.state < REFUSES && vote.state >= 0 ? 1 : 2);
    }
    // The room may have taken some seconds to load.
    this.countDown(Math.max(0, time - Math.round((serverNow() - toldAt) / 1000)));
    const own = rData.getSelfUserInfo()?.sid;
    const state = votes.find(({ sid }) => sid === own)?.state ?? NO_VOTE;
    if (state !== NO_VOTE || this.vote_dialog_isShow) return;
    this.vote_dialog_isShow = true;
    void ui.waitsOpen(DissoluRoomDialog);
  }

  private countDown(time: number): void {
    this.unschedule(this.tick);
    this.time_label.string = `(${time})`;
    this.hideTime = time - 1;
    this.lastTick = serverNow();
    if (time > 0) this.schedule(this.tick, 1);
  }
}

const mark = (row: Node, shown: number): void => row.children.forEach((child, i) => (child.active = i === shown));
