import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { logger } from '#engine/log.ts';

const log = logger('lobby');

declare global {
  interface HubEvents {
    /** The player has seen the reward for sharing the profile. */
    CHECK_AUTH_REWARD: [];
  }
}

const NOT_GRANTED = ['0', '3'];

/** False if the player has to give permission first. Then a dialog asks for it. */
export async function mayShowProfile(): Promise<boolean> {
  const service = login.ins;
  if (game.ISAPP === 1 || !service.getAuthStatus || user.isauth) return true;
  try {
    const status = await service.getAuthStatus();
    const { authorize, isReviewed } = SwitchControl;
    if (authorize === 0 && !isReviewed && isThisPfid([ChannelType.WechatGame])) {
      void ui.waitsOpen(apc.AuthRewardDialog, () => events.emit('CHECK_AUTH_REWARD'));
      return false;
    }
    if (NOT_GRANTED.includes(status)) {
      void ui.waitsOpen(apc.AccreditDialog);
      return false;
    }
    user.isauth = true;
    return true;
  } catch (error) {
    log.error('授权出现错误:', error);
    return false;
  }
}
