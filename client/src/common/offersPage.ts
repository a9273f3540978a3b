import { user } from '#client/core/data/WxUserData.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';

/** The page that the offers open with: first one with something to claim, then one that is open. */
export function offersPage(): number {
  const { invertOpen, preferenPropOpen, luckyContinuation } = SwitchControl;
  if (user.redPointStatus.invert === 1 && invertOpen === 1) return 1;
  if (preferenPropOpen === 1) return 0;
  if (invertOpen === 1) return 1;
  return luckyContinuation ? 2 : 0;
}
