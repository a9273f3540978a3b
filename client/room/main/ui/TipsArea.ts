import { bind, instantiate, Node, type Prefab } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { RIGHT_SEAT } from '#client/room/main/SeatMap.ts';
import { RoomElementView } from '#client/room/newMain/core/RoomElementView.ts';
import { InGameLabel } from '#client/src/common/mod/labels.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { hear } from '../hear.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame, isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import type { SeatInfo } from '../tableinfo/SeatInfo.ts';
import { footDrop, Shape, shiftForShape } from './shape.ts';
import { bidsInPoints } from './SnatchArea_pw.ts';
import { UserTipsSet } from './UserTipsSet.ts';

// Texts by the number in a seat's record.
const BIDS = [InGameLabel.calldz, InGameLabel.nocall, InGameLabel.grabdz, InGameLabel.nograb];
const SCORES = [InGameLabel.nocall, InGameLabel.one_score, InGameLabel.two_score, InGameLabel.three_score];
const DOUBLES = [InGameLabel.nodouble, InGameLabel.double, InGameLabel.superdouble];
const PASSED = 0;
/** Height of the player's ready sign on a pad. */
const PAD_SHIFT = -285;
const WIDE_SHIFT = 70;
/** At a table of four: distance from the words of a side seat to its plays. */
const TO_PLAYS = { x: 90, y: -113 };

/** Words beside the seats for their bids, doublings and passes. */
export class TipsArea extends RoomElementView {
  pre_playTips: Prefab | null = null;
  pre_replayThink: Prefab | null = null;
  pre_okHand: Prefab | null = null;
  // Each layer has one child per view seat.
  @bind(Node) nd_layerTips!: Node;
  @bind(Node) nd_layerThink!: Node;
  @bind(Node) nd_layerHand!: Node;

