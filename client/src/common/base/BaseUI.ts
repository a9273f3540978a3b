import type { Tween } from '#engine';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** @outside */
export enum UITag {
  Top = 0,
  Left = 1,
  Bottom = 2,
  Center = 3,
}

/** A large part of a main screen, which drives all its parts alike. */
export class BaseUI extends XComponent {
  showTweenCache: Tween | null = null;
  hideTweenCache: Tween | null = null;
  /** Seconds. */
  tweenTime = 0.3;
  private _mainView: UILayer | null = null;

  get mainView(): UILayer | null {
    return this._mainView;
  }
  set mainView(screen: UILayer | null) {
    this._mainView = screen;
  }

  /** Each time the screen opens, after the hook for its shape. */
  runInit(): void {}
  showTweenStart(): void {}
  /** @outside */
  hideTweenStart(): void {}

  // The shapes of a screen
  sceen169(): void {}
  sceen219(): void {}
  sceenIpad(): void {}
}
