import { bind, bindAll, Label, Node, stopTweens, type TouchEvent, tween, Widget } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { getMultipleInfoTxt } from '#client/src/common/mod/functions/rewards.ts';
import type { CardCode } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { hear } from '../hear.ts';
import * as gridAds from '../main/gridAds.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { PokerTop } from '../poker/PokerTop.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame, isFriendGame, isMatchGame, isWildGame } from '../tableinfo/RoomData_PatternGuard.ts';

const LOWEST_FIGURE = 3;
const MANY = 4;
const INK = { many: 0xcd423b, none: 0xd8c6bc, some: 0xc49081 };
/** Width of the stake and the multiple at the right edge. */
const LABELS = 346;
const TURN_SECONDS = 0.2;
const TIP_SECONDS = 5;
const figureOf = (card: CardCode): number => PokerParse.getFigure(card);

/** Card counter: counts the cards of each figure in the other hands, and shows the bottom cards and the wild figures. */
export class RemeberPoker extends XComponent {
  @bind(Node) bg_cardRecord!: Node;
  @bind(Node) nd_content!: Node;
  @bind(Node) nd_columns!: Node;
  /** The big joker's label comes first. */
  @bindAll(Label, 'layer_pokerCount') counts!: Label[];
  /** Background of the small cards. */
  @bind(Node) nd_well!: Node;
  @bindAll(PokerTop, 'layer_minipoker') cards!: PokerTop[];
  @bindAll(Node, 'layer_wildTag') nd_wildTag!: Node[];
  @bind(Node) btn_retract!: Node;
  @bind(Node) multiple_mask!: Node;
  @bind(Node) multiple_tips!: Node;

  /** Counts by figure, from 3 up to the big joker. */
  pokerCountArr: number[] = [];
  private lbl_pokerCountArr: Label[] = [];
  private isShow = false;
  /** True while the bottom cards turn and the last wild figure is drawn. The panel would show them too early. */
  private isReveal = false;

  onInstantiate(): void {
    this.lbl_pokerCountArr = [...this.counts].reverse();
    const step = isFourGame(rData.gamePattern) ? 25 : 30;
    this.cards.forEach(({ node }, i) => {
      node.active = false;
      node.x = 30 + i * step;
    });
    this.setWidth();
    this.retainer.on(view.adapter.event.ON_RESIZED, this.setWidth, this);
    hear(this, this.show, 'S2C_REMEMBERCARD_INFO');
    hear(this, () => rData.isEndGame || this.activeSelf(), 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.outUpdateCount, 'S2C_CARDS_OUT');
    hear(this, () => (this.isReveal = true), 'S2C_OVER_JDZ');
    hear(this, this.onRevealed, 'OVER_JDZ_ANI_UPDATE', 'S2C_FIRST_OUTCARDS', 'S2C_RECOVER_GAME');
    hear(this, () => this.isShow && this.setMultiple_mask(), 'S2C_UPDATE_COEF');
    hear(this, this.hide, 'HIDE_REMEBER', 'S2C_END_GAME', 'NEXT_GAME');
    hear(this, this.isShowOpactiy, 'CONTROL_REMEBER');
    hear(this, this.fold, 'REP_HIDESOMETHING');
    hear(this, this.onReplayOver, 'REP_OVERPLAY');
    onTap(this.node, this.isShowOpactiy, this);
    onTap(this.btn_retract, this.onArrow, this);
    // The hand may have ended while this was loading. Then `show` changes nothing.
    this.fold();
    this.show();
  }

  offEvent(): void {
    this.retainer.offAll();
  }

  /** Keeps a wide panel clear of the labels at the right. */
  private setWidth(): void {
    const width = gameOf(rData.gamePattern).counterWidth;
    const widget = this.node.getComponent(Widget);
    if (widget) widget.centerX = Math.min(0, (view.win_size.width - width) / 2 - LABELS);
    widget?.updateAlignment();
    this.node.width = this.bg_cardRecord.width = width;
    this.nd_content.x = -width / 2;
    this.nd_columns.x = width;
  }

  private onRevealed(): void {
    if (!this.isReveal) return;
    this.isReveal = false;
    this.show();
  }

  show(): void {
    if (this.isReveal) return;
    const isOptional = isFriendGame(rData.gamePattern) || isMatchGame(rData.gamePattern);
    if (isOptional && rData.readRoomObj.recordCard !== 1) this.fold();
    else if (!rData.isEndGame) {
      this.node.getComponent(Widget)?.updateAlignment();
      this.activeSelf();
    }
  }

  /** Builds the panel from the cards that the other seats still hold. */
  activeSelf(): void {
    if (!rData.remeberinfo.isShow) {
      this.fold();
      return;
    }
    this.setPoker();
    if (rData.isWildPattern()) this.placeWildTags();
    this.setMultiple_mask();
    this.countAll();
    if (!this.isShow) {
      this.node.scale = 0;
      this.node.active = true;
      this.turnTo(true);
    }
    if (isFourGame(rData.gamePattern)) return;
    rData.remeberinfo.setOpen(true);
    events.emit('CONTROL_BOTTOM_AREA', false);
  }

