import { bind, bindOptional, Node, type SpriteFrame } from '#engine';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { PokerAttributes } from '#client/room/main/poker/PokerAttributes.ts';
import type { CardCode } from '#protocol/cards.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { ModLoadAsset } from '../mod/ModLoadAsset.ts';
import { POKER_FACES } from './pokerFaces.ts';

const LITTLE_JOKER = 16;

/** Which column of the card-face table holds the position for each kind of card. */
const PLACES: Readonly<Record<string, 'outPokerPos' | 'seePokerPos'>> = {
  play_poker_: 'outPokerPos',
  mini_poker_: 'seePokerPos',
};

/**
 * A playing card: figure and suit, a joker, or a wild card with the figure that it replaces. A card face (skin) of its
 * player replaces the large suit. Subclasses set the kind of card; the nodes come from `CardParts` of the kit.
 */
export class PokerView extends XComponent {
  @bind(Node, 'bg') bgNode!: Node;
  @bind(Node, 'figure') figureNode!: Node;
  @bind(Node, 'pattern') patternNode!: Node;
  @bind(Node, 'joker') jokerNode!: Node;
  @bindOptional(Node) nd_pokerface: Node | null = null;
  @bindOptional(Node, 'nd_patternSm') nd_pattenSm: Node | null = null;
  @bindOptional(Node, 'nd_joker_z') nd_jokerZ: Node | null = null;
  @bindOptional(Node, 'nd_joker_m') nd_jokerM: Node | null = null;
  @bindOptional(Node) nd_landlordTag: Node | null = null;

  /** Prefix of the picture names for this kind of card, and its background. */
  pokerName = 'poker_view_';
  bgName = 'poker_view_bg';

  PokerAttribute: PokerAttributes | null = null;
  /** Names of the pictures that are drawn now. */
  figureName = '';
  pattenName = '';
  /** Card face (skin) of the player; 0: none. */
  skinId = 0;
  _isUseFace = false;
  /**
   * `_pokerFacePosX`: position before it is moved for the length of the hand. `noChangeX`, `nochangeY`: position in the
   * prefab.
   */
  _pokerFacePosX = 8;
  noChangeX = 0;
  nochangeY = 0;
  private hasPlace = false;
  /** Id of the card face that is loaded into the node. */
  private loadedFace = 0;

  override onLoad(): void {
    super.onLoad();
    this.create();
  }

  /** Also works before the card is on the stage. */
  create(): void {
    this.PokerAttribute ??= new apc.PokerAttributes!();
    if (this.hasPlace || !this.nd_pokerface) return;
    this.hasPlace = true;
    ({ x: this.noChangeX, y: this.nochangeY } = this.nd_pokerface);
    this._pokerFacePosX = this.noChangeX;
  }

  setPokerValue(code: CardCode): void {
    this.create();
    this.PokerAttribute!.setPokerValue(code);
    this.updateSpriteFrames();
  }

  /** Above 0: draws a wild card with this figure. */
  setWildValue(figure: number): void {
    this.create();
    this.PokerAttribute!.setWildValue(figure);
    this.updateSpriteFrames();
  }

  getPokerValue(): CardCode {
    return this.PokerAttribute?.getPokerValue() ?? 0;
  }

  /** @outside */
  getPokerAttribute(): PokerAttributes | null {
    return this.PokerAttribute;
  }

  // Card face

  /** Sets the player's card face. Call it before the card is drawn. */
  checkPokerFace(uid: number): void {
    if (!this.nd_pokerface) return;
    this.create();
    this._isUseFace = false;
    const skin = table.skinInfo.find((info) => info.uid === uid);
    if (!skin) return;
    this.skinId = skin.pokerFaceId || 0;
    this._isUseFace = this.skinId !== 0;
    if (!this._isUseFace) return;
    const { x, y } = this.getPokerFacePos();
    this.nd_pokerface.setPosition(x, y);
    this._pokerFacePosX = x;
  }

  /** In a long hand, moves the card face to the visible part of the card. The last card is always fully visible. */
  changePokerFaceX(handLength: number, isLast: boolean): void {
    const row = POKER_FACES[this.skinId];
    if (!this.nd_pokerface || !row) return;
    const { x, y } = this.getPokerFacePos();
    if (isLast) this.nd_pokerface.setPosition(x, y);
    else if (row.handLen.includes(handLength)) this.nd_pokerface.x = this._pokerFacePosX + row.offset;
  }

