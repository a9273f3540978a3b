// The player's name and picture, as the mini-game's host knows them.

import type { Node } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWechatLoginPAl } from '#client/src/framework/sdk/base/utils/instances.ts';
import type { UserInfoReply } from '#client/src/framework/sdk/hosts/hosts.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';

/** Lays the host's own button over ours. The host shares a profile only after a tap on its own button. */
export function askHost(button: Node, onTaken: () => void): void {
  if (!isWechatLoginPAl(login.ins)) return;
  login.ins.createAuthButton(button, async (isGranted, reply) => {
    if (isGranted && (await takeProfile(reply))) onTaken();
  });
}

export function endAsking(): void {
  if (isWechatLoginPAl(login.ins)) login.ins.destroyAuthButton();
}

async function takeProfile({ encryptedData = '', iv = '', userInfo }: UserInfoReply): Promise<boolean> {
  const { code, dt } = isThisPfid([ChannelType.WechatGame])
    ? await httpSend.phpGetUserInfo({ encryptedData, iv }, sys.session, sys.session_key)
    : await httpSend.phpGetUserInfoQQ({ userInfo: userInfo! });
  if (code !== SUCCESS) return false;
  if (!dt.res?.uname) {
    toast.show('网络超时，请重试');
    return false;
  }
  if (!user.oldface) user.uface = dt.res.uface;
  user.uname = dt.res.uname;
  knowProfile();
  events.emit('AccreditInfoSuc');
  return true;
}

export function knowProfile(): void {
  SwitchControl.authorize = 1;
  user.isauth = true;
}