  private currentState = GameState.None;
  private re_currentState = GameState.None;
  /** Words that have made room for open cards. */
  private readonly moved = new Set<Node>();

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
    hear(
      this,
      this.updateTips,
      'S2C_ENTER_MATCH',
      'S2C_SOMEONE_MATCH',
      'S2C_SOMEONE_ENTERROOM',
      'S2C_VIZ_PREPARE',
      'S2C_START_GAME',
      'NEXT',
      'S2C_GAME_RECOVERY',
      'BLOOD_THELASTOUT',
    );
    hear(this, this.hideTips, 'S2C_END_GAME', 'REP_OVERPLAY', 'REP_S2C_START_GAME');
    hear(this, this.recover, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.hideAll, 'S2C_BANKRUPTCY', 'GO_NEXT', 'REP_REMOVE_POKER');
    hear(this, this.onNextGame, 'NEXT_GAME');
    hear(this, this.onOneEnd, 'S2C_ONE_END_GAME');
    hear(this, this.updateReplayTips, 'REP_UPDATETIPS');
    hear(this, () => hideIn(this.nd_layerThink), 'REP_SHOWSOMETHING');
    hear(this, this.showLastTips, 'REP_LASTTIPS');
    hear(this, this.showThinking, 'REP_UPDATETHINK');
    hear(this, () => this.showPasses(rData.Seat, rData.nowTurnId), 'S2C_CARDS_OUT_FAIL');
    this.retainer.on('S2C_SOMEONE_QUIT', this.onQuit, this);
    this.retainer.on('INITIACIVE_OUT_MYOUT', this.onOwnPlay, this);
  }

  override start(): void {
    this.currentState = TabelState.getMainStatus();
    this.re_currentState = TabelState.getReplayMainStatus();
    if (rData.isReplay === 0) this.onOneEnd();
    else this.updateReplayTips();
    this.adaptPositions();
  }

  override onDestroy(): void {
    roomClassics.helper.operateTips.cancelView(this);
    super.onDestroy();
  }

  private staticInit(): void {
    const classics = roomClassics;
    const { helper } = classics;
    helper.operateTips.resigerView(this);
    const isFriend = isFriendGame(rData.gamePattern);
    for (let seat = 0; seat < classics.getSeatLen(); seat++) {
      const { x, y } = helper.operateTips.getItemPos(seat);
      const add = (prefab: Prefab | null, layer: Node): void => {
        const node = instantiate(prefab!);
        node.active = false;
        layer.addChild(node);
        node.setPosition(x, y);
      };
      add(this.pre_playTips, this.nd_layerTips);
      add(this.pre_replayThink, this.nd_layerThink);
      if (isFriend) add(this.pre_okHand, this.nd_layerHand);
    }
  }

  private adaptPositions(): void {
    const onLong = (node: Node | undefined, x: number): void =>
      shiftForShape(this, node!, (shape) => ({ x: shape === Shape.long ? x : 0 }));
    const [ownHand] = this.nd_layerHand.children;
    if (ownHand) shiftForShape(this, ownHand, (shape) => ({ y: shape === Shape.pad ? PAD_SHIFT : 0 }));
    // The player's words stand where the player's cards are played.
    for (const layer of [this.nd_layerTips, this.nd_layerThink])
      shiftForShape(this, layer.children[0]!, () => ({ y: -footDrop() }));
    const left = this.nd_layerTips.children.length - 1;
    onLong(this.nd_layerTips.children[RIGHT_SEAT], WIDE_SHIFT);
    onLong(this.nd_layerTips.children[left], -WIDE_SHIFT);
    for (const seat of [RIGHT_SEAT, left]) onLong(this.nd_layerThink.children[seat], -rData.roomBothSidesAdapta);
  }

  /** Each step of the hand clears the words of the step before. */
  updateTips(): void {
    const state = TabelState.getMainStatus();
    if (state !== this.currentState) this.hideTips();
    this.currentState = state;
    const { Seat, nowTurnId } = rData;
    if (state === GameState.GrabDZ) {
      const isScored = bidsInPoints();
      Seat.forEach(({ dzact }, seat) => {
        const bid = isScored ? SCORES[dzact.score] : BIDS[dzact.dzState];
        this.say(seat, seat === nowTurnId ? undefined : bid);
      });
    } else if (state === GameState.ShowBottomPoker) this.showDoubles(Seat);
    else if (state === GameState.InGame) this.showPasses(Seat, nowTurnId);
    else if (state === GameState.EnterRoom || state === GameState.GameOver) this.showReady();
  }

  updateReplayTips(): void {
    const state = TabelState.getReplayMainStatus();
    if (state !== this.re_currentState) this.hideTips();
    this.re_currentState = state;
    const { re_SeatInfo: seats, re_turnIndex: turn } = rpData;
    if (state === GameState.GrabDZ) {
      seats.forEach(({ dzact }, seat) => this.say(seat, SCORES[dzact.score] ?? BIDS[dzact.dzState]));
    } else if (state === GameState.InGame) this.showPasses(seats, turn);
    else if (state >= GameState.ShowBottomPoker) this.showDoubles(seats);
  }

  private showDoubles(seats: ReadOnly<SeatInfo[]>): void {
    seats.forEach(({ multiple }, seat) => this.say(seat, DOUBLES[multiple.multipleType]));
  }

  private showPasses(seats: ReadOnly<SeatInfo[]>, turn: number): void {
    seats.forEach(({ outPoker, userInfo }, seat) => {
      if (seat === turn) this.say(seat);
      else if (userInfo.finishIndex <= 0 && outPoker.round === PASSED) this.say(seat, InGameLabel.noout);
    });
  }

  private showReady(): void {
    this.nd_layerHand.children.forEach((hand, seat) => (hand.active = rData.Seat[seat]?.userInfo.prepare === true));
  }

  private showLastTips(): void {
    hideIn(this.nd_layerThink);
    rpData.re_SeatInfo.forEach(({ outPoker }, seat) =>
      this.say(seat, outPoker.round === PASSED ? InGameLabel.noout : undefined),
    );
  }

  private showThinking(): void {
    this.nd_layerThink.children.forEach((mark, seat) => {
      this.makeRoom(mark, seat);
      mark.active = seat === rpData.re_turnIndex;
    });
  }

  /** At a table of four, the open hand of a side seat covers its words, which move to the place of its plays. */
  private makeRoom(tip: Node, seat: number): void {
    const isAside = isFourGame(rData.gamePattern) && seat % 2 === 1;
    const isOpen = rData.isGlobalReplay === 1 || rData.getSeatInfo(seat)?.handPoker.isOpenDeal === true;
    const isMoved = isAside && isOpen;
    if (isMoved === this.moved.has(tip)) return;
    const way = isMoved ? 1 : -1;
    tip.x -= way * Math.sign(tip.x) * TO_PLAYS.x;
    tip.y += way * TO_PLAYS.y;
    if (isMoved) this.moved.add(tip);
    else this.moved.delete(tip);
  }

  /** Without a text, the word is hidden. */
  private say(seat: number, text?: string): void {
    const tip = this.nd_layerTips.children[seat];
    if (!tip) return;
    this.makeRoom(tip, seat);
    if (text) tip.getComponent(UserTipsSet)!.changeLabel(text);
    tip.active = text !== undefined;
  }

  private hideTips(): void {
    hideIn(this.nd_layerTips);
    hideIn(this.nd_layerHand);
  }

  private hideAll(): void {
    this.hideTips();
    hideIn(this.nd_layerThink);
  }

  private recover(): void {
    this.currentState = TabelState.getMainStatus();
    this.hideAll();
    this.onOneEnd();
  }

  private onQuit(seat: number): void {
    if (seat > 0) this.say(seat);
    const hand = this.nd_layerHand.children[seat];
    if (hand) hand.active = false;
  }

  private onOneEnd(): void {
    if (BloodPatternData.suspendGame === 0) this.updateTips();
  }

  private onNextGame(): void {
    this.hideAll();
    if (isFriendGame(rData.gamePattern)) this.showReady();
  }

  private onOwnPlay(round: number): void {
    if (round === PASSED) this.showPasses(rData.Seat, rData.nowTurnId);
    else this.say(rData.nowTurnId);
  }
}

function hideIn(layer: Node): void {
  for (const node of layer.children) node.active = false;
}
