import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';
import { WITHOUT_SHARES } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { totalsOf } from '#protocol/series.ts';
import { GAIN, LOSS, shortName } from './player.ts';

const LONGEST_NAME = 6;
const SCENE = '排行榜分享排行';

/** Shows before other dialogs that wait. */
const PRIORITY = 2;

type Standing = (typeof rData.gameSession.endSeat)[number];

/** Shows the ranking when nothing else is open. The room may have closed by then. */
export const showRanking = (ranking: readonly Standing[]): void =>
  popQueueIns.append(GameRankDialog, PRIORITY, ranking);

/** Totals of a series that a vote has ended. The server sends none for it. */
export const standings = (): Standing[] =>
  totalsOf(
    // In the order of the server's seats, so that friends with equal points see the same ranking.
    rData.gameSession.roomResult.map(({ seat }) => seat.toSorted((one, other) => (one.sid ?? 0) - (other.sid ?? 0))),
  );

/** The final ranking of a series in a friend room. */
export class GameRankDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].friendGameRankDialog;

  declare extra: Standing[];

  @bind(Node) btn_close!: Node;
  @bind(Node) shareRank_btn!: Node;
  @bind(Node) gameAgain_btn!: Node;
  @bind(Node) lbl_again!: Node;
  @bind(Node) lbl_title!: Node;
  @bindAll(Node) gameRanks!: Node[];
  private playsAgain = false;

  override onInit(): void {
    toast.spare(this.lbl_title); // the toast with the vote's result stays above the title
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.gameAgain_btn, this.playAgain, this);
    onTap(this.shareRank_btn, this.share, this);
    if (game.ISAPP === 1 || WITHOUT_SHARES.includes(game.PFID) || isWebDeveloper()) {
      this.shareRank_btn.active = false;
      this.gameAgain_btn.x = 0;
    } else BiReportMgr.reportShare(SCENE, 1);
  }

  override onOpen(): void {
    // The room may have closed by now.
    const canGoOn = game.SCENE === Scene.Room && rData.voteData.retcode !== 0;
    this.gameAgain_btn.active = this.lbl_again.active = canGoOn;
    if (!canGoOn) this.shareRank_btn.x = 0;
    const ranking = this.extra.toSorted((a, b) => b.score - a.score);
    for (const [i, row] of this.gameRanks.entries()) {
      const player = ranking[i];
      row.active = player !== undefined;
      if (!player) continue;
      const { name, head, score, winCount } = player;
      const write = (label: string, text: string | number) => NodeTool.setLabel(row.getChildByName(label), text);
      write('name_label', shortName(name, LONGEST_NAME));
      write('winscore_label', winCount);
      write('cumulative_score_label', `${score >= 0 ? '+' : ''}${score}分`);
      row.getChildByName('cumulative_score_label')!.color = score >= 0 ? GAIN : LOSS;
      void showFace(row.find('nd_face/sp_head')!, this.retainer, head);
    }
  }

  /** Clears the last hand of the series for the next one, unless its end has just arrived again after a reconnect. */
  override onClose(): void {
    const isRead = rData.voteData.retcode === 0 || this.extra === rData.gameSession.endSeat;
    if (!isRead || game.SCENE !== Scene.Room || !rData.leaveFriendHand()) return;
    events.emit('NEXT_GAME');
    // Otherwise the server would send the end again.
    if (!this.playsAgain) socketSend.prepare(rData.gametype, 0);
  }

  private playAgain(): void {
    this.playsAgain = true;
    void socketSend.roomAgainGame(rData.gametype);
    this.onClickClose();
  }

  private share(): void {
    BiReportMgr.reportShare(SCENE, 2, '', ReportMode.next);
    const { text, path: imageUrl } = shareCfg.getTargetCfg({ key: 'friendRoom', gamePattern: GamePattern.FRIEND });
    ShareExtensions.share({ title: text.replace('{ZWF}', ''), imageUrl }, (isDone, way) => {
      if (!isDone) return;
      BiReportMgr.reportShare(SCENE, 4);
      void dotDateTaskDo(way, DotDateTask.rankResShare);
    });
    BiReportMgr.reportShare(SCENE, 3);
  }
}
