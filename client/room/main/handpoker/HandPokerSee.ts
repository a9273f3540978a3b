import type { Node, Prefab } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import type { CardCode } from '#protocol/cards.ts';
import { takeOut, wildFirst } from '../cardOrder.ts';
import { hear } from '../hear.ts';
import * as gridAds from '../main/gridAds.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { PokerSee } from '../poker/PokerSee.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isContinueBombGame, isFourGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { Shape, shiftForShape } from '../ui/shape.ts';
import { knownWild } from './wildFigures.ts';

const PAD_LIFT = 60;
/**
 * Moves the hand outwards, so that the landlord's cards leave the card counter's handle free. The continuous-bomb game deals
 * more cards.
 */
const OUTWARDS = { usual: 78, continuousBomb: 96 } as const;
/** At a table of four, the second row would cover the players at both sides. */
const ABOVE_HEAD = 44;
const ACROSS = 2;
const BASE_ORDER = 5;
const SCALE = 0.8;
/**
 * The most cards in the second row without moving them closer together. The landlord's cards would otherwise cover the
 * player across.
 */
const SECOND_ROW = 14;

/** Another player's open hand. */
export class HandPokerSee extends XComponent {
  seePokerPrefab: Prefab | null = null;
  /** View seat. */
  seatIndex = -1;
  /** 1 from left to right, -1 from right to left. */
  direct: 1 | -1 = 1;
  readonly _pokerGrap = 29;
  /** At a table of four: the length of the first row, and the height of the second. */
  readonly _changeData = { count: 11, y: -35 };
  private pool!: ObjectPool;

  override onLoad(): void {
    super.onLoad();
    this.pool = new ObjectPool(this.seePokerPrefab!);
    hear(this, this.forUpdate, 'S2C_OPEN_DEAL', 'OVER_JDZ_ANI_UPDATE', 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.outFlash, 'S2C_CARDS_OUT');
    hear(this, this.clearSeePoker, 'S2C_ENTER_MATCH', 'S2C_END_GAME', 'AGAIN_POST', 'REP_OVERPLAY');
    hear(this, this.re_forUpdate, 'REP_S2C_START_GAME', 'REP_UPDATEPOKER', 'REP_LASTINFO', 'REP_ONEINDEXUPDATE');
  }

  override start(): void {
    this.posAdapta();
    this.forUpdate();
  }

  override onDestroy(): void {
    this.pool.clearPool();
    super.onDestroy();
  }

  private posAdapta(): void {
    const outwards = this.seatIndex === 1 ? 1 : -1;
    shiftForShape(this, this.node, (shape) => ({
      x: shape === Shape.long ? outwards * rData.roomBothSidesAdapta : 0,
      y: shape === Shape.pad && !isFourGame(rData.gamePattern) ? PAD_LIFT : 0,
    }));
    if (isFourGame(rData.gamePattern)) {
      if (this.seatIndex !== ACROSS) this.node.y += ABOVE_HEAD;
      return;
    }
    this.node.x += outwards * OUTWARDS[isContinueBombGame(rData.gamePattern) ? 'continuousBomb' : 'usual'];
  }

  private forUpdate(): void {
    const hand = rData.getSeatInfo(this.seatIndex)?.handPoker;
    this.clearSeePoker();
    if (!hand?.isOpenDeal) return;
    gridAds.hide();
    const state = TabelState.getMainStatus();
    this.showSeePoker(this.sorted(hand.seePoker, state, rData.wildInfo), knownWild(state));
  }

  private re_forUpdate(): void {
    if (!rData.isGlobalReplay && !rData.getSeatInfo(this.seatIndex)?.handPoker.isOpenDeal) return;
    const hand = rpData.getReSeatInfo(this.seatIndex)?.handPoker;
    this.clearSeePoker();
    if (!hand) return;
    const state = TabelState.getReplayMainStatus();
    hand.comPoker = this.sorted(hand.comPoker, state, rpData.reWildInfo);
    this.showSeePoker(hand.comPoker.slice(0, hand.comTotal), knownWild(state, rpData.reWildInfo));
  }

  /** Puts the cards in reading order: wild cards first, once they are known, then from high to low. */
  private sorted(codes: readonly CardCode[], state: GameState, wild: readonly number[]): CardCode[] {
    const cards = wildFirst(codes, state >= GameState.ShowBottomPoker ? wild : []);
    return this.direct === 1 ? cards : cards.toReversed();
  }

  private showSeePoker(codes: readonly CardCode[], wild: readonly number[]): void {
    const uid = (rData.isReplay ? rpData.getReSeatInfo(this.seatIndex) : rData.getSeatInfo(this.seatIndex))?.userInfo
      .uid;
    codes.forEach((code, index) => {
      const node = this.pool.getObject();
      const card = node.getComponent(PokerSee)!;
      card.resetPoker();
      card.checkPokerFace(uid ?? 0);
      card.setPokerValue(code);
      const { isWild, wildNum } = PokerParse.isWildCard(code, wild);
      if (isWild) card.setWildValue(wildNum);
      node.scale = SCALE;
      this.node.addChild(node);
      this.place(node, index, 1, codes.length);
    });
    this.markLandlord();
  }

  /** Puts the landlord's mark on the only card that no other covers: the last one at the right. */
  private markLandlord(): void {
    const state = rData.isReplay ? TabelState.getReplayMainStatus() : TabelState.getMainStatus();
    const isLandlord = rData.landLordIndex === this.seatIndex && state >= GameState.ShowBottomPoker;
    const { children } = this.node;
    const free = children.at(this.direct === 1 ? -1 : 0);
    for (const node of children) node.getComponent(PokerSee)!.updateLandlordTag(isLandlord && node === free);
  }

  /** `offset` is the number of gaps before the first card. */
  private place(card: Node, index: number, offset: number, total: number): void {
    const { count, y } = this._changeData;
    const isFour = isFourGame(rData.gamePattern);
    const isSecond = isFour && index >= count;
    const column = isSecond ? index - count : index;
    const startX = (isFour ? -130 : -250) * this.direct;
    const gap = isSecond ? Math.min(1, SECOND_ROW / (total - count)) * this._pokerGrap : this._pokerGrap;
    card.setPosition(startX + (column + offset) * gap * this.direct, isSecond ? y : 0);
    card.zIndex = BASE_ORDER + (isSecond ? 1 : 0) + (this.direct === 1 ? index : -column);
  }

  /** Removes the cards that the seat has played, and closes the gaps. */
  private outFlash(): void {
    const seat = rData.getSeatInfo(this.seatIndex);
    if (!seat?.handPoker.isOpenDeal || rData.lastTurnIndex !== this.seatIndex) return;
    let played = seat.outPoker.poker;
    if (played.length === 0) return;
    for (const node of this.node.children) {
      const card = node.getComponent(PokerSee)!;
      const rest = takeOut(played, [card.getPokerValue()]);
      if (rest.length === played.length) continue;
      played = rest;
      this.putBack(node);
    }
    const { children } = this.node;
    children.forEach((node, index) => this.place(node, index, 0, children.length));
    this.markLandlord();
  }

  private clearSeePoker(): void {
    for (const node of this.node.children.toReversed()) this.putBack(node);
  }

  private putBack(node: Node): void {
    node.zIndex = 0;
    node.getComponent(PokerSee)!.resetAll();
    this.pool.putToPool(node);
  }
}
