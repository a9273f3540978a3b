import { serverSeconds } from '#client/core/data/serverTime.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';

/** Delay after the end of an event. By then the server knows about the next one. */
const UPDATE_DELAY_SECONDS = 3;

/** Emits an event when the offer of special props ends, unless the next one follows directly. */
export class preferentialPropActBtn extends XComponent {
  result: Message<'dayActivity', 'S2C_DISCOUNT_SHOP_INFO'> | null = null;

  private get isOver(): boolean {
    return (this.result?.times[1] ?? 0) + UPDATE_DELAY_SECONDS <= serverSeconds();
  }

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
    if (!this.isOver) return;
    this.unschedule(this.check);
    void this.goOn();
  };

  private async goOn(): Promise<void> {
    this.result = await socketSend.getPreferentialPropData();
    if (!this.isValid) return;
    if (!this.isOver) {
      this.startSchedule();
      return;
    }
    SwitchControl.preferenPropOpen = 0;
    SwitchControl.checkPrefernOpen();
    events.emit('PREFERENTIAL_PROP_HIDE');
  }
}
