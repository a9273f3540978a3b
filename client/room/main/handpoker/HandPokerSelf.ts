import { bind, Node, type Prefab, stopTweens, type TouchEvent, tween, type Vec2 } from '#engine';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { CARD } from '#client/kit/index.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import { GameConfig } from '#client/src/common/mod/kinds.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { type CardCode, type FeatureValue, GamePattern } from '#protocol/cards.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { highFirst, takeOut, wildFirst } from '../cardOrder.ts';
import { hear } from '../hear.ts';
import { ownPlay } from '../ownPlay.ts';
import { PokerHand } from '../poker/PokerHand.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { SeatMap } from '../SeatMap.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame, isFourGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { BombGlow } from './BombGlow.ts';
import { gapOf, placeOf } from './handRow.ts';
import { answerWith, closingPlay, playWithin, typeOf, valueOf } from './picking.ts';
import { PokerAreaBase, type PostFlight, type PostInterval } from './PokerAreaBase.ts';
import { knownWild } from './wildFigures.ts';

const BORN_Y = PokerHand.PosY.DownY;
const CLOSE_UP_SECONDS = 0.2;
const LEAVE = { seconds: 0.09, above: 20 };
/** Animation of the bottom cards, which fall into the hand from above. */
const DROP_IN = { seconds: 1, y: 35, opacity: 50 };
/** Patterns in which a selected bomb does not glow in the hand. */
const WITHOUT_GLOW: readonly number[] = [
  GamePattern.WILD,
  GamePattern.WILD_SKYFLOOR,
  GamePattern.BREAK_THROUGH,
  GamePattern.FRIEND,
  GamePattern.MATCH,
];
/** A finger that slides this far below the cards still marks them. */
const REACH_BELOW = 250;
/**
 * After a tap has raised further cards, a tap on one of these is ignored for this long, since the player may not have
 * noticed them.
 */
const UNNOTICED_SECONDS = 0.6;

/** A card, and the part of the row where it can be touched: what the next card leaves uncovered. */
interface HitEntry {
  card: PokerHand;
  left: number;
  right: number;
}

interface HandLook {
  cards: readonly CardCode[];
  wild: readonly number[];
  isLandlord: boolean;
  isOpen: boolean;
  /** During the deal, each card appears when it lands. */
  isHidden: boolean;
}

/**
 * The player's own hand. It shows the model's cards, handles touches, and writes the raised cards into `SelfPokerSelect`,
 * which no other class does.
 */
export class HandPokerSelf extends PokerAreaBase {
  @bind(Node) nd_pokerRenderBox!: Node;
  @bind(Node) nd_pokerClickArea!: Node;

  pre_handPoker: Prefab | null = null;
  pre_pokerEffect_bombLight: Prefab | null = null;
  pre_pokerEffect_bombFire: Prefab | null = null;
  override isSelf = true;

  /** From left to right, without the cards that are on their way to the table. */
  pokerArray: HitEntry[] = [];
  private outPutArray: PokerHand[] = [];
  private pool!: ObjectPool;
  private glow!: BombGlow;
  private finger: number | null = null;
  private startX = 0;
  /** Cards that just rose together with a touched one. */
  private readonly helped = new Set<PokerHand>();
  private _twoAlramIsPlay = false;
  private _oneAlramIsPlay = false;

  override onLoad(): void {
    super.onLoad();
    this.pool = new ObjectPool(this.pre_handPoker!);
    this.glow = new BombGlow(this.pre_pokerEffect_bombLight!, this.pre_pokerEffect_bombFire!);
    this.listen();
    const area = this.nd_pokerClickArea;
    area.on('touch-start', this.touchBegin, this);
    area.on('touch-move', this.touchMove, this);
    area.on('touch-end', this.touchEnd, this);
    area.on('touch-cancel', this.touchEnd, this);
  }

