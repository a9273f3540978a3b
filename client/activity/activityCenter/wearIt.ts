import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import type { RewardAction } from '#client/src/manor/core/reward/rewardInfo.ts';
import { PersonalNewDialog } from '../personalDialog/PersonalNewDialog.ts';

/** What the "use" button of clothes does: it opens the wardrobe, on the kind's page if there is one. */
export const wearIt =
  (dressType?: number): RewardAction =>
  (dialog) => {
    const { uid } = user;
    void ui.waitsOpen(PersonalNewDialog, { uid, index: PageIndexType.Dress, ...(dressType && { dressType }) });
    dialog.hideSelf();
  };
