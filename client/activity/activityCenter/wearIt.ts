import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { RewardAction } from '#client/src/manor/core/reward/rewardInfo.ts';

/** The page of the personal centre for things to wear. */
const DRESS = 5;

/** What "use" does with something to wear: it opens the wardrobe, on one kind of things if there is one. */
export const wearIt =
  (dressType?: number): RewardAction =>
  (dialog) => {
    const { uid } = apc.user;
    void ui.waitsOpen(apc.PersonalNewDialog, { uid, index: DRESS, ...(dressType && { dressType }) });
    dialog.hideSelf();
  };
