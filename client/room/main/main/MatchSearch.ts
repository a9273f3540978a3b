import { bind, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { MatchTipsAni } from '../ui/MatchTipsAni.ts';

const MATCHING = '正在匹配中...{ZWF}秒';
const MATCH_SECONDS = 15;
/** Delay before an unanswered match request is retried. */
const MATCH_RETRY_MS = 500;
/** Position of the cancel button below the final places of the blood game. */
const BELOW_PLACES = { x: -118, y: -230 } as const;

/** Matchmaking: counts the seconds, offers to cancel, and retries the request until there is a reply. */
export class MatchSearch extends XComponent {
  @bind(MatchTipsAni, 'node_matchTips') tips!: MatchTipsAni;
  @bind(Node) btn_cancelRoom!: Node;
  private seconds = 0;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_cancelRoom, () => void (rData.isCanQuit && rData.quitRoomFormQuitType(0)), this);
    const { x, y } = this.btn_cancelRoom;
    this.retainer.on(
      'WRITING_COVERED',
      (isCovered) => void Object.assign(this.btn_cancelRoom, isCovered ? BELOW_PLACES : { x, y }),
      this,
    );
  }

  /** Counts down while the server looks for players. */
  show(): void {
    const isMatching = TabelState.getMainStatus() === GameState.EnterMatch && !rData.isEndGame;
    const isShown = this.tips.node.active;
    if (!isMatching || isShown || rData.isClickCloseResult || isFriendGame(rData.gamePattern)) return;
    this.tips.node.active = this.btn_cancelRoom.active = true;
    this.setCancelLabel('取消匹配');
    this.seconds = MATCH_SECONDS;
    this.tips.init(MATCHING, MATCH_SECONDS);
    this.schedule(this.count, 1);
    this.schedule(this.endWithDeal, 0);
  }

  private readonly count = (): void => {
    this.tips.setTxt(MATCHING, --this.seconds);
    if (this.seconds <= 0) this.unschedule(this.count);
  };

  private readonly endWithDeal = (): void => {
    if (rData.compareState([GameState.EnterMatch, GameState.GameOver], ['>', '<'])) this.hide();
  };

  hide(): void {
    if (!this.tips.node.active) return;
    this.unschedule(this.count);
    this.unschedule(this.endWithDeal);
    this.tips.stopAllTween();
    this.tips.node.active = this.btn_cancelRoom.active = false;
  }

  /** Matchmaking has stopped: the button leads back to the lobby. */
  offerLeaving(): void {
    this.setCancelLabel('返回大厅');
    this.btn_cancelRoom.active = !isFriendGame(rData.gamePattern);
  }

  private setCancelLabel(text: string): void {
    NodeTool.setLabelForChild(this.btn_cancelRoom, text);
  }

  /** Requests the next match and retries until there is a reply. Returns false when the server refuses. */
  async ask(): Promise<boolean> {
    if (rData.isNextMatching) return true;
    rData.noteMatching(true);
    try {
      const reply = await this.retry();
      return reply?.errCode === 0 || !this.isOn;
    } finally {
      rData.noteMatching(false);
    }
  }

  /**
   * Whether a match is still wanted. While the player is leaving, a request would take a seat again and start a hand without
   * the player.
   */
  private get isOn(): boolean {
    const isLeaving = rData.blcokEventQuitRoom;
    return this.isValid && rData.inRoom && !isLeaving && TabelState.getMainStatus() <= GameState.EnterMatch;
  }

  private async retry(): Promise<{ errCode: number } | null> {
    // The connection may return while the player is leaving. A match is requested only if the player stays after all.
    while (this.isValid && rData.blcokEventQuitRoom) await sleep(MATCH_RETRY_MS);
    if (!this.isOn) return null;
    for (;;) {
      const reply = await askForNextHand();
      if (reply || !this.isOn) return reply;
      await sleep(MATCH_RETRY_MS);
      if (!this.isOn) return null;
    }
  }
}
