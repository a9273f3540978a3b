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

/** Base class for the large parts of a main screen. */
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

  /** Called each time the screen opens, after the method for its aspect ratio. */
  runInit(): void {}
  showTweenStart(): void {}
  /** @outside */
  hideTweenStart(): void {}

  // One method for each aspect ratio of a screen
  sceen169(): void {}
  sceen219(): void {}
  sceenIpad(): void {}
}
