import { apc } from '#client/framework/apc.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { hasSeen, noteSeen } from '#client/room/main/main/seenEnd.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { BounsDialog } from '../activity/bouns/BounsDialog.ts';

/** An `endGameRewardType`: the player may get lost beans back. */
const NO_LOSS = 2;
const BONUS_PRIORITY = 101;
const AID_PRIORITY = 100;

/** Opens the dialogs that may follow a hand, once per hand: a bonus, and aid for a bankrupt player. */
export class RoomPopPushHelper {
  get resultPopIsShow(): boolean {
    return rData.resultPopIsShow;
  }

  async resultShowPop(panel: UILayer | { isValid: boolean }): Promise<void> {
    if (this.resultPopIsShow) return;
    if (rData.endGameRewardType === NO_LOSS && SwitchControl.kSongAd && !hasSeen('bonus')) {
      const end = (): void => {
        rData.endBonus();
        noteSeen('bonus');
      };
      popQueueIns.append(BounsDialog, BONUS_PRIORITY, end);
    }
    if (rData.resultInfo.seats[0]?.bankrupt && (await hasAid())) {
      popQueueIns.append(apc.BankUpDialog, AID_PRIORITY, { needQuickStart: false });
    }
    if (panel.isValid) {
      popQueueIns.tryOpenPopup();
      rData.noteOffers(true);
      return;
    }
    for (const dialog of [BounsDialog, apc.BankUpDialog]) if (dialog) popQueueIns.clearTagUi(dialog);
  }

  /** @outside */
  resetResultPopShowState(): void {
    rData.noteOffers(false);
  }
}

async function hasAid(): Promise<boolean> {
  const offers = await socketSend.getShowReawrd(rData.gametype);
  return Boolean(offers?.isBreak && offers.breakInfo && offers.breakInfo.breakCount > 0);
}
