import { engine, type Node, stopTweens, type TouchEvent, tween } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { playCloseAudio } from '#client/framework/audio/clicks.ts';
import { view } from '#client/framework/view/View.ts';
import { logger } from '#engine/log.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

const log = logger('ui');

/**
 * Seconds after opening in which a dialog ignores taps: the second tap of a double tap was meant for the button that opened
 * it.
 */
export const SECOND_TAP = 0.35;
/** True if something was shown so recently that a tap may be the second tap of a double tap. It shouldn't close it. */
export const isSecondTap = (shownAt: number): boolean => engine.time - shownAt < SECOND_TAP * 1000;
/** Seconds that the background takes to darken. A dialog that opens right after another has closed shows it dark at once. */
const DARKEN_SECONDS = 0.15;
/** A touch that moves further than this (in design units) is a scroll, not a tap. */
const TAP_DISTANCE = 7;

/** When the last dialog closed, in ms. */
let closedAt = 0;

/** Base class of dialogs. The content pops in over a mask that covers the screen; a tap on the mask closes the dialog. */
export class UIDialog extends UILayer {
  /** Class names of the dialogs that have been opened since the start. */
  static readonly openedDialogCache = new Set<string>();

  override uiType = UIType.Dialog;
  /** A page covers the whole screen. The pop-up queue doesn't wait until it closes. */
  readonly isPage: boolean = false;
  nd_main: Node | null = null;
  nd_bgMask: Node | null = null;
  scale_end_duration = 0.2; // seconds
  /** Whether a tap on the mask closes the dialog. */
  touchMask = true;
  /** While true, neither the mask nor the close button closes the dialog. */
  isLock = false;
  needTween = true;
  tweenLater: (() => void) | null = null;
  finalScale = 1;
  /** Seconds after opening in which the dialog ignores taps. */
  protected freshFor = SECOND_TAP;
  private openedAt = -Infinity;
  private titleBehind: Node | null = null;

  /** Without a name, all dialogs count as never opened. @outside */
  static clearOpenCache(name?: string): void {
    if (name) this.openedDialogCache.delete(name);
    else this.openedDialogCache.clear();
  }

  /**
   * True for a moment after opening, when the dialog ignores taps (see SECOND_TAP). Always false for a page inside another
   * dialog.
   */
  get isFresh(): boolean {
    return engine.time - this.openedAt < this.freshFor * 1000;
  }

  override onOpen(): void {}

  override start(): void {
    this.openedAt = engine.time;
    this.onOther();
    this.coverTitle();
    this.mainTween();
    this.ui_director?._opened(this);
  }

  onOther(): void {
    this.nd_main = this.node.getChildByName('nd_main');
    this.onBgMaskEvent();
  }

  onBgMaskEvent(): void {
    this.nd_bgMask = this.node.getChildByName('nd_bg_mask');
    if (!this.nd_bgMask) {
      log.error('dialog-', this.node.name, '的bg_mask节点未正确获取,请修改节点名为nd_bg_mask');
      return;
    }
    this.fitMask();
    if (Date.now() - closedAt > DARKEN_SECONDS * 1000) this.darken(this.nd_bgMask);
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fitMask, this);
    NodeTool.onTouchEnd(this.nd_bgMask, () => this.isFresh || this.onClickMask(), this);
  }

  /** Hides the title of the dialog below if it would be visible above this one's title. */
  private coverTitle(): void {
    const title = this.nd_main?.getChildByName('ribbon');
    const behind = this.ui_director?.getDialogs().findLast((dialog) => dialog !== this);
    const other = behind?.node.find('nd_main/ribbon');
    if (!title || !other) return;
    const rise = other.getBoundingBoxToWorld().y - title.getBoundingBoxToWorld().y;
    if (Math.abs(rise) >= title.height) return;
    this.titleBehind = other;
    other.active = false;
  }

  private darken(mask: Node): void {
    const { opacity } = mask;
    // A page has an opaque background. Half transparent, it would mix the screen's texts with its own.
    if (opacity === 255) return;
    mask.opacity = 0;
    tween(mask).to(DARKEN_SECONDS, { opacity }).start();
  }

  override onDestroy(): void {
    closedAt = Date.now();
    if (this.titleBehind?.isValid) this.titleBehind.active = true;
    super.onDestroy();
  }

  /** For lists in a dialog that closes on a tap anywhere: a tap between two rows closes it too, scrolling doesn't. */
  closeBetweenRows(list: Node): void {
    const close = (event: TouchEvent): void => {
      const [from, to] = [event.getStartLocation(), event.getLocation()];
      const isTap = Math.hypot(to.x - from.x, to.y - from.y) < TAP_DISTANCE;
      if (event.target === list && isTap && !this.isFresh) this.onClickMask();
    };
    NodeTool.onTouchEnd(list, close, this);
  }

  private fitMask(): void {
    const { width, height } = view.canvas_size_in_game;
    this.nd_bgMask?.setSize(width, height);
  }

  /** Opens with a pop-in animation. `onOpen` runs after it the first time, to keep it smooth, and before it later. */
  mainTween(): void {
    const main = this.nd_main;
    if (!main) log.error('dialog-', this.node.name, '的main节点未正确获取,请修改节点名为nd_main');
    if (!main || !this.needTween) {
      this.runStep('onOpen');
      return;
    }
    const opened = UIDialog.openedDialogCache;
    const { name } = this.constructor;
    const isFirst = !opened.has(name);
    log.info('openedDialogCache', opened);
    stopTweens(main);
    main.scale = 0.9;
    // Hide the content until it is filled.
    if (isFirst) main.opacity = 0;
    else this.runStep('onOpen');
    tween(main)
      .to(0.35 * this.scale_end_duration, { scale: this.finalScale }, { easing: 'smooth' })
      .call(() => {
        if (isFirst) {
          main.opacity = 255;
          this.runStep('onOpen');
          opened.add(name);
        }
        this.tweenLater?.();
      })
      .start();
  }

  onClickMask(): void {
    if (this.touchMask) this.onClickClose();
  }

  onClickClose(): void {
    if (this.isLock) return;
    playCloseAudio();
    this.ui_director?.close(this);
  }

  /** Moves the content on one type of screen. @outside */
  adpateTargetSceen(screenType: number, dx: number, dy: number): void {
    if (sys.sceenType !== screenType) return;
    this.nd_main ??= this.node.getChildByName('nd_main');
    this.nd_main?.setPosition(this.nd_main.x + dx, this.nd_main.y + dy);
  }
}
