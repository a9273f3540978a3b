import { bind, engine, Label } from '#engine';
import { TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { typeOf, valueOf } from '../handpoker/picking.ts';
import { hear } from '../hear.ts';
import { moves } from '../moves.ts';
import { ownPlay } from '../ownPlay.ts';
import { rData } from '../tableinfo/RData.ts';
import { isWildGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { SelectPokerType } from '../toppoker/SelectPokerType.ts';

/** For this long, a tap may have been meant for 不加倍, which stood in the same place. */
const SLIP_SECONDS = 1;

/** Asks the server to open the player's hand. Returns true when it agrees. */
export async function openHand(): Promise<boolean> {
  if (!(await moves.openHand())) return false;
  events.emit('INGAME_OPENDEAL');
  return true;
}

/** Buttons of the player's turn: pass or open the hand, hint, play. */
export class CanOutArea extends XComponent {
  @bind(Button) btn_pass!: Button;
  @bind(Button) btn_prompt!: Button;
  @bind(Button) btn_out!: Button;
  @bind(Button) btn_openDeal!: Button;
  @bind(Label) mulitple!: Label;

  /** Index of the hint that the next tap raises. */
  PromptIndex = 0;
  private mayOpen = false;
  private shownAt = -Infinity;

  override onLoad(): void {
    super.onLoad();
    this.bindTap(this.btn_pass, () => ownPlay.make([], 0));
    this.bindTap(this.btn_prompt, this._onClickPrompt);
    this.bindTap(this.btn_out, this._onClickOut);
    this.bindTap(this.btn_openDeal, () => this.onClickOpenDeal());
    hear(this, () => (this.node.active = false), 'INITIACIVE_OUT_MYOUT');
  }

  private bindTap({ node }: Button, tap: () => unknown): void {
    NodeTool.onClickEnd(node, () => this.node.active && tap.call(this), this);
  }

  override onEnable(): void {
    this.shownAt = engine.time;
    this.mayOpen = false;
    this.scheduleOnce(this.letOpen, SLIP_SECONDS);
    this.togetherFlash();
  }

  override onDisable(): void {
    this.unschedule(this.letOpen);
  }

  private readonly letOpen = (): void => void (this.mayOpen = true);

  togetherFlash(): void {
    const mayOpen = rData.isNeedOpenDeal === 1;
    this.btn_pass.node.active = !mayOpen;
    this.btn_openDeal.node.active = mayOpen;
    this.btn_openDeal.node.x = this.btn_pass.node.x;
    NodeTool.setLabel(this.mulitple, `X${rData.openDealMultiple}`);
    this.mulitple.node.active = !rData.isAnyOpen;
    this.passBtnDisable();
    this.promptBtnDisable();
    this.outBtnDisable();
  }

  passBtnDisable(): void {
    this.btn_pass.disable = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
  }

  promptBtnDisable(): void {
    this.btn_prompt.disable = this.hints.length === 0;
  }

  /** Runs after every change of the selection. */
  outBtnDisable(): void {
    const cards = rData.SelfPokerSelect.getSelectedPoker();
    const tzz = cards.length > 0 ? valueOf([...cards]) : 0;
    this.btn_out.disable = !this.isPlayable(tzz);
    events.emit('CHECK_POKER_EFFECT', tzz);
  }

  private isPlayable(tzz: FeatureValue): boolean {
    const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
    const { eigenvalues } = rData.lastPokerInfo;
    return tzz > 0 && (leads || AlgorithmEntrance.Algorithm.compareTzz(tzz, eigenvalues) === 1);
  }

  updatePromptIndex(): void {
    if (rData.nowTurnId === 0) this.PromptIndex = 0;
  }

  /** A hint that plays the whole hand replaces all others. */
  private get hints(): readonly (readonly CardCode[])[] {
    const { promptPokers = [], total = 0 } = rData.getSelfSeat()?.handPoker ?? {};
    const hints = promptPokers.map(([cards]) => cards);
    const last = hints.findLast((cards) => cards.length === total);
    return last ? [last] : hints;
  }

  _onClickPrompt(): void {
    const { hints } = this;
    if (hints.length === 0) return;
    if (this.PromptIndex >= hints.length) this.PromptIndex = 0;
    events.emit('PICK_POKER', hints[this.PromptIndex++]!);
    gameAudio.selectPokerEffect();
  }

  /** True if the tap may have been meant for 超级加倍, which was in the same place before the first lead. */
  private get isSlip(): boolean {
    return rData.lastTurnIndex < 0 && isSecondTap(this.shownAt);
  }

  _onClickOut(): void {
    if (this.isSlip) return;
    const cards = [...rData.SelfPokerSelect.getSelectedPoker()];
    const tzz = cards.length > 0 ? valueOf(cards) : 0;
    if (!this.isPlayable(tzz)) return;
    const readings = this.readingsOf(cards);
    if (readings) void ui.waitsOpen(SelectPokerType, { tzzArr: readings, selectPoker: cards });
    else ownPlay.make(cards, tzz);
  }

  /** With wild cards, four cards can form a bomb or a trio with a single. */
  private readingsOf(cards: CardCode[]): FeatureValue[] | null {
    if (!isWildGame(rData.gamePattern) || rData.nowTurnId !== 0) return null;
    const last = rData.lastPokerInfo.eigenvalues;
    const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
    const readings = AlgorithmEntrance.Algorithm.moreTypeSelect(cards, leads ? 0 : typeOf(last), last, rData.wildInfo);
    return readings.length === 2 && readings[1] !== -1 ? readings : null;
  }

  async onClickOpenDeal(): Promise<void> {
    if (!this.mayOpen) return;
    const isOpen = await openHand();
    if (isOpen && this.isValid) this.btn_openDeal.node.active = false;
  }
}
