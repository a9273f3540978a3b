import { bindOptional, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { PokerView } from '#client/src/common/poker/PokerView.ts';
import { GamePattern } from '#protocol/cards.ts';
import { rData } from '../tableinfo/RData.ts';

/** Kinds of wild card; -1 is none. */
const SKY = 0;
const FLOOR = 1;
const PLAIN = -1;
const TAG_PLACE = [10, 20] as const;

/** A small card at the top of the table, face up or down. */
export class PokerTop extends PokerView {
  @bindOptional(Node, 'wildTag_sky') nd_wildSkyTag: Node | null = null;
  @bindOptional(Node, 'wildTag_floor') nd_wildFloorTag: Node | null = null;

  readonly backPokerName = 'mini_poker_back';
  override pokerName = 'mini_poker_';
  override bgName = 'mini_poker_bg';

  isBack = false;
  _isNeedShowWildTag = false;

  override onLoad(): void {
    super.onLoad();
    for (const tag of [this.nd_wildSkyTag, this.nd_wildFloorTag]) tag?.setPosition(...TAG_PLACE);
  }

  /** With a `wildTag`, `value` is the wild figure, otherwise a card code. */
  setBack(isBack: boolean, value: number, wildTag?: number, showsTag = false): void {
    this.isBack = isBack;
    this._isNeedShowWildTag = showsTag;
    this.updateSpriteFrame(value, wildTag);
  }

  updateSpriteFrame(value: number, wildTag = PLAIN): void {
    if (this.isBack) this.drawBack();
    else if (wildTag === PLAIN) {
      this.PokerAttribute?.reset();
      this.setPokerValue(value);
    } else this.setWildValue(value);
    this.setWildTagShow(this._isNeedShowWildTag && !this.isBack ? wildTag : PLAIN);
  }

  setWildTagShow(tag: number): void {
    const hasTwo = rData.gamePattern === GamePattern.WILD_SKYFLOOR;
    NodeTool.setActivity(this.nd_wildSkyTag, hasTwo && tag === SKY);
    NodeTool.setActivity(this.nd_wildFloorTag, hasTwo && tag === FLOOR);
  }

  private drawBack(): void {
    const { figureNode, patternNode, jokerNode, nd_pokerface, nd_pattenSm, nd_jokerZ, nd_jokerM } = this;
    for (const part of [figureNode, patternNode, jokerNode, nd_pokerface, nd_pattenSm, nd_jokerZ, nd_jokerM])
      NodeTool.setActivity(part, false);
    this.changeSpriteFrame(this.bgNode, rData.pokerAtlas?.getSpriteFrame(this.backPokerName) ?? null);
  }
}
