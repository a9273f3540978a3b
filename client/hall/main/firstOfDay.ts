import { apc } from '#client/framework/apc.ts';
import { today } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';

/** True for the first who asks on a day, on whichever device: offers then call for attention. */
export function isFirstOfDay(): boolean {
  const { setting } = apc.cloudMgr;
  if (setting.dayGoGame.data === today()) return false;
  setting.dayGoGame.data = today();
  void apc.cloudMgr.updateCloud('dayGoGame', setting.dayGoGame);
  return true;
}
