import { bind, Node, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { playShared } from '#client/framework/audio/clicks.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { PokerView } from '#client/src/common/poker/PokerView.ts';
import type { DailyGiveAwayGoldRewardDialog } from './DailyGiveAwayGoldRewardDialog.ts';

export enum Lock {
  Open,
  /** The bag is being opened. */
  Asking,
  /** Both cards have been turned. */
  Over,
}
enum Face {
  Down,
  Turning,
  Up,
}

const TURN_SECONDS = 0.2;
const TIP_INTERVAL_MS = 3000;
const SPADES = 4;
const ACE = 14;
const TWO = 15;
const JOKERS = [160, 170] as const;

/** The card that stands for a multiplier: ace to ten of spades, or a joker. */
function cardOf(multiplier: number): number {
  if (multiplier > 10) return JOKERS[Math.random() < 0.5 ? 0 : 1];
  const figure = multiplier === 1 ? ACE : multiplier === 2 ? TWO : multiplier;
  return figure * 10 + SPADES;
}

/** One lucky card, face down until it is tapped. */
export class DailyGiveAwayGoldPokerItem extends PokerView {
  @bind(Node) nd_bg_back!: Node;
  @bind(Node) nd_light!: Node;
  override pokerName = 'play_poker_';
  override bgName = 'play_poker_bg';
  fileState = Face.Down;
  lockState = { isLock: Lock.Open };
  _parentContext: DailyGiveAwayGoldRewardDialog | null = null;
  _lastTipsTime = 0;
  private onTurned: (() => void) | null = null;

  override onLoad(): void {
    super.onLoad();
    NodeTool.setSpriteFrame(this.nd_bg_back, table.pokerAtlas?.getSpriteFrame('play_poker_back') ?? null);
    NodeTool.onTouchEnd(this.node, () => void this.onTap(), this);
  }

  initRender(lockState: { isLock: Lock }, parent: DailyGiveAwayGoldRewardDialog): void {
    this.fileState = Face.Down;
    this.nd_bg_back.active = true;
    this.nd_light.active = false;
    this.lockState = lockState;
    this._parentContext = parent;
  }

  setFilpPokerCallback(onTurned: () => void): void {
    this.onTurned = onTurned;
  }

  private async onTap(): Promise<void> {
    const { isLock } = this.lockState;
    if (isLock !== Lock.Open || this.fileState !== Face.Down || !this._parentContext!.hasTurns) {
      if (isLock === Lock.Over) this.tellLimit();
      return;
    }
    const entry = await this._parentContext!.getDrawReward();
    if (entry && this.isValid) this.turn(cardOf(entry.multiplier));
  }

  private tellLimit(): void {
    const now = serverNow();
    if (now - this._lastTipsTime < TIP_INTERVAL_MS) return;
    this._lastTipsTime = now;
    toast.show('已达到翻牌上限');
  }

  private turn(card: number): void {
    playShared(R.gameSound.sound.poker_effect.specialGiveSound);
    this.fileState = Face.Turning;
    this.setPokerValue(card);
    tween(this.node)
      .to(TURN_SECONDS, { scaleX: 0 })
      .call(() => (this.nd_bg_back.active = false))
      .to(TURN_SECONDS, { scaleX: 1 })
      .call(() => {
        this.fileState = Face.Up;
        this.nd_light.active = true;
        this.onTurned?.();
      })
      .start();
  }
}
