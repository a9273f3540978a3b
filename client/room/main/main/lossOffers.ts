// What a lost hand cost may come back before its result: beans, or the star of a ranked hand.

import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { rData } from '../tableinfo/RData.ts';
import { isRankGame } from '../tableinfo/RoomData_PatternGuard.ts';

const PROTECTION = R['room-activityAssets'].gradeProtect.prefab.gradeProtectDialog;

/** `goOn` shows the result: at once when there is no offer, else when the offer closes. */
export async function offerBeforeResult(goOn: () => void): Promise<void> {
  if (RoomPayData.payOneShowType === 1 && apc.PayOneDialog) {
    // It tells by itself when to go on.
    if (!(await ui.waitsOpen(apc.PayOneDialog, { isClick: false }))) goOn();
    return;
  }
  const dialog = await (isStarLost() ? ui.waitsOpen(PROTECTION) : rData.bounsReward.triRech && openLostBeans());
  const end = (): void => {
    rData.bounsReward.endQuestion();
    goOn();
  };
  if (dialog) ui.whenClosed(dialog, end);
  else end();
}

function isStarLost(): boolean {
  const isOffered = rData.reward.rewardStarCount > 0 && isRankGame(rData.gamePattern);
  return isOffered && !SwitchControl.hideAllAdvert;
}

/** For a video, or for a price that brings more. */
async function openLostBeans() {
  if (!apc.FindBeanDialog) return null;
  const { baseScore, changeCoin } = rData.bounsReward;
  const pack = await ask(openLostBeans, RoomPayData.getInit(baseScore, Math.abs(changeCoin)));
  if (!pack) return null;
  const { id, price: use, applecfg, reward } = pack;
  return ui.waitsOpen(apc.FindBeanDialog, { payInfo: { id: Number(id), use, applecfg, reward } });
}
