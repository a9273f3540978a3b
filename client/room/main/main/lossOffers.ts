// Offers that come before the result of a lost hand: the lost beans, or the star of a ranked hand.

import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { rData } from '../tableinfo/RData.ts';
import { isRankGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { hasSeen, noteSeen } from './seenEnd.ts';

const PROTECTION = R['room-activityAssets'].gradeProtect.prefab.gradeProtectDialog;

/** Calls `goOn`, which shows the result: at once without an offer, else when the offer has closed. Each hand offers once. */
export async function offerBeforeResult(goOn: () => void): Promise<void> {
  if (RoomPayData.payOneShowType === 1) leavePack();
  const dialog = !hasSeen('question') && (await openQuestion());
  const end = (): void => {
    rData.bounsReward.endQuestion();
    goOn();
  };
  if (!dialog) end();
  else {
    ui.whenClosed(dialog, () => {
      noteSeen('question');
      end();
    });
  }
}

/** The pack for the lost beans shrinks to its icon, since the result may return them for free. */
function leavePack(): void {
  RoomPayData.payOneShowType = 0;
  events.emit('PAY_ONE_SHOW');
}

async function openQuestion(): Promise<UILayer | null> {
  if (isStarLost()) return ui.waitsOpen(PROTECTION);
  return rData.bounsReward.triRech ? openLostBeans() : null;
}

function isStarLost(): boolean {
  const isOffered = rData.reward.rewardStarCount > 0 && isRankGame(rData.gamePattern);
  return isOffered && !SwitchControl.hideAllAdvert;
}

/** Returns the lost beans for a video, or more for a payment. */
async function openLostBeans() {
  if (!apc.FindBeanDialog) return null;
  const { baseScore, changeCoin } = rData.bounsReward;
  const pack = await ask(openLostBeans, RoomPayData.getInit(baseScore, Math.abs(changeCoin)));
  if (!pack) return null;
  const { id, price: use, applecfg, reward } = pack;
  return ui.waitsOpen(apc.FindBeanDialog, { payInfo: { id: Number(id), use, applecfg, reward } });
}
