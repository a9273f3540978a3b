import { today } from '#client/core/data/serverTime.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';

/** True for the first call of a day, on any device. */
export function isFirstOfDay(): boolean {
  const { setting } = cloudMgr;
  if (setting.dayGoGame.data === today()) return false;
  setting.dayGoGame.data = today();
  void cloudMgr.updateCloud('dayGoGame', setting.dayGoGame);
  return true;
}
