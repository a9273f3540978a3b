import { prefab } from '#engine';
import { DailyGiftDialogNew } from '#client/activity/dailyGift/DailyGiftDialogNew.ts';
import { GIFT_ICONS } from '#client/activity/dailyGift/giftIcons.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ListView } from '#client/kit/index.ts';

/** The same, as a page of the activity centre. */
export default prefab(() => (
  <node name="DailyGiftPage">
    <DailyGiftDialogNew spf_iconArr={GIFT_ICONS} />
    <ListView
      name="list"
      render="onRenderBtn"
      row={R['activity-assets'].dailyGift.prefab.btn_item02}
      columns={2}
      w={770}
      h={460}
    />
  </node>
));
