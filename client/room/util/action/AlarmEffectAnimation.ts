import { Animation } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    AlarmEffectAnimation: typeof AlarmEffectAnimation;
  }
  interface HubEvents {
    ShowAlarmEffect: [];
    StopAlarmEffect: [];
  }
}

const TIMES = 99;

/** Alarm that goes on until it is stopped. It rings only once in its life. */
export class AlarmEffectAnimation extends XComponent {
  private hasRung = false;

  override onLoad(): void {
    super.onLoad();
    this.retainer.on('ShowAlarmEffect', this.ring, this);
    this.retainer.on('StopAlarmEffect', () => this.animation.stop(), this);
  }

  private get animation(): Animation {
    return this.node.getComponent(Animation)!;
  }

  private ring(): void {
    if (this.hasRung) return;
    this.hasRung = true;
    this.animation.play(undefined, TIMES);
  }
}

apc.defineVar('AlarmEffectAnimation', AlarmEffectAnimation);