  private listen(): void {
    const { retainer } = this;
    hear(this, this.selfAuto, 'S2C_ENTER_MATCH', 'S2C_SOMEONE_AUTO');
    hear(this, this.startGame, 'S2C_START_GAME');
    hear(this, this.updatePokers, 'OVER_JDZ_ANI_UPDATE', 'S2C_CARDS_OUT_FAIL');
    hear(this, this.autoOutPokerAni, 'INITIACIVE_OUT_MYOUT');
    retainer.on('S2C_CARDS_OUT', this.confirm, this);
    hear(this, this.onTurn, 'NEXT');
    retainer.on('PICK_POKER', this.tipsorOutPoker, this);
    retainer.on('CHECK_POKER_EFFECT', this._showPokerAnim, this);
    hear(this, this.endGame, 'S2C_END_GAME');
    hear(this, this.recover, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.showAll, 'ROOM_ON_GAEM_SHOW');
    hear(this, this.setColor, 'S2C_BANKRUPTCY', 'S2C_GAME_RECOVERY');
    hear(this, this.onOneEnd, 'S2C_ONE_END_GAME');
    hear(this, this.markOpen, 'INGAME_OPENDEAL');
    hear(this, this.changeSkin, 'S2C_CHANGE_SKIN');
    hear(this, this.startReplay, 'REP_S2C_START_GAME');
    hear(this, this.re_updatePokers, 'REP_UPDATEPOKER', 'REP_LASTINFO', 'REP_ONEINDEXUPDATE');
    hear(this, this.clearAllPoker, 'REP_OVERPLAY');
  }

  override start(): void {
    if (TabelState.getMainStatus() >= GameState.StartGame && rData.isReplay === 0) this.restore();
  }

  override onDestroy(): void {
    this.glow.destroy();
    this.pool.clearPool();
    super.onDestroy();
  }

  // The model's hand

  private startGame(): void {
    this._twoAlramIsPlay = this._oneAlramIsPlay = false;
    this.updatePokers();
  }

  private endGame(): void {
    if (isBreakThroughGame(rData.gamePattern)) return;
    this.clearAllPoker();
    rData.emptyHand();
  }

  private recover(): void {
    if (rData.isReplay !== 0) return;
    // The deal is not animated again.
    rData.endDealing();
    this.restore();
    events.emit('PICK_POKER', []);
  }

  private restore(): void {
    if (!isBreakThroughGame(rData.gamePattern)) this.updatePokers();
    this.selfAuto();
  }

  private showAll(): void {
    if (!rData.isEndGame && TabelState.getMainStatus() > GameState.StartGame) this.updatePokers();
  }

  private onOneEnd(): void {
    if (rData.getSelfUserInfo()?.finishEnd) this.clearAllPoker();
    else this.setColor();
  }

  /** This event also comes with each login, perhaps during a replay. */
  private changeSkin(): void {
    if (rData.isReplay !== 0) return;
    events.emit('PICK_POKER', []);
    this.updatePokers();
  }

  private startReplay(): void {
    this._twoAlramIsPlay = this._oneAlramIsPlay = false;
    this.re_updatePokers();
  }

  updatePokers(): void {
    const seat = rData.getSelfSeat();
    if (!seat || (rData.cardGame.paysDuringHand && seat.userInfo.finishEnd)) return;
    const hadRaised = rData.SelfPokerSelect.getLength() > 0;
    const isPlaying = this.outPutArray.length > 0;
    this.layOut(this.liveLook());
    // The cards of the latest play were still on their way: they show on the table at once.
    if (isPlaying) events.emit('IS_TO_SHOWOUT');
    this.dropInBottomCards();
    this.setColor();
    if (hadRaised) events.emit('TOUCH_POKER');
  }

  /** Leaves out the player's own play while it waits for the server's reply. */
  private liveLook(): HandLook {
    const { handPoker } = rData.getSelfSeat()!;
    const state = TabelState.getMainStatus();
    const wild = knownWild(state);
    return {
      cards: takeOut(wildFirst(handPoker.poker, wild), rData.initiativeOutpoker),
      wild,
      isLandlord: rData.landLordIndex === 0,
      isOpen: handPoker.isOpenDeal,
      isHidden: state === GameState.StartGame && !rData.isOverPostPoker,
    };
  }

