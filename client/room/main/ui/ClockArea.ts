import { instantiate, type Prefab } from '#engine';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { RoomElementView } from '#client/room/newMain/core/RoomElementView.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { hear } from '../hear.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { ClockSetTime } from './ClockSetTime.ts';

/** Values of `countdownAudio`. */
const WARNS = 1;
const IS_SILENT = 2;
/** View seat whose clock runs while the player's own play waits for its reply. */
const NEXT_SEAT = 1;

/** Clocks of the seats. At most one of them runs. */
export class ClockArea extends RoomElementView {
  pre_clock: Prefab | null = null;
  /** By view seat. */
  comp_clockSrc: ClockSetTime[] = [];

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
    hear(
      this,
      this.hideAll,
      'S2C_ENTER_MATCH',
      'S2C_START_GAME',
      'AGAIN_POST',
      'S2C_PLAYBACK_INFO',
      'S2C_END_GAME',
      'S2C_BANKRUPTCY',
      'NEXT_GAME',
      'GO_NEXT',
      'BLOOD_THELASTOUT',
    );
    hear(this, this.updateClock, 'NEXT', 'S2C_GAME_RECOVERY');
    hear(this, this.updateRunning, 'S2C_RECOVER_GAME', 'S2C_ONE_END_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.onSomeoneQuit, 'S2C_SOMEONE_QUIT');
    hear(this, () => this.hide(NEXT_SEAT), 'S2C_CARDS_OUT_FAIL');
    hear(this, this.onOwnPlay, 'INITIACIVE_OUT_MYOUT');
    this.retainer.on('S2C_MULTIPLE', this.hide, this);
  }

  override start(): void {
    if (rData.isReplay !== 0) this.hideAll();
    // A hand that was restored a moment ago already has its clock, and the rest of its turn is known only once.
    else if (!this.comp_clockSrc.some(({ node }) => node.active)) this.updateRunning();
  }

  override onDestroy(): void {
    roomClassics.helper.clock.cancelView(this);
    super.onDestroy();
  }

  private staticInit(): void {
    const classics = roomClassics;
    const { helper } = classics;
    helper.clock.resigerView(this);
    for (let seat = 0; seat < classics.getSeatLen(); seat++) {
      const node = instantiate(this.pre_clock!);
      node.active = false;
      this.node.addChild(node);
      const { x, y } = helper.clock.getItemPos(seat);
      node.setPosition(x, y);
      const clock = node.getComponent(ClockSetTime)!;
      clock.seatIndex = seat;
      clock.adapterPos();
      this.comp_clockSrc.push(clock);
    }
  }

  updateClock(): void {
    if (isBreakThroughGame(rData.gamePattern)) return;
    if (rData.cardGame.paysDuringHand && rData.getSelfSeat()?.handPoker.poker.length === 0) {
      this.hideAll();
      return;
    }
    for (const seat of this.comp_clockSrc.keys()) {
      if (seat === rData.nowTurnId && !rData.isEndOut && !hasOwnClock(seat)) this.run(seat);
      else this.hide(seat);
    }
  }

  private run(seat: number): void {
    const isBeaten =
      seat === 0 &&
      TabelState.getTurnStatus() === TurnState.SelfDonotDeal &&
      TabelState.getMainStatus() >= GameState.InGame;
    rData.setCountdownAudio(isBeaten ? IS_SILENT : WARNS);
    if (seat === 0 && rData.initative) return;
    this.comp_clockSrc[seat]!.showInit(true, rData.getUserInfo(seat)?.uid);
  }

  private hide(seat: number): void {
    const clock = this.comp_clockSrc[seat];
    if (clock) clock.node.active = false;
  }

  private hideAll(): void {
    for (const seat of this.comp_clockSrc.keys()) this.hide(seat);
  }

  private updateRunning(): void {
    if (TabelState.getMainStatus() > GameState.StartGame && BloodPatternData.suspendGame === 0) this.updateClock();
  }

  private onSomeoneQuit(): void {
    rData.Seat.forEach(({ userInfo }, seat) => {
      if (userInfo.uid === 0) this.hide(seat);
    });
  }

  private onOwnPlay(): void {
    if (rData.isNeedDelay) this.hideAll();
    else this.updateClock();
  }
}

/** Bidding and doubling have their own clocks among the buttons. */
function hasOwnClock(seat: number): boolean {
  const state = TabelState.getMainStatus();
  const isBidding = state === GameState.TurnCallDZ || state === GameState.GrabDZ;
  return state === GameState.ShowBottomPoker || (seat === 0 && isBidding);
}
