import { serverNow } from '#client/core/data/serverTime.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { Message } from '#client/protocol/messages.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

/** Tells everybody when the event of special props is over. */
export class preferentialPropActBtn extends XComponent {
  result: Message<'dayActivity', 'S2C_DISCOUNT_SHOP_INFO'> | null = null;

  override async onEnable(): Promise<void> {
    if (SwitchControl.preferenPropOpen !== 1 || this.result) return;
    this.result = await socketSend.getPreferentialPropData();
    if (this.result && this.isValid) this.startSchedule();
  }

  startSchedule(): void {
    this.unschedule(this.check);
    this.schedule(this.check, 1);
  }

  private readonly check = (): void => {
    const end = this.result?.times[1] ?? 0;
    if (end > Math.floor(serverNow() / 1000)) return;
    this.unschedule(this.check);
    SwitchControl.preferenPropOpen = 0;
    SwitchControl.checkPrefernOpen();
    events.emit('PREFERENTIAL_PROP_HIDE');
  };
}
