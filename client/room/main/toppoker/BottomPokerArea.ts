import { bind, bindAll, Node, stopTweens, tween } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { getMultipleInfoTxt } from '#client/src/common/mod/functions/rewards.ts';
import { GamePattern } from '#protocol/cards.ts';
import { type CardGame, gameOf } from '#protocol/games.ts';
import { hear } from '../hear.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { PokerTop } from '../poker/PokerTop.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame, isWildSkyfloorGame } from '../tableinfo/RoomData_PatternGuard.ts';

interface Row {
  gap: number;
  count: number;
  shift: number;
}
const ROW: Row = { gap: 60, count: 3, shift: 0 };

/** With wild figures beside them, the bottom cards stand closer together and further left. */
function rowOf({ bottom: count, wild }: CardGame): Row {
  if (count === 8) return { gap: 35, count, shift: 0 };
  return wild === 0 ? ROW : { gap: 30, count, shift: wild === 1 ? 25 : 55 };
}

const SCALE = 0.8;
const HALF_FLIP_SECONDS = 0.1;
const TIPS_SECONDS = { grow: 0.2, stay: 5, shrink: 0.1 };
/** How long the message about the early look covers the bottom cards. */
const MESSAGE_SECONDS = 1.85;
/** Kind of the temporary prop that shows the bottom cards early. */
const LOOK_FIRST = 1;
/** Patterns whose landlord does not take the cards at once: the wild figures show first, or nobody takes them. */
const SILENT: readonly number[] = [
  GamePattern.WILD,
  GamePattern.WILD_SKYFLOOR,
  GamePattern.BLOOD,
  GamePattern.BREAK_THROUGH,
];

/** In the blood game nobody takes the bottom cards: they stay face down until the hand is over. */
const areOpen = (state: GameState): boolean =>
  state >= (rData.cardGame.hasLandlord ? GameState.ShowBottomPoker : GameState.GameOver);

/** The bottom cards at the top of the table: face down until the landlord is known. */
export class BottomPokerArea extends XComponent {
  @bindAll(PokerTop) nd_row!: PokerTop[];
  @bind(Node) nd_multipleMask!: Node;
  @bind(Node) nd_multipleTips!: Node;

  /** True while the cards lie face down, so that the next reveal flips them. */
  _flopPokerState = true;
  private row = ROW;
  private isTelling = false;

  override onLoad(): void {
    super.onLoad();
    this.row = rowOf(gameOf(rData.gamePattern));
    this.node.x -= this.row.shift;
    // The left end of the row. The lower left corner of a card has no sign.
    this.nd_multipleMask.x = this.nd_multipleTips.x = -((this.row.count - 1) / 2) * this.row.gap - 24;
    hear(this, this.reveal, 'S2C_OVER_JDZ', 'REP_S2C_OVER_JDZ');
    hear(this, this.recover, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.forceUpdateArea, 'S2C_END_GAME', 'WILDANI_LASTOVER', 'REP_INGAME_BOTTOMPOKER');
    hear(this, this.overReplayShow, 'REP_OVERPLAY');
    NodeTool.onTouchEndWithAudio(this.nd_multipleMask, () => this.showMultipleTips(), this);
  }

  override onDisable(): void {
    this.stopTelling();
    this.hideMarks();
    this._flopPokerState = true;
  }

  show(): void {
    const isReplay = rData.isReplay === 1;
    const state = isReplay ? TabelState.getReplayMainStatus() : TabelState.getMainStatus();
    this.node.active = true;
    if (areOpen(state)) this.forceUpdateArea();
    else if (state >= GameState.StartGame && !isReplay && (rData.firstlook || rData.isHaveTemporayProp(LOOK_FIRST))) {
      this.lookFirst();
    } else this.showBacks();
  }

  /** The message about the early look covers the cards, so they turn when it has gone. */
  private lookFirst(): void {
    if (this.propTips()) {
      this.isTelling = true;
      this.scheduleOnce(this.turnEarly, MESSAGE_SECONDS);
    }
    if (this.isTelling) this.showBacks();
    else this.forceUpdateArea(true);
  }

  private readonly turnEarly = (): void => {
    this.isTelling = false;
    if (this._flopPokerState) this.show();
  };

  private stopTelling(): void {
    this.unschedule(this.turnEarly);
    this.isTelling = false;
  }

  hide(): void {
    this.stopTelling();
    for (const card of this.nd_row) {
      stopTweens(card.node);
      card.setBack(true, 0);
    }
    this.hideMarks();
  }

  private hideMarks(): void {
    stopTweens(this.nd_multipleTips);
    this.nd_multipleMask.active = this.nd_multipleTips.active = false;
  }

