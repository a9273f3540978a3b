import { type Node, type Prefab, stopTweens } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { highFirst } from '../cardOrder.ts';
import { PokerAttributes } from '../poker/PokerAttributes.ts';
import { PokerOut } from '../poker/PokerOut.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { SeatMap } from '../SeatMap.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { type SeatInfo, SeatOutPoker } from '../tableinfo/SeatInfo.ts';

export type ShownCards = readonly PokerAttributes[];

/** The cards that a seat has played. They stay until its next turn. */
export abstract class OutPokerArea extends XComponent {
  /** View seat. */
  seatIndex = -1;
  Pool!: ObjectPool;
  /** Counts how often the area was cleared. A delayed display is dropped when the count has changed. */
  private clearings = 0;

  protected abstract readonly template: Prefab;
  protected abstract layOut(cards: ShownCards): void;

  override onLoad(): void {
    super.onLoad();
    this.Pool = new ObjectPool(this.template);
  }

  override onDestroy(): void {
    this.Pool.clearPool();
    super.onDestroy();
  }

  protected get seat(): ReadOnly<SeatInfo> | undefined {
    return rData.getSeatInfo(this.seatIndex);
  }

  clear(): void {
    this.clearings++;
    for (const card of this.node.children.toReversed()) {
      stopTweens(card);
      card.zIndex = 0;
      card.getComponent(PokerOut)!.resetAll();
      this.Pool.putToPool(card);
    }
  }

  protected show(cards: ShownCards = []): void {
    this.clear();
    if (cards.length > 0) this.layOut(cards);
  }

  protected addCard(look: PokerAttributes, hasTag: boolean): Node {
    const node = this.Pool.getObject();
    const card = node.getComponent(PokerOut)!;
    card.reset();
    card.checkPokerFace(this.ownerId());
    if (look.isWild()) card.setWildValue(look.getWildValue());
    else card.setPokerValue(look.getPokerValue());
    card.updateLandlordTag(hasTag && rData.landLordIndex === this.seatIndex);
    stopTweens(node);
    node.scale = 1;
    this.node.addChild(node);
    return node;
  }

  private ownerId(): number {
    const user = rData.isReplay ? rpData.getReSeatInfo(this.seatIndex)?.userInfo : this.seat?.userInfo;
    return user?.uid ?? 0;
  }

  /** After a reconnect: shows each seat's latest play, except where the turn is. */
  protected restore(): void {
    if (TabelState.getMainStatus() < GameState.InGame) this.clear();
    else this.show(rData.nowTurnId === this.seatIndex ? [] : this.seat?.outPoker.showData);
  }

  protected showReplayed(): void {
    this.show(rpData.getReSeatInfo(this.seatIndex)?.outPoker.showData);
  }

  protected showStepBack({ index1, index2, index3 }: { index1: number; index2: number; index3: number }): void {
    if ([index1, index2, index3].includes(this.seatIndex)) this.showReplayed();
  }

  protected clearForFirstPlay(): void {
    if (SeatMap.getReLocalSid(rpData.oneIndex_sid) !== this.seatIndex) this.clear();
  }

  /** After the hand: shows the cards that the seat still holds, or its last play. The winner's play comes first. */
  protected showEnd(isReplay = false): void {
    const results = isFriendGame(rData.gamePattern) && !isReplay ? lastFriendHand() : rData.resultInfo.seats;
    const seatOf = (sid: number): number => (isReplay ? SeatMap.getReLocalSid(sid) : SeatMap.getLocalSid(sid));
    const result = results.find((entry) => entry?.sid && seatOf(entry.sid) === this.seatIndex);
    if (!result) return;
    const showNow = (): void =>
      this.show(result.cards.length > 0 ? this.inReach(heldCards(result.cards)) : this.lastPlay());
    this.clear();
    const { clearings } = this;
    if (rData.lastTurnIndex === this.seatIndex) showNow();
    else this.retainer.setTimeout(() => clearings === this.clearings && showNow(), rData.endOutDelayTime);
  }

  /** Arranges the cards so that they read from the left. */
  protected inReach(cards: ShownCards): ShownCards {
    return cards;
  }

  private lastPlay(): ShownCards {
    if (rData.cardGame.paysDuringHand || isFriendGame(rData.gamePattern)) return this.seat?.outPoker.showData ?? [];
    const { lastCards: poker, tzz: eigenvalues, laizi, dLaizi } = rData.resultInfo.lastCardsInfo;
    const play = Object.assign(new SeatOutPoker(), { poker, eigenvalues });
    play.createShowCards([laizi || 0, dLaizi || 0]);
    return play.showData;
  }
}

const lastFriendHand = (): readonly { sid: number; cards: readonly number[] }[] =>
  (rData.gameSession.roomResult.at(-1)?.seat ?? []).map(({ sid = 0, cards = [] }) => ({ sid, cards }));

/** The remaining cards: wild cards first, from low to high, then the others from high to low. */
function heldCards(codes: readonly number[]): ShownCards {
  const wild = rData.isCanReplay ? rpData.reWildInfo : rData.wildInfo;
  const cards = highFirst(codes).map((code) => {
    const card = new PokerAttributes();
    card.setPokerValue(code);
    const { isWild, wildNum } = PokerParse.isWildCard(code, wild);
    if (isWild) card.setWildValue(wildNum);
    return card;
  });
  return [...cards.filter((card) => card.isWild()).reverse(), ...cards.filter((card) => !card.isWild())];
}
