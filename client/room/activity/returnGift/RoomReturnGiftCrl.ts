import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { TimedEntry } from '../TimedEntry.ts';

declare global {
  interface ApcMembers {
    RoomReturnGiftCrl: typeof RoomReturnGiftCrl;
  }
}

const SUCCESS = 200;

/** Leads to the gift for returning players. */
export class RoomReturnGiftCrl extends TimedEntry {
  protected isOffered(): boolean {
    return SwitchControl.returnGift === 1;
  }

  protected isRed(): boolean {
    return apc.user.redPointStatus.returnGift >= 1;
  }

  protected async endTime(): Promise<number | null> {
    if (apc.user.returnGiftTime === 0) {
      const { code, dt } = await apc.httpSend.getHallInfo();
      if (code !== SUCCESS || dt.res?.code !== SUCCESS) return null;
      const [, seconds] = dt.res.data.redPoint.recurrence;
      apc.user.returnGiftTime = seconds + Date.now() / 1000;
    }
    return apc.user.returnGiftTime;
  }

  protected open(): void {
    void ui.waitsOpen(apc.ReturnGiftDialog);
  }
}

apc.defineVar('RoomReturnGiftCrl', RoomReturnGiftCrl);
