import { engine, type Node, stopTweens, type TouchEvent, tween } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { playCloseAudio } from '#client/framework/audio/clicks.ts';
import { view } from '#client/framework/view/View.ts';
import { logger } from '#engine/log.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { UILayer } from './UILayer.ts';
import { UIType } from './UIStruct.ts';

const log = logger('ui');

/** Seconds after the opening. Whoever taps a button twice means the dialog, and nothing in it. */
export const SECOND_TAP = 0.35;
/** What was shown at this moment stays: the second tap of a double tap doesn't mean to take it away. */
export const isSecondTap = (shownAt: number): boolean => engine.time - shownAt < SECOND_TAP * 1000;
/** Seconds in which the screen darkens behind a dialog. One that follows another so soon finds it dark. */
const DUSK = 0.15;
/** Units. A finger that moves further scrolls. */
const STILL = 7;

/** When the last dialog went, in ms. */
let closedAt = 0;

/** The content pops in over a mask that covers the screen and closes the dialog on a tap. */
export class UIDialog extends UILayer {
  /** The class names of the dialogs that were open before in this run. */
  static readonly openedDialogCache = new Set<string>();

  override uiType = UIType.Dialog;
  /** Pop-ups don't wait for its end. */
  readonly isPage: boolean = false;
  nd_main: Node | null = null;
  nd_bgMask: Node | null = null;
  scale_end_duration = 0.2; // s
  /** A tap on the mask closes the dialog. */
  touchMask = true;
  /** Neither the mask nor the close button closes it. */
  isLock = false;
  needTween = true;
  tweenLater: (() => void) | null = null;
  finalScale = 1;
  /** Seconds after the opening in which it takes no taps. */
  protected freshFor = SECOND_TAP;
  private openedAt = -Infinity;
  private titleBehind: Node | null = null;

  /** Without a name, every dialog counts as new again. @outside */
  static clearOpenCache(name?: string): void {
    if (name) this.openedDialogCache.delete(name);
    else this.openedDialogCache.clear();
  }

  /** It has just opened: the second tap of a double tap meant the button that opened it. A page of another dialog never is. */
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
    if (Date.now() - closedAt > DUSK * 1000) this.darken(this.nd_bgMask);
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fitMask, this);
    NodeTool.onTouchEnd(this.nd_bgMask, () => this.isFresh || this.onClickMask(), this);
  }

  /** The upper half of another title would look out from behind this one. */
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
    // A page has a wall. Through half of it, what stands on the screen would mix with its own texts.
    if (opacity === 255) return;
    mask.opacity = 0;
    tween(mask).to(DUSK, { opacity }).start();
  }

  override onDestroy(): void {
    closedAt = Date.now();
    if (this.titleBehind?.isValid) this.titleBehind.active = true;
    super.onDestroy();
  }

  /** For lists in a dialog that a tap anywhere closes: also one between their rows, but no scrolling. */
  closeBetweenRows(list: Node): void {
    const close = (event: TouchEvent): void => {
      const [from, to] = [event.getStartLocation(), event.getLocation()];
      const isTap = Math.hypot(to.x - from.x, to.y - from.y) < STILL;
      if (event.target === list && isTap && !this.isFresh) this.onClickMask();
    };
    NodeTool.onTouchEnd(list, close, this);
  }

  private fitMask(): void {
    const { width, height } = view.canvas_size_in_game;
    this.nd_bgMask?.setSize(width, height);
  }

  /** A dialog that opens for the first time does its work after the pop-in, the others before it. */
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
    // Nobody sees it before it is filled.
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

  /** Moves the content on screens of one kind. @outside */
  adpateTargetSceen(screenType: number, dx: number, dy: number): void {
    if (sys.sceenType !== screenType) return;
    this.nd_main ??= this.node.getChildByName('nd_main');
    this.nd_main?.setPosition(this.nd_main.x + dx, this.nd_main.y + dy);
  }
}
