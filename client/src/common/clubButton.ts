import type { Node } from '#engine';
import { isWechatFuncPal } from '../framework/sdk/base/utils/instances.ts';
import { func } from '../framework/sdk/func/func-entry.ts';
import type { GameClubButton } from '../framework/sdk/hosts/hosts.ts';
import { httpSend } from '../net/http/HttpSend.ts';

/**
 * Places the host's native button for the game's club over one of the game's buttons. Returns null if the host has no club.
 */
export function clubButtonOver(button: Node, onEnter?: () => void): GameClubButton | null {
  const host = func.ins;
  if (!isWechatFuncPal(host) || !button.activeInHierarchy) return null;
  const { width, height } = button;
  return host.createGameCircleBtn({ ...button.toWorld(), width, height }, () => {
    onEnter?.();
    void httpSend._IenterGameClub();
  });
}