  private fold(): void {
    stopTweens(this.node);
    this.node.active = false;
    this.isShow = false;
  }

  /** Also shows the bottom cards at the top of the table again. */
  private hide(): void {
    if (this.isShow) events.emit('CONTROL_BOTTOM_AREA', true);
    this.fold();
    rData.remeberinfo.setOpen(false);
  }

  private onReplayOver(): void {
    if (!rData.isEndGame && TabelState.getMainStatus() === GameState.InGame) this.activeSelf();
  }

  private onArrow(event: TouchEvent): void {
    // Otherwise the counter would get the tap, too, and open again.
    event.stopPropagation();
    this.isShowOpactiy();
  }

  isShowOpactiy(): void {
    events.emit('CONTROL_BOTTOM_AREA', this.isShow);
    this.turnTo(!this.isShow);
    rData.remeberinfo.setOpen(this.isShow);
  }

  private turnTo(isShow: boolean): void {
    this.isShow = isShow;
    gridAds.leaveToCounter(isShow);
    stopTweens(this.node);
    tween(this.node)
      .to(TURN_SECONDS, { scale: isShow ? 1 : 0 })
      .start();
  }

  // Counters

  /** Another seat has played. */
  private outUpdateCount(): void {
    if (!rData.remeberinfo.isShow || rData.lastTurnIndex === 0) return;
    rData.remeberinfo.countPlay();
    this.countAll();
  }

  /** Before the bottom cards are open, all counts stay at 0. */
  private countAll(): void {
    this.pokerCountArr = this.lbl_pokerCountArr.map(() => 0);
    if (TabelState.getMainStatus() >= GameState.ShowBottomPoker) {
      for (const card of rData.remeberinfo.otherCards) this.pokerCountArr[figureOf(card) - LOWEST_FIGURE]!++;
    }
    this.lbl_pokerCountArr.forEach((label, i) => {
      const count = this.pokerCountArr[i]!;
      NodeTool.setLabel(label, count);
      label.node.color = count >= MANY ? INK.many : count === 0 ? INK.none : INK.some;
    });
  }

  // Bottom cards and wild figures

  private setPoker(): void {
    for (const { node } of this.cards) node.active = false;
    this.nd_well.active = rData.cardGame.hasLandlord;
    if (!this.nd_well.active) return;
    const { bottomPokers, wildInfo } = rData;
    bottomPokers.forEach((card, i) => {
      const wild = wildInfo.indexOf(figureOf(card));
      this.showCard(i, wild >= 0 ? figureOf(card) : card, wild);
    });
    if (!rData.isWildPattern()) return;
    wildInfo.forEach((figure, i) => {
      if (figure > 0) this.showCard(bottomPokers.length + 1 + i, figure, i);
    });
  }

  /** `wild`: 0 for the sky figure, 1 for the floor figure, -1 for a plain card. */
  private showCard(at: number, value: number, wild: number): void {
    const card = this.cards[at];
    if (!card) return;
    card.node.active = true;
    this.nd_well.width = card.node.x + 20;
    card.setBack(false, value, wild, wild >= 0);
  }

  private placeWildTags(): void {
    // A single wild figure is neither sky nor floor.
    if (isWildGame(rData.gamePattern)) {
      NodeTool.setSpriteFrame(this.nd_wildTag[0], rData.pokerAtlas?.getSpriteFrame('mini_poker_g5') ?? null);
    }
    this.nd_wildTag.forEach((tag, i) => {
      const label = this.lbl_pokerCountArr[rData.wildInfo[i]! - LOWEST_FIGURE];
      tag.active = label !== undefined;
      if (label) tag.x = this.nd_columns.x + label.node.x + 4;
    });
  }

  private setMultiple_mask(): void {
    const { bottomMultiple, coefType, isTimeToHideTips } = rData.multipleInfo;
    this.multiple_mask.active = !isFourGame(rData.gamePattern) && bottomMultiple > 1;
    if (!this.multiple_mask.active) return;
    NodeTool.setLabelForChild(this.multiple_mask, `x${bottomMultiple}`);
    if (isTimeToHideTips) return;
    rData.multipleInfo.endTips();
    const tips = this.multiple_tips;
    NodeTool.setLabelForChild(tips, getMultipleInfoTxt(coefType, bottomMultiple));
    tips.active = true;
    tips.scale = 0;
    tween(tips)
      .to(TURN_SECONDS, { scale: 1 })
      .delay(TIP_SECONDS)
      .to(0.1, { scale: 0 })
      .call(() => (tips.active = false))
      .start();
  }
}
