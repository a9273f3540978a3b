import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { showRanking } from './GameRankDialog.ts';
import { GameRecordItem } from './GameRecordItem.ts';

declare global {
  interface ApcMembers {
    GameRecordDialog: typeof GameRecordDialog;
  }
}

/** Rows that fit on the board, and the height of one with its gap. */
const MAX_ROWS = 5;
const ROW_HEIGHT = 94;

/** The hands that the friend room has played so far. */
export class GameRecordDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].gamerecordsDialog.prefab.friendGameRecordsDialog;

  @bind(Node) btn_close!: Node;
  @bind(List, 'list') listScript!: List;
  @bind(Node) lbl_empty!: Node;
  @bind(Node) frame!: Node;
  @bind(Node) ribbon!: Node;
  @bind(Node) well!: Node;
  private rows = MAX_ROWS;

  override onInit(): void {
    this.fit();
    onTap(this.btn_close, this.onClickClose, this);
    this.retainer.on('S2C_RECORD_INFO', this.refresh, this);
  }

  /** After a hand the list is already known, and the end of a series leads on to the ranking. */
  override onOpen(): void {
    const isAfterHand = this.extra === true;
    if (game.SCENE !== Scene.Room) {
      this.onClickClose();
      return;
    }
    this.touchMask = !isAfterHand;
    if (isAfterHand) {
      this.refresh();
      const { endSeat } = rData.gameSession;
      if (endSeat.length > 0) showRanking(endSeat);
    } else void socketSend.getRecordInfo();
    events.emit('S2C_TASK_INFO_TIPS');
  }

  /** Fits the height of the board to the number of hands. */
  private fit(): void {
    const rows = Math.min(MAX_ROWS, rData.gameSession.roomResult.length || MAX_ROWS);
    const change = (rows - this.rows) * ROW_HEIGHT;
    this.rows = rows;
    this.frame.height += change;
    this.well.height += change;
    for (const node of [this.ribbon, this.btn_close, this.listScript.node]) node.y += change / 2;
  }

  /** Fills the list and scrolls to the latest hand. */
  private refresh(): void {
    if (!this.isValid) return; // a new hand may close the dialog and bring the list at the same time
    this.fit();
    const hands = rData.gameSession.roomResult.length;
    this.lbl_empty.active = hands === 0;
    this.listScript.numItems = hands;
    this.listScript.scrollTo(hands - 1);
  }

  onRow(row: Node, index: number): void {
    row.getComponent(GameRecordItem)!.show(rData.gameSession.roomResult[index]!, index + 1);
  }
}

apc.defineVar('GameRecordDialog', GameRecordDialog);
