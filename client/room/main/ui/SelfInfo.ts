import { bind, Node } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { maySell } from '#client/src/common/selling.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { hear } from '../hear.ts';
import { moves } from '../moves.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';

/**
 * State of the player's own seat: automatic play, nothing to beat the last play, finished, or waiting for a bankrupt player.
 */
export class SelfInfo extends XComponent {
  @bind(Node) btn_noAuto!: Node;
  @bind(Node) SelfDonotDeal!: Node;
  @bind(Node) btn_changeRoom!: Node;
  @bind(Node) bankrupt_tips!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_noAuto, this.endAuto, this);
    onTap(this.btn_changeRoom, () => this.changeRoom(), this);
    hear(this, this.updateAuto, 'S2C_ENTER_MATCH', 'S2C_SOMEONE_AUTO', 'REP_OVERPLAY');
    hear(this, this.updateBeaten, 'S2C_CARDS_OUT', 'S2C_SOMEONE_AUTO', 'INITIACIVE_OUT_MYOUT', 'S2C_CARDS_OUT_FAIL');
    hear(this, this.updateAll, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    // If the hand is still waiting for a bankrupt player, the next push tells so.
    hear(this, this.hideCountdown, 'S2C_RECOVER_GAME');
    hear(this, this.onEndGame, 'S2C_END_GAME');
    hear(this, this.onNextGame, 'NEXT_GAME', 'GO_NEXT');
    hear(this, this.onBankruptcy, 'S2C_BANKRUPTCY');
    hear(this, this.hideCountdown, 'S2C_GIVEUP');
    hear(this, this.onGoesOn, 'S2C_GAME_RECOVERY');
    hear(this, this.onOneEnd, 'S2C_ONE_END_GAME');
    hear(this, this.onPlayback, 'S2C_PLAYBACK_INFO');
  }

  override start(): void {
    this.updateAll();
    this.onBankruptcy();
  }

  private updateAll(): void {
    this.updateAuto();
    this.updateBeaten();
    this.updateChangeRoom();
  }

  // Automatic play

  private updateAuto(): void {
    const isPlaying = TabelState.getMainStatus() !== GameState.GameOver && !rData.isEndGame;
    this.btn_noAuto.active = isPlaying && rData.getSelfUserInfo()?.auto === true;
  }

  private endAuto(): void {
    moves.endAuto();
  }

  // Nothing beats the last play

  private updateBeaten(): void {
    const isOut = rData.cardGame.paysDuringHand && rData.personFinish(0);
    const isBeaten =
      TabelState.getMainStatus() === GameState.InGame &&
      TabelState.getTurnStatus() === TurnState.SelfDonotDeal &&
      rData.nowTurnId === 0;
    this.SelfDonotDeal.active = isBeaten && !isOut && rData.isReplay === 0 && !rData.getSelfUserInfo()?.auto;
  }

  // Finished in a blood game: on to another table

  private updateChangeRoom(): void {
    const isOut = (rData.getSelfUserInfo()?.finishIndex ?? 0) > 0;
    this.btn_changeRoom.active = rData.cardGame.paysDuringHand && !rData.isEndGame && isOut;
  }

  private async changeRoom(): Promise<void> {
    if (!mainSocket.isOnline) return;
    rData.awaitNext(true);
    const reply = await waits.for(socketSend.changeRoom(rData.gametype), true, 0, { text: '正在准备下一局' });
    if (reply) this.leaveTable(reply.data.errCode === 0);
    else {
      toast.show('网络有点慢，请重试');
      rData.awaitNext(false);
    }
    events.emit('CLEAR_OUT');
  }

  /** Without a new table the player stays at an empty one. */
  private leaveTable(hasTable: boolean): void {
    if (!hasTable) {
      rData.closeResultClear();
      TabelState.setMainStatus(GameState.None);
      events.emit('NEXT_GAME');
    }
    events.emit('HIDE_REMEBER');
    gameAudio.stopForEndGame();
    if (this.isValid) this.btn_changeRoom.active = false;
  }

  // Bankruptcies

  private onBankruptcy(): void {
    const own = rData.getSelfUserInfo();
    const { bankruptcy } = BloodPatternData;
    if (!own || bankruptcy.uid === -1 || rData.isEndGame || own.finishIndex > 0) return;
    bankruptcy.isSelf = bankruptcy.uid === own.uid;
    if (!bankruptcy.isSelf) this.startCountdown();
    else if (!rData.isNeedDelay) askForBeans();
  }

  private startCountdown(): void {
    this.unschedule(this.countDown);
    this.schedule(this.countDown, 1);
    this.bankrupt_tips.active = true;
    this.countDown();
  }

  private readonly countDown = (): void => {
    const left = Math.floor((BloodPatternData.bankruptcy.timeSummary - serverNow()) / 1000);
    if (left > 0) NodeTool.setLabelForChild(this.bankrupt_tips, `等待玩家补豆... ${left}S`);
    else this.hideCountdown();
  };

  private hideCountdown(): void {
    this.unschedule(this.countDown);
    this.bankrupt_tips.active = false;
  }

  // Steps of the hand

  private onEndGame(): void {
    this.updateAuto();
    this.hideCountdown();
    this.SelfDonotDeal.active = this.btn_changeRoom.active = false;
  }

  private onNextGame(): void {
    this.hideCountdown();
    this.updateAuto();
    this.SelfDonotDeal.active = this.btn_changeRoom.active = false;
  }

  private onGoesOn(): void {
    this.hideCountdown();
    this.updateBeaten();
    this.updateAuto();
  }

  private onOneEnd(): void {
    if (rData.getSelfUserInfo()?.finishIndex) this.onPlayback();
    this.updateBeaten();
    this.updateChangeRoom();
  }

  private onPlayback(): void {
    this.btn_noAuto.active = this.SelfDonotDeal.active = false;
  }
}

function askForBeans(): void {
  if (maySell()) void ui.waitsOpen(apc.BloodRevivalPackDialog);
  else toast.show('豆子不足，20秒后游戏结束');
}
