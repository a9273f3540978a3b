import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { TimedEntry } from '../TimedEntry.ts';

declare global {
  interface ApcMembers {
    RoomNoviceGiftCrl: typeof RoomNoviceGiftCrl;
  }
}

/** Button to the gifts of a player's first days. It shows after the first hand. */
export class RoomNoviceGiftCrl extends TimedEntry {
  protected isOffered(): boolean {
    return Boolean(SwitchControl.newPlayerAct) && redDotCfg.playerinfo.playcount > 0;
  }

  protected isRed(): boolean {
    return user.redPointStatus.newPlayerActState >= 1;
  }

  protected async endTime(): Promise<number | null> {
    const { NewPlayerAct } = apc;
    if (user.newPlayerActEndTime === 0) await NewPlayerAct!.commandSend((act) => NewPlayerAct!.note(act));
    return user.newPlayerActEndTime || null;
  }

  protected open(): Promise<unknown> {
    return ui.waitsOpen(apc.NoviceGiftPackagesDialog);
  }
}

apc.defineVar('RoomNoviceGiftCrl', RoomNoviceGiftCrl);
