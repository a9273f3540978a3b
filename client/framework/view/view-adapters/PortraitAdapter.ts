import { display } from '#engine';
import { TinyEvent } from '../../event/tiny-event.ts';
import type { View } from '../View.ts';

/** Screen types by aspect ratio. */
export enum RatioType {
  x16_9 = 1,
  x18_9 = 2,
  Pad = 3,
}

/** Fits the canvas to the window, now and whenever it is resized. */
export class PortraitAdapter {
  static readonly RATIO_189_SIZE = 2.1;
  /** Above this ratio, a screen with a notch at its side gets the margins of a long screen. */
  private static readonly NOTCHED = 2;
  static readonly RATIO_PAD_SIZE = 1.5;

  readonly event = { ON_RESIZED: new TinyEvent<[RatioType]>() };

  constructor(readonly view: View) {
    this.initCanvasResizeEvent();
    this.onResize();
  }

  getRatioType(): RatioType {
    const ratio = this.view.int_ratio;
    const { left, right } = this.view.insets;
    const isNotched = ratio > PortraitAdapter.NOTCHED && Math.max(left, right) > 0;
    if (isNotched || ratio > PortraitAdapter.RATIO_189_SIZE) return RatioType.x18_9;
    return ratio < PortraitAdapter.RATIO_PAD_SIZE ? RatioType.Pad : RatioType.x16_9;
  }

  initCanvasResizeEvent(): void {
    display.on('resize', this.onResize, this);
  }

  unCanvasResizeEvent(): void {
    display.off('resize', this.onResize, this);
  }

  onResize(): void {
    this.updateCanvasFit();
    this.event.ON_RESIZED.emit(this.getRatioType());
  }

  updateCanvasFit(): void {
    const isPad = this.getRatioType() === RatioType.Pad;
    display.fitWidth = !isPad;
    display.fitHeight = isPad;
    this.view.dynamicView();
  }
}