  re_updatePokers(): void {
    const hand = rpData.getSelfReSeatInfo()?.handPoker;
    if (!hand) return;
    const state = TabelState.getReplayMainStatus();
    const isDealt = state === GameState.StartGame;
    hand.comPoker = isDealt ? highFirst(hand.comPoker) : wildFirst(hand.comPoker, rpData.reWildInfo);
    this.layOut({
      cards: hand.comPoker.slice(0, hand.comTotal),
      wild: state >= GameState.ShowBottomPoker && rData.isWildPattern() ? rpData.reWildInfo : [],
      isLandlord: state >= GameState.InGame && rData.landLordIndex === 0,
      isOpen: hand.isOpenDeal,
      isHidden: isDealt,
    });
  }

  private layOut(look: HandLook): void {
    this.clearAllPoker();
    look.cards.forEach((code, index) => {
      const card = this.pool.getObject().getComponent(PokerHand)!;
      this.setPoker(card, code, index, look);
      card.node.setPosition(placeOf(index, look.cards.length), BORN_Y);
      card.node.opacity = look.isHidden ? 0 : 255;
      this.nd_pokerRenderBox.addChild(card.node);
    });
    this.fitTouchArea();
  }

  private setPoker(
    card: PokerHand,
    code: CardCode,
    index: number,
    { cards, wild, isLandlord, isOpen }: HandLook,
  ): void {
    const count = cards.length;
    const isLast = index === count - 1;
    const { node } = card;
    card.stopTween();
    card.resetPoker();
    card.checkPokerFace(rData.getSelfUserInfo()?.uid ?? 0);
    node.tag = code;
    card.setPokerValue(code);
    const { isWild, wildNum } = PokerParse.isWildCard(code, wild);
    if (isWild) card.setWildValue(wildNum);
    card.changePokerFaceX(isFourGame(rData.gamePattern) ? 0 : count, isLast);
    card.updateLandlordTag(isLast && isLandlord);
    card.activePokerSee(isLast && isOpen);
    card.setCovered(!isLast);
    node.scale = card.animNode.scale = rData.scaleTarget;
    const left = placeOf(index, count) - CARD.hand.w / 2;
    this.pokerArray[index] = { card, left, right: left + (isLast ? CARD.hand.w : gapOf(count)) };
  }

  private fitTouchArea(): void {
    const left = this.pokerArray[0]?.left ?? 0;
    const right = this.pokerArray.at(-1)?.right ?? 0;
    this.nd_pokerClickArea.x = (left + right) / 2;
    this.nd_pokerClickArea.width = right - left;
  }

  clearAllPoker(): void {
    this.glow.hide();
    for (const node of this.nd_pokerRenderBox.children.toReversed()) {
      node.getComponent(PokerHand)!.resetAll();
      this.pool.putToPool(node);
    }
    this.pokerArray = [];
    this.outPutArray = [];
    this.helped.clear();
    this.finger = null;
    rData.SelfPokerSelect.clearSelectedPoker();
  }

  /** Runs once in a hand, when the player has become the landlord. */
  private dropInBottomCards(): void {
    if (!rData.takeBottomCards()) return;
    for (const { node } of this.cardsOf(rData.bottomPokers)) {
      node.opacity = DROP_IN.opacity;
      node.y = DROP_IN.y;
      tween(node).to(DROP_IN.seconds, { y: BORN_Y, opacity: 255 }).start();
    }
  }

  /** Finds one card for each code, as far as the hand has them. */
  private cardsOf(codes: readonly CardCode[]): PokerHand[] {
    const wanted = [...codes];
    return this.pokerArray.flatMap(({ card }) => {
      const at = wanted.indexOf(card.node.tag);
      if (at < 0) return [];
      wanted.splice(at, 1);
      return [card];
    });
  }

  // Tints and marks

  private get isGrey(): boolean {
    return (
      TabelState.getTurnStatus() === TurnState.SelfDonotDeal ||
      rData.getSelfUserInfo()?.auto === true ||
      BloodPatternData.bankruptcy.uid !== -1
    );
  }

  setColor(): void {
    const { isGrey } = this;
    // Cards under the finger stay marked when the turn comes.
    for (const { card } of this.pokerArray) card.setColor(isGrey || card.select);
  }

  selfAuto(): void {
    const isAuto = rData.getSelfUserInfo()?.auto === true;
    for (const { card } of this.pokerArray) {
      if (isAuto && card.select) {
        card.select = false;
        card.touchEvent();
      }
    }
    this.setColor();
    if (isAuto) this.glow.hide();
  }

