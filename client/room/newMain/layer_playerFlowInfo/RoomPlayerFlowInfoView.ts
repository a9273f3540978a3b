import { bind, instantiate, Node, type Prefab, Sprite, type SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { CardSetPlanting } from '#client/room/main/player/CardSetPlanting.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { RoomChatExpression } from '../chatExpression/RoomChatExpression.ts';
import { followSeat } from '../core/followSeat.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomElementView } from '../core/RoomElementView.ts';
import { RoomInterActive } from '../interActive/RoomInterActive.ts';
import { RoomBloodPressureItem } from './RoomBloodPressureItem.ts';
import { RoomLandLordCenter } from './RoomLandLordCenter.ts';
import { type Amount, RoomSettleMentItem } from './RoomSettleMentItem.ts';

const FLYING = 'bloodRankFly';

/** Layer for what passes over the seats: amounts, words, places, skills, and the landlord's hat. */
export class RoomPlayerFlowInfoView extends RoomElementView {
  pre_settleMent: Prefab | null = null;
  pre_bloodpressure: Prefab | null = null;
  pre_landlordCenter: Prefab | null = null;
  pre_cardSkills: Prefab | null = null;
  @bind(Node) nd_gameFlowLayer!: Node;
  @bind(Node) nd_bloodPressureLayer!: Node;
  @bind(Node, 'nd_cardSkillsLayer') nd_cardSkillLayer!: Node;
  @bind(RoomChatExpression) comp_chatExpression!: RoomChatExpression;
  @bind(RoomInterActive) comp_roominterActive!: RoomInterActive;

  /** By view seat. */
  comp_settleMentItem: RoomSettleMentItem[] = [];
  comp_bloodpressureItem: RoomBloodPressureItem[] = [];
  comp_cardSkills: CardSetPlanting[] = [];
  comp_landlordCenter!: RoomLandLordCenter;
  /** Tags that are not in use. */
  nd_bloodRankFly: Node[] = [];
  _flyingSidCache = new Map<number, boolean>();

  override onLoad(): void {
    super.onLoad();
    this.build();
    roomClassics.helper.playerFlow.resigerView(this);
  }

  override start(): void {
    this.runInit();
  }

  override onDestroy(): void {
    roomClassics.helper.playerFlow.cancelView(this);
    super.onDestroy();
  }

  private build(): void {
    const { playerFlow } = roomClassics.helper;
    const seats = Array.from({ length: roomClassics.getSeatLen() }, (_, seat) => seat);
    this.comp_settleMentItem = seats.map((seat) => {
      const item = make(this.pre_settleMent, RoomSettleMentItem, this.nd_gameFlowLayer, seat);
      item.insInit(playerFlow.getGameFlowPos(seat));
      return item;
    });
    if (rData.cardGame.paysDuringHand) {
      this.comp_bloodpressureItem = seats.map((seat) => {
        const item = make(this.pre_bloodpressure, RoomBloodPressureItem, this.nd_bloodPressureLayer, seat);
        const { x, y } = playerFlow.getBloodPressurePos(seat);
        item.node.setPosition(x, y);
        item.insInit();
        return item;
      });
    }
    const hat = instantiate(this.pre_landlordCenter!);
    hat.active = false;
    hat.setPosition(0, 180);
    this.node.addChild(hat);
    this.comp_landlordCenter = hat.getComponent(RoomLandLordCenter)!;
    this.comp_landlordCenter.insInit();
    this.comp_cardSkills = seats.map((seat) => {
      const item = make(this.pre_cardSkills, CardSetPlanting, this.nd_cardSkillLayer, seat);
      const { x, y } = playerFlow.getCardSkillsPos(seat);
      item.node.setPosition(x, y);
      item.insInit();
      return item;
    });
    this.comp_chatExpression.insInit(seats.length);
    this.comp_roominterActive.insInit();
  }

  runInit(): void {
    if (rData.isEndGame) void this.showAllSettleMent();
  }

  runReset(): void {
    this.hideAllSettleMent();
    this.hideLandlordCenter();
  }

  // Amounts

  /** Waits until the last play has had its effect. */
  async showAllSettleMent(): Promise<void> {
    const isLatest = newest(this, 'hand');
    if (isFriendGame(rData.gamePattern)) {
      const seats = rData.gameSession.roomResult.at(-1)?.seat ?? [];
      for (const [index, { isWin, changeScore = 0 }] of seats.entries()) {
        this.showAmount(index, Boolean(isWin), changeScore);
      }
      return;
    }
    if (rData.isReplay === 1 || rData.cardGame.paysDuringHand) return;
    const { seats, spring } = rData.resultInfo;
    if (spring || rData.resultDelayTime > 0) await sleep(rData.resultDelayTime * 1000);
    if (!isLatest()) return;
    for (const [index, seat] of seats.entries()) if (seat) this.showAmount(index, seat.isWin, seat.changeCoin);
  }

  private showAmount(index: number, isWin: boolean, change: number): void {
    const bean = `${isWin ? '+' : '-'}${calcValueZh(Math.abs(change))}`;
    this.showSingleSettleMent({ index, bean, isWin, hideTime: 3 });
  }

  showSingleSettleMent({ index, ...amount }: Amount & { index: number }): void {
    this.comp_settleMentItem[index]?.show(amount);
  }

  hideAllSettleMent(): void {
    newest(this, 'hand');
    for (const item of this.comp_settleMentItem) item.hide();
  }

  // Words of the blood game

  showPressure(word: number, seat: number): void {
    this.comp_bloodpressureItem[seat]?.show(word);
  }

  hidePressure(): void {
    for (const item of this.comp_bloodpressureItem) item.hide();
  }

  // The landlord's hat

  showLandlordCenter(seat: number, callback: () => void): void {
    const box = roomClassics.helper.player.view?.comp_playerItem[seat];
    if (box) this.comp_landlordCenter.show(box.getlandLordHatWorldPos(), callback);
  }

  hideLandlordCenter(): void {
    this.comp_landlordCenter.hide();
  }

  // Places of the blood game

  /** Flies a tag from the middle to its place at a seat. */
  showBloodRank(seat: number, world: Vec2, picture: SpriteFrame | null, callback: () => void): void {
    if (this._flyingSidCache.get(seat)) return;
    this._flyingSidCache.set(seat, true);
    const tag = this.nd_bloodRankFly.pop() ?? this.newTag();
    const { x, y } = this.node.toLocal(world);
    tag.sprite!.spriteFrame = picture;
    Object.assign(tag, { x: 0, y: 0, active: true });
    stopTweens(tag);
    tween(tag)
      .delay(0.2)
      .to(0.5, { x, y }, { easing: 'smooth' })
      .call(() => {
        this._flyingSidCache.delete(seat);
        this.putAway(tag);
        callback();
      })
      .start();
  }

  private newTag(): Node {
    const tag = new Node(FLYING);
    tag.addComponent(Sprite, { sizeMode: 'raw' });
    this.node.addChild(tag);
    return tag;
  }

  private putAway(tag: Node): void {
    tag.active = false;
    tag.sprite!.spriteFrame = null;
    this.nd_bloodRankFly.push(tag);
  }

  hideAllBloodRank(): void {
    this._flyingSidCache.clear();
    this.nd_bloodRankFly = [];
    for (const tag of this.node.children) {
      if (tag.name !== FLYING) continue;
      stopTweens(tag);
      this.putAway(tag);
    }
  }

  // Card skills

  showCardSkill(seat: number): void {
    this.comp_cardSkills[seat]?.addSkills();
  }

  resetCardSkill(): void {
    for (const item of this.comp_cardSkills) item.runReset();
  }
}

/** Creates an item for a seat. It moves along with the seat when the screen has another shape. */
function make<T extends XComponent & { seatIndex: number }>(
  source: Prefab | null,
  type: new () => T,
  parent: Node,
  seat: number,
): T {
  const place = new Node(`seat_${seat}`);
  parent.addChild(place);
  const node = instantiate(source!);
  place.addChild(node);
  const item = node.getComponent(type)!;
  item.seatIndex = seat;
  followSeat(item, place, seat);
  return item;
}
