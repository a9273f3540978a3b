import { bind, Node, type Prefab, stopTweens, type Vec2 } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';

/** Cards of the deal, by their index in the hand. Both ends are included. */
export interface PostInterval {
  start: number;
  end: number;
}

export interface PostBatch {
  indexInterval: PostInterval;
  /** Runs when the last card of the batch has landed. */
  finishCb?: () => void;
}

export interface PostFlight extends PostBatch {
  pos: Vec2;
  index: number;
  /** Runs when the card leaves. */
  startCb: () => void;
}

/** Delay between two cards. */
const STEP_SECONDS = 0.05;

/** Base class of the hands: the place where a seat's cards are dealt to. */
export abstract class PokerAreaBase extends XComponent {
  @bind(Node) nd_postBox!: Node;

  pre_postView: Prefab | null = null;
  /** View seat: 0 the player. */
  seatIndex = 0;
  postViewPool: ObjectPool | null = null;
  /** Cards for each seat in this deal, and how many have arrived. */
  pokerTotal = 0;
  pokerCount = 0;
  isSelf = false;
  readonly tweenCfg = { flyTime: 0.6 };

  /** Can be set only once; later prefabs are ignored. */
  set PrePostView(prefab: Prefab) {
    if (this.postViewPool) return;
    this.pre_postView = prefab;
    this.postViewPool = new ObjectPool(prefab);
  }

  get SeatIndex(): number {
    return this.seatIndex;
  }
  set SeatIndex(seat: number) {
    if (this.seatIndex <= 0) this.seatIndex = seat;
  }

  /** Returns where these cards land. */
  abstract getPokerPos(batch: { indexInterval: PostInterval }): Vec2[];
  /** Animates the flight of one card. It has to end with `land`. */
  abstract postTween(card: Node, flight: PostFlight): void;

  /** Deals cards from a point in world coordinates. */
  post(center: Vec2, batch: PostBatch): void {
    const from = this.nd_postBox.toLocal(center);
    const places = this.getPokerPos(batch);
    const { start, end } = batch.indexInterval;
    for (let index = start; index <= end; index++) {
      const card = this.postViewPool!.getObject();
      this.nd_postBox.addChild(card);
      card.setPosition(from.x, from.y);
      card.scale = 1;
      card.active = true;
      const pos = places[this.isSelf ? index - start : 0] ?? { x: 0, y: 0 };
      // All seats get their cards at the same time, so one sound is enough.
      const startCb = (): void => {
        if (this.isSelf && index % 2 === 0) gameAudio.dealPokerEffect();
      };
      this.postTween(card, { ...batch, pos, index, startCb });
    }
  }

  /** Seconds until a card leaves. */
  protected waitOf(index: number): number {
    return Math.max(0, index * STEP_SECONDS - 0.01);
  }

  protected land(card: Node, { index, indexInterval, finishCb }: PostFlight): void {
    this._deleteOne(card);
    if (index === indexInterval.end) finishCb?.();
  }

  deletePoker(): void {
    for (const card of this.nd_postBox.children.toReversed()) this._deleteOne(card);
  }

  _deleteOne(card: Node): void {
    stopTweens(card);
    card.active = false;
    this.postViewPool!.putToPool(card);
  }

  override onDestroy(): void {
    this.postViewPool?.clearPool();
    super.onDestroy();
  }
}