  private markOpen(): void {
    this.pokerArray.at(-1)?.card.activePokerSee(true);
  }

  _showPokerAnim(tzz: FeatureValue): void {
    if (rData.isThisPattern(WITHOUT_GLOW)) return;
    const isBomb = AlgorithmEntrance.bombTzzHead.includes(typeOf(tzz));
    if (isBomb) this.glow.show(this.cardsOf(rData.SelfPokerSelect.getSelectedPoker()));
    else this.glow.hide();
  }

  // Touches

  private get isTouchable(): boolean {
    const state = TabelState.getMainStatus();
    return state > GameState.StartGame && state < GameState.GameOver;
  }

  private touchBegin(event: TouchEvent): void {
    if (!this.isTouchable || this.finger !== null) return;
    this.finger = event.getID();
    this.startX = this.nd_pokerRenderBox.toLocal(event.getLocation()).x;
    const hit = this.pokerArray.find(({ left, right }) => this.startX >= left && this.startX <= right);
    if (hit) this.mark(hit.card, true);
  }

  private touchMove(event: TouchEvent): void {
    if (!this.isTouchable || this.finger !== event.getID()) return;
    const { x, y } = this.nd_pokerRenderBox.toLocal(event.getLocation());
    const { y: middle, height } = this.nd_pokerClickArea;
    const isNear = y <= middle + height / 2 && y >= middle - height / 2 - REACH_BELOW;
    const from = Math.min(x, this.startX);
    const to = Math.max(x, this.startX);
    for (const { card, left, right } of this.pokerArray) this.mark(card, isNear && left <= to && right >= from);
  }

  private mark(card: PokerHand, isMarked: boolean): void {
    if (isMarked) card.node.opacity = 255;
    card.select = isMarked;
    card.setColor(isMarked || this.isGrey);
  }

  private touchEnd(event: TouchEvent): void {
    if (this.finger !== event.getID()) return;
    this.finger = null;
    if (!this.isTouchable) return;
    const wasEmpty = rData.SelfPokerSelect.getLength() === 0;
    for (const { card } of this.pokerArray) {
      const isTouched = card.select;
      this.mark(card, false);
      if (!isTouched || this.helped.delete(card)) continue;
      card.isup = card.isup ? 0 : 1;
      card.touchEvent();
    }
    const raised = this.pokerArray.filter(({ card }) => card.isup).map(({ card }) => card);
    const meant = wasEmpty ? this.meantBy(raised.map(({ node }) => node.tag)) : null;
    if (meant) {
      this.tipsorOutPoker(meant);
      for (const { card } of this.pokerArray) if (card.isup && !raised.includes(card)) this.helped.add(card);
    } else this.selectPoker();
    this.unschedule(this.forgetHelp);
    this.scheduleOnce(this.forgetHelp, UNNOTICED_SECONDS);
    gameAudio.selectPokerEffect();
  }

  private readonly forgetHelp = (): void => this.helped.clear();

  private meantBy(raised: CardCode[]): readonly CardCode[] | null {
    if (raised.length === 0) return null;
    return raised.length === 1 ? answerWith(raised[0]!) : playWithin(raised);
  }

  /** Raises exactly these cards. */
  tipsorOutPoker(codes: readonly CardCode[]): void {
    this.helped.clear();
    const raised = this.cardsOf(codes);
    for (const { card } of this.pokerArray) {
      const isup = raised.includes(card) ? 1 : 0;
      if (!isup && !card.isup) continue;
      card.isup = isup;
      card.touchEvent();
    }
    this.selectPoker();
  }

  /** Publishes which cards are raised. */
  selectPoker(): void {
    rData.SelfPokerSelect.clearSelectedPoker();
    for (const { card } of this.pokerArray) if (card.isup) rData.SelfPokerSelect.selectPoker(card.node.tag);
    events.emit('TOUCH_POKER');
  }

  // Plays

  private onTurn(): void {
    if (rData.nowTurnId !== 0 || TabelState.getMainStatus() < GameState.InGame) return;
    this.setColor();
    this.accordOutPoker();
  }

