import { today } from '#client/core/data/serverTime.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';

/** True for the first who asks on a day, on whichever device: offers then call for attention. */
export function isFirstOfDay(): boolean {
  const { setting } = cloudMgr;
  if (setting.dayGoGame.data === today()) return false;
  setting.dayGoGame.data = today();
  void cloudMgr.updateCloud('dayGoGame', setting.dayGoGame);
  return true;
}
