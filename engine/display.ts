// The window, its safe area, and how the design fits it. One scale serves both axes, and the whole window shows the scene.

import { Emitter } from './emitter.ts';
import { host } from './host.ts';
import type { Rect, Size } from './values.ts';

/** The window, as the page reports it. */
export interface Frame extends Size {
  /** Canvas pixels per unit of `width`. */
  pixelRatio: number;
  /** The room that notches and rounded corners take at each side, in the units of `width`. */
  insets: { left: number; right: number; top: number; bottom: number };
}

const hub = new Emitter();
const NO_INSETS = { left: 0, right: 0, top: 0, bottom: 0 };
const initial: Frame = { width: 1280, height: 720, pixelRatio: 1, insets: NO_INSETS };

let frame = initial;
let design: Size = { width: 1280, height: 720 };
let fitWidth = true;
let fitHeight = false;
/** Frame units per design unit. */
let scale = 1;

const size = (width: number, height: number): Size => ({ width, height });

function fit(): void {
  const across = frame.width / design.width;
  const up = frame.height / design.height;
  if (fitWidth === fitHeight) scale = fitWidth ? Math.min(across, up) : Math.max(across, up);
  else scale = fitWidth ? across : up;
  hub.emit('fit');
}

export const display = {
  get designSize(): Size {
    return size(design.width, design.height);
  },
  /** The visible area in design units. */
  get winSize(): Size {
    return size(frame.width / scale, frame.height / scale);
  },
  /** Pixels. */
  get canvasSize(): Size {
    return size(frame.width * frame.pixelRatio, frame.height * frame.pixelRatio);
  },
  get frameSize(): Size {
    return size(frame.width, frame.height);
  },
  get pixelRatio(): number {
    return frame.pixelRatio;
  },
  /** Canvas pixels per design unit. */
  get scaleX(): number {
    return scale * frame.pixelRatio;
  },
  get scaleY(): number {
    return scale * frame.pixelRatio;
  },
  /** The part of the window without notches and rounded corners, in design units from its lower left corner. */
  get safeArea(): Rect {
    const { left, right, top, bottom } = frame.insets;
    return {
      x: left / scale,
      y: bottom / scale,
      width: (frame.width - left - right) / scale,
      height: (frame.height - top - bottom) / scale,
    };
  },

  /**
   * The design's width fits the window. With `fitHeight` too, the whole design is visible; with neither, it covers the
   * window.
   */
  get fitWidth(): boolean {
    return fitWidth;
  },
  set fitWidth(value: boolean) {
    fitWidth = value;
    fit();
  },
  get fitHeight(): boolean {
    return fitHeight;
  },
  set fitHeight(value: boolean) {
    fitHeight = value;
    fit();
  },
  setDesignSize(width: number, height: number): void {
    design = size(width, height);
    fit();
  },

  /** `resize`: the window has changed. `fit`: the visible area may have changed, for any reason. */
  on(event: 'resize' | 'fit', cb: () => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: 'resize' | 'fit', cb: Function, target?: object): void {
    hub.off(event, cb, target);
  },

  /** A picture of a part of the window. */
  capture: (area: Rect): Promise<Blob | null> => host().capture(area),

  /** The host calls this at the start and when the window changes. */
  setFrame(next: Frame): void {
    frame = next;
    fit();
    hub.emit('resize');
  },

  /** For tests: back to the initial values. */
  reset(): void {
    [frame, design, fitWidth, fitHeight] = [initial, size(1280, 720), true, false];
    fit();
  },
};