  recover(): void {
    if (areOpen(TabelState.getMainStatus())) this.forceUpdateArea();
  }

  private showBacks(): void {
    this._flopPokerState = true;
    this.hideMarks();
    this.place((card) => card.setBack(true, 0));
  }

  /** Turns the cards up at once. `isEarly`: the floor wild figure is not known yet. */
  forceUpdateArea(isEarly = false): void {
    this.place((card, code) => this.turnUp(card, code, isEarly));
    this.showMultipleMask();
    this._flopPokerState = false;
  }

  private overReplayShow(): void {
    this.place((card, code) => this.turnUp(card, code, false));
  }

  private place(draw: (card: PokerTop, code: number) => void): void {
    const codes = rData.isReplay ? rpData.re_pubCards : rData.bottomPokers;
    const { gap, count } = this.row;
    this.nd_row.forEach((card, index) => {
      const { node } = card;
      stopTweens(node);
      node.opacity = index < count ? 255 : 0;
      node.scale = SCALE;
      node.setPosition((index - (count / 2 - 0.5)) * gap, 0);
      if (index < count) draw(card, codes[index] ?? 0);
    });
  }

  private turnUp(card: PokerTop, code: number, isEarly: boolean): void {
    const tag = wildTagOf(code, isEarly);
    card.resetAll();
    card.setBack(false, tag === undefined ? code : PokerParse.getFigure(code), tag);
  }

  // The landlord is known

  private reveal(): void {
    this.updateArea();
    const pattern = rData.isReplay ? rpData.getGameTypeOfPlay() : rData.gamePattern;
    if (gameOf(pattern).wild > 0) events.emit('SHOW_WILD');
  }

  updateArea(): void {
    const step = isFourGame(rData.gamePattern) ? 0.01 : 0.3;
    if (this._flopPokerState) {
      const codes = rData.isReplay ? rpData.re_pubCards : rData.bottomPokers;
      this.nd_row.slice(0, this.row.count).forEach((card, index) => this.flip(card, codes[index] ?? 0, index * step));
    }
    this.retainer.setTimeout(() => this.onRevealed(), step * this.row.count * 1000);
  }

  private flip(card: PokerTop, code: number, delay: number): void {
    stopTweens(card.node);
    card.node.opacity = 255;
    card.node.scaleX = SCALE;
    tween(card.node)
      .delay(delay)
      .to(HALF_FLIP_SECONDS, { scaleX: 0 })
      .call(() => this.turnUp(card, code, true))
      .to(HALF_FLIP_SECONDS, { scaleX: SCALE })
      .start();
  }

  private onRevealed(): void {
    if (this.node.activeInHierarchy) this._flopPokerState = false;
    if (rData.isReplay) return;
    if (!rData.isThisPattern(SILENT)) events.emit('OVER_JDZ_ANI_UPDATE');
    this.showMultipleMask();
    this.showMultipleTips();
  }

  // Multiple of the bottom cards

  showMultipleMask(): void {
    const { bottomMultiple } = rData.multipleInfo;
    if (TabelState.getMainStatus() < GameState.ShowBottomPoker || bottomMultiple <= 1) return;
    NodeTool.setLabelForChild(this.nd_multipleMask, `x${bottomMultiple}`);
    this.nd_multipleMask.active = true;
  }

  showMultipleTips(): void {
    const { bottomMultiple, coefType } = rData.multipleInfo;
    if (bottomMultiple <= 1) return;
    const tips = this.nd_multipleTips;
    stopTweens(tips);
    tips.scale = 0;
    tips.active = true;
    NodeTool.setLabelForChild(tips, getMultipleInfoTxt(coefType, bottomMultiple));
    tween(tips)
      .to(TIPS_SECONDS.grow, { scale: 1 })
      .delay(TIPS_SECONDS.stay)
      .to(TIPS_SECONDS.shrink, { scale: 0 })
      .call(() => {
        tips.active = false;
        rData.multipleInfo.endTips();
      })
      .start();
  }

  /** Returns true when the message has just been shown. */
  private propTips(): boolean {
    const isNews = rData.takeLookTip();
    if (isNews) toast.show('开启优先看底牌');
    return isNews;
  }
}

/** 0 for a sky wild card, 1 for a floor wild card. */
function wildTagOf(code: number, isEarly: boolean): number | undefined {
  if (!isWildSkyfloorGame(rData.gamePattern)) return undefined;
  const { isWild, wildTag } = PokerParse.isWildCard(code, rData.wildInfo);
  const isFloorHidden = isEarly && TabelState.getMainStatus() < GameState.InGame;
  return isWild && !(wildTag === 1 && isFloorHidden) ? wildTag : undefined;
}
