import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { answerOf } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { TimedEntry } from '../TimedEntry.ts';

declare global {
  interface ApcMembers {
    RoomReturnGiftCrl: typeof RoomReturnGiftCrl;
  }
}

/** Button to the gift for returning players. */
export class RoomReturnGiftCrl extends TimedEntry {
  protected isOffered(): boolean {
    return SwitchControl.returnGift === 1;
  }

  protected isRed(): boolean {
    return user.redPointStatus.returnGift >= 1;
  }

  protected async endTime(): Promise<number | null> {
    if (user.returnGiftTime === 0) {
      const info = answerOf(await httpSend.getHallInfo());
      if (!info.ok) return null;
      const [, seconds] = info.value.redPoint.recurrence;
      user.returnGiftTime = seconds + serverNow() / 1000;
    }
    return user.returnGiftTime;
  }

  protected open(): Promise<unknown> {
    return ui.waitsOpen(apc.ReturnGiftDialog);
  }
}

apc.defineVar('RoomReturnGiftCrl', RoomReturnGiftCrl);