  getPokerFacePos(): { x: number; y: number } {
    const row = POKER_FACES[this.skinId];
    const [x, y] = row?.[PLACES[this.pokerName] ?? 'pos'] ?? [this.noChangeX, this.nochangeY];
    return { x, y };
  }

  updateLandlordTag(isShown: boolean): void {
    NodeTool.setActivity(this.nd_landlordTag, isShown);
    this.changeSpriteFrame(this.nd_landlordTag, this.frame('tips_landlord'));
  }

  // Reset

  reset(): void {
    this.PokerAttribute?.reset();
    if (this.nd_pokerface) this.nd_pokerface.x = this._pokerFacePosX;
  }

  resetAll(): void {
    for (const node of [this.bgNode, this.figureNode, this.patternNode, this.jokerNode])
      this.changeSpriteFrame(node, null);
    this.figureName = '';
    this.pattenName = '';
    this.skinId = 0;
    this._isUseFace = false;
    this.reset();
  }

  changeSpriteFrame(node: Node | null, frame: SpriteFrame | null): void {
    NodeTool.setSpriteFrame(node, frame);
  }

  // Drawing

  updateSpriteFrames(): void {
    this.figureName = '';
    this.pattenName = '';
    const card = this.PokerAttribute!;
    const figure = card.isWild() ? card.getWildValue() : card.getFigure();
    if (!card.isWild() && card.getPokerValue() <= 0) return;
    this.changeSpriteFrame(this.bgNode, this.frame(this.bgName));
    if (!card.isWild() && figure >= LITTLE_JOKER) return this.drawJoker(figure);
    const suit = card.isWild() ? 5 : card.getPattern();
    const colour = card.isWild() ? '' : suit % 2 === 1 ? '.1' : '.2';
    this.figureName = `${this.pokerName}${figure}${colour}`;
    this.pattenName = this.largeSuit(suit);
    this.drawSuited(`poker_view_g${suit}_sm`);
  }

  private largeSuit(suit: number): string {
    if (this.pokerName === 'play_poker_') return `poker_view_g${suit}_sm`;
    return `${this.pokerName}g${suit}${this.pokerName === 'poker_view_' ? '_big' : ''}`;
  }

  private drawSuited(smallSuit: string): void {
    for (const node of [this.jokerNode, this.nd_jokerZ, this.nd_jokerM]) NodeTool.setActivity(node, false);
    this.show(this.figureNode, this.figureName);
    this.show(this.patternNode, this.pattenName);
    this.show(this.nd_pattenSm, smallSuit);
    this.wearFace(this.patternNode, this._isUseFace && this.nd_pokerface !== null);
  }

  private drawJoker(figure: number): void {
    this.figureName = `${this.pokerName}${figure}`;
    this.changeSpriteFrame(this.jokerNode, this.frame(this.figureName));
    for (const node of [this.figureNode, this.patternNode, this.jokerNode, this.nd_pattenSm])
      NodeTool.setActivity(node, false);
    const hasFace = this._isUseFace && this.nd_pokerface !== null && this.nd_jokerZ !== null;
    this.show(this.nd_jokerZ, `poker_view_${figure}_z`);
    this.show(this.nd_jokerM, `poker_view_${figure}_m`);
    this.wearFace(this.nd_jokerM, hasFace);
  }

  /** Shows the card face instead of a sign. The sign stays until the face is loaded. */
  private wearFace(sign: Node | null, hasFace: boolean): void {
    const isThere = hasFace && this.loadedFace === this.skinId;
    NodeTool.setActivity(sign, !isThere);
    NodeTool.setActivity(this.nd_pokerface, isThere);
    if (hasFace && !isThere) void this.loadFace(sign);
  }

  private show(node: Node | null, frame: string): void {
    NodeTool.setActivity(node, true);
    this.changeSpriteFrame(node, this.frame(frame));
  }

  private frame(name: string): SpriteFrame | null {
    return table.pokerAtlas?.getSpriteFrame(name) ?? null;
  }

  /** Loads the card face. The card may have been reset or given to another player by the time it arrives. */
  private async loadFace(sign: Node | null): Promise<void> {
    const id = this.skinId;
    const face = await ModLoadAsset.loadRes(id, this.retainer, '', GoodKind.PokerFace);
    if (!face || !this.isValid || !this._isUseFace || this.skinId !== id) return;
    this.loadedFace = id;
    this.changeSpriteFrame(this.nd_pokerface, face);
    NodeTool.setActivity(this.nd_pokerface, true);
    NodeTool.setActivity(sign, false);
  }
}
