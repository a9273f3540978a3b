import { Component, Label } from '#engine';
import { calcValueStr } from '#client/framework/shared/utils/amounts.ts';
import { type Long, longToStr } from '#client/framework/shared/utils/integers.ts';

const DURATION_SECONDS = 0.3;
const REDRAW_SECONDS = 0.04;

/** Counts a label up from the old to the new amount. Uses BigInt, so large amounts stay exact. */
export class AssetsMoneyChange extends Component {
  /** The amount from which the next animation starts. */
  _oldValue = '0';
  _isInit = false;
  _isUpdating = false;
  private elapsed = 0;
  private sinceRedraw = 0;
  private target = '0';
  private label: Label | null = null;
  private zh = false;

  /** Animates the next change even if it is the first. */
  forceInit(): void {
    this._isInit = true;
  }

  /** Shows an amount. The first amount and the first change appear at once, later increases count up. `zh`: uses 万 and 亿. */
  updateNumTween(value: Long, label: Label | null | undefined, zh = false): void {
    if (!label?.isValid || !this.isValid) return;
    const wasUpdating = this._isUpdating;
    const target = longToStr(value);
    if (wasUpdating && target === this.target) return;
    this.label = label;
    this.target = target;
    this.zh = zh;
    const isNew = this._oldValue !== '0' && this.target !== this._oldValue;
    if (!isNew || wasUpdating || !this._isInit || !this.node.activeInHierarchy) {
      this._isInit ||= isNew;
      this.settle();
      return;
    }
    this._isUpdating = true;
    this.elapsed = this.sinceRedraw = 0;
    this.schedule(this.count);
  }

  private settle(): void {
    this.unschedule(this.count);
    this._isUpdating = false;
    this._oldValue = this.target;
    this.show(this.target);
  }

  private readonly count = (dt: number): void => {
    if (!this.label?.isValid) {
      this.unschedule(this.count);
      this._isUpdating = false;
      return;
    }
    this.elapsed += dt;
    this.sinceRedraw += dt;
    if (this.elapsed >= DURATION_SECONDS) this.settle();
    else if (this.sinceRedraw >= REDRAW_SECONDS) this.step();
  };

  /** Counts in tenths of the difference. A decrease isn't animated. */
  private step(): void {
    this.sinceRedraw = 0;
    const start = BigInt(this._oldValue);
    const difference = BigInt(this.target) - start;
    const tenths = BigInt(Math.floor((this.elapsed / DURATION_SECONDS) * 10));
    if (difference > 0n) this.show(String(start + (difference * tenths) / 10n));
  }

  private show(amount: string): void {
    this.label!.string = calcValueStr(amount, 2, this.zh);
  }
}
