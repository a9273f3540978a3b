// Components that hide a button when its activity ends. They only count while the button is visible.

import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

/** Hides the button with the rewards of returning players when they end. */
export class HallBtnEndTime extends XComponent {
  /** Seconds since 1970. */
  _endTime = 0;

  override onEnable(): void {
    this._endTime = user.returnGiftTime;
    this.schedule(this.check, 1);
    this.check();
  }

  override onDisable(): void {
    this.unschedule(this.check);
  }

  private readonly check = (): void => {
    if (serverNow() / 1000 >= this._endTime) this.node.active = false;
  };
}

/** Hides the button of the activity for new players when it ends. */
export class NewPlayerActBtn extends XComponent {
  override onEnable(): void {
    this.schedule(this.check, 1);
  }

  override onDisable(): void {
    this.unschedule(this.check);
  }

  private readonly check = (): void => {
    if (user.newPlayerActEndTime - serverNow() / 1000 > 0) return;
    SwitchControl.newPlayerAct = false;
    this.node.active = false;
  };
}