  /** Plays the last card, or the last two as one play, by itself after a moment. */
  accordOutPoker(): void {
    const cards = closingPlay()?.slice();
    if (!cards || rData.cardGame.paysDuringHand) return;
    const toBeat = rData.lastPokerInfo.eigenvalues;
    this.retainer.setTimeout(() => {
      const isSame = toBeat === rData.lastPokerInfo.eigenvalues && closingPlay()?.join() === cards.join();
      if (isSame && rData.nowTurnId === 0 && !rData.getSelfUserInfo()?.auto) ownPlay.make(cards, valueOf(cards));
    }, GameConfig.DrivenOutPokerTime);
  }

  /** Moves the cards of the player's latest play out of the hand. */
  autoOutPokerAni(): void {
    const leaving = this.cardsOf(rData.getSelfSeat()?.outPoker.poker ?? []);
    this.pokerArray = this.pokerArray.filter(({ card }) => !leaving.includes(card));
    this.tipsorOutPoker([]);
    this.outPutArray.push(...leaving);
    leaving.forEach((card, index) => {
      card.isOut = true;
      card.stopTween();
      const flight = tween(card.node).to(LEAVE.seconds, { y: card.node.y * 2 + LEAVE.above, opacity: 0 });
      if (index === leaving.length - 1) flight.call(() => this.clearOutPoker());
      flight.start();
    });
  }

  /** Closes the gaps in the hand, and shows the play on the table. */
  private clearOutPoker(): void {
    for (const card of this.outPutArray.splice(0)) {
      card.resetAll();
      this.pool.putToPool(card.node);
    }
    if (this.isUpToDate()) this.closeUp();
    else this.updatePokers();
    events.emit('IS_TO_SHOWOUT');
    this.alarm();
  }

  private isUpToDate(): boolean {
    const shown = this.pokerArray.map(({ card }) => card.node.tag);
    return highFirst(shown).join() === highFirst(this.liveLook().cards).join();
  }

  private closeUp(): void {
    const look = this.liveLook();
    const cards = this.pokerArray.map(({ card }) => card);
    cards.forEach((card, index) => {
      this.setPoker(card, card.node.tag, index, { ...look, cards: cards.map(({ node }) => node.tag) });
      card.node.y = card.isup ? PokerHand.PosY.UpY : BORN_Y;
      card.node.opacity = 255;
      tween(card.node)
        .to(CLOSE_UP_SECONDS, { x: placeOf(index, cards.length) }, { easing: 'smooth' })
        .start();
    });
    this.fitTouchArea();
  }

  private alarm(): void {
    const sex = rData.getSelfUserInfo()?.sex ?? 0;
    if (this.pokerArray.length === 2 && !this._twoAlramIsPlay) {
      this._twoAlramIsPlay = true;
      gameAudio.residueTwoPokerSound(sex);
    } else if (this.pokerArray.length === 1 && !this._oneAlramIsPlay) {
      this._oneAlramIsPlay = true;
      gameAudio.residueOnePokerSound(sex);
    }
  }

  /** The server has accepted a play of this seat: one that already left the hand, or one that the server made itself. */
  private confirm({ sid }: { sid: number }): void {
    if (SeatMap.getLocalSid(sid) !== 0) return;
    if (!this.isUpToDate()) {
      this.autoOutPokerAni();
      if (this.outPutArray.length === 0) this.clearOutPoker();
    }
    this.setColor();
  }

  // The deal

  getPokerPos({ indexInterval: { start, end } }: { indexInterval: PostInterval }): Vec2[] {
    const count = this.pokerTotal;
    return Array.from({ length: end - start + 1 }, (_, i) => ({ x: placeOf(start + i, count), y: BORN_Y }));
  }

  postTween(card: Node, flight: PostFlight): void {
    const { x, y } = flight.pos;
    stopTweens(card);
    tween(card)
      .delay(this.waitOf(flight.index))
      .call(flight.startCb)
      .to(this.tweenCfg.flyTime, { x, y: y - 3 }, { easing: 'quintInOut' })
      .to(0.01, { y })
      .call(() => {
        this.land(card, flight);
        const dealt = this.nd_pokerRenderBox.children[flight.index];
        if (dealt) dealt.opacity = 255;
        if (flight.index === this.pokerTotal - 1) this.showPokerLate();
      })
      .start();
  }

  private showPokerLate(): void {
    rData.endDealing();
    if (rData.isReplay === 0) this.updatePokers();
  }
}
