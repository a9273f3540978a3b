import { Animation, bind, instantiate, Node, type Prefab } from '#engine';
import { BloodPatternData } from '#client/room/main/tableinfo/BloodPatternData.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { followSeat } from '../core/followSeat.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomElementView } from '../core/RoomElementView.ts';
import { RoomBubbleChat } from './RoomBubbleChat.ts';
import type { BubblePlace } from './RoomBubbleHelper.ts';

const BANKRUPT = 4;
const Z = { chat: 5, bankrupt: 10, topUp: 20 };

/** Layer with the bubbles beside the seats. */
export class RoomBubbleView extends RoomElementView {
  pre_bubbleChat: Prefab | null = null;
  pre_bubbleBloodBankup: Prefab | null = null;
  pre_BubbleAddBean: Prefab | null = null;
  @bind(Node) nd_layer_bubbleChat!: Node;
  @bind(Node) nd_layer_bubbleBlood!: Node;

  /** By view seat. */
  comp_bubbleChatItem: RoomBubbleChat[] = [];
  nd_bubbleBankup: Node[] = [];
  nd_bubbleAddbean: Node[] = [];

  private get helper() {
    return roomClassics.helper.bubble;
  }

  override onLoad(): void {
    super.onLoad();
    Object.assign(this.helper.bubbleIsInit, { chat: false, bankup: false, addbean: false });
    this.helper.resigerView(this);
    this.insBubbleChat();
    this.insBubbleBankup();
    this.insBubbleAddBean();
  }

  /** The player may enter the room in the middle of a hand. */
  override start(): void {
    this.showBubbleBankup();
    this.showBubbleAddbean();
  }

  override onDestroy(): void {
    this.helper.cancelView(this);
    super.onDestroy();
  }

  private make(prefab: Prefab | null, layer: Node, { x, y, scaleX }: BubblePlace, zIndex: number): Node {
    const node = instantiate(prefab!);
    Object.assign(node, { scaleX, zIndex });
    node.setPosition(x, y);
    layer.addChild(node);
    return node;
  }

  /** Runs when the game is known. */
  insBubbleChat(): void {
    const { bubbleIsInit } = this.helper;
    if (bubbleIsInit.chat || rData.gamePattern === -1) return;
    bubbleIsInit.chat = true;
    for (let seat = 0; seat < roomClassics.getSeatLen(); seat++) {
      const place = this.helper.getBubbleChatInfo(seat);
      const node = this.make(this.pre_bubbleChat, this.nd_layer_bubbleChat, place, Z.chat + seat);
      const bubble = node.getComponent(RoomBubbleChat)!;
      bubble.bubbleIndex = seat;
      bubble.insInit();
      bubble.adapterPos();
      node.active = false;
      this.comp_bubbleChatItem.push(bubble);
    }
  }

  insBubbleBankup(): void {
    const { bubbleIsInit } = this.helper;
    if (bubbleIsInit.bankup || !rData.cardGame.paysDuringHand) return;
    bubbleIsInit.bankup = true;
    this.nd_bubbleBankup = this.makeBloodBubbles(
      this.pre_bubbleBloodBankup,
      (seat) => this.helper.getBubbleBankupInfo(seat),
      Z.bankrupt,
    );
  }

  insBubbleAddBean(): void {
    const { bubbleIsInit } = this.helper;
    if (bubbleIsInit.addbean || !rData.cardGame.paysDuringHand) return;
    bubbleIsInit.addbean = true;
    const placeOf = (seat: number) => this.helper.getBubbleAddBeanInfo(seat);
    this.nd_bubbleAddbean = this.makeBloodBubbles(this.pre_BubbleAddBean, placeOf, Z.topUp);
    for (const [seat, node] of this.nd_bubbleAddbean.entries()) node.children[0]!.x = placeOf(seat).innerX!;
  }

  private makeBloodBubbles(prefab: Prefab | null, placeOf: (seat: number) => BubblePlace, z: number): Node[] {
    return Array.from({ length: roomClassics.getSeatLen() }, (_, seat) => {
      const place = placeOf(seat);
      const node = this.make(prefab, this.nd_layer_bubbleBlood, place, z + seat);
      // The content of a mirrored bubble is not mirrored.
      node.children[0]!.scaleX = place.scaleX;
      roomClassics.tinyAdapterHorizontalNode(node, seat);
      followSeat(this, node, seat);
      node.active = false;
      return node;
    });
  }

  hideBubbleChat(seat?: number): void {
    for (const bubble of pick(this.comp_bubbleChatItem, seat)) bubble.forceHide();
  }

  /** Shows the bubbles of exactly those players who are bankrupt. */
  showBubbleBankup(seat?: number): void {
    if (!rData.cardGame.paysDuringHand || rData.isReplay === 1) return;
    for (const [each, node] of this.nd_bubbleBankup.entries()) {
      if (seat === undefined || each === seat) node.active = rData.Seat[each]?.userInfo.finishIndex === BANKRUPT;
    }
  }

  hideBubbleBankup(seat?: number): void {
    for (const node of pick(this.nd_bubbleBankup, seat)) node.active = false;
  }

  /** Shows a bubble while another player decides whether to go on with new money. */
  showBubbleAddbean(): void {
    for (const [seat, node] of this.nd_bubbleAddbean.entries()) {
      const isDeciding = rData.Seat[seat]?.userInfo.uid === BloodPatternData.bankruptcy.uid;
      if (!isDeciding || seat === 0 || rData.isEndGame) continue;
      node.active = true;
      node.getComponentInChildren(Animation)!.play();
    }
  }

  hideBubbleAddbean(seat?: number): void {
    for (const node of pick(this.nd_bubbleAddbean, seat)) {
      node.getComponentInChildren(Animation)!.stop();
      node.active = false;
    }
  }
}

/** Picks one element, or all of them. */
const pick = <T>(list: readonly T[], seat?: number): readonly T[] =>
  seat === undefined ? list : list.slice(seat, seat + 1);
