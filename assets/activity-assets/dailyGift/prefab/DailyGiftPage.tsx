import { prefab } from '#engine';
import { DailyGiftDialogNew } from '#client/activity/dailyGift/DailyGiftDialogNew.ts';
import { GIFT_ICONS } from '#client/activity/dailyGift/giftIcons.ts';
import { ListView } from '#client/kit/index.ts';
import { GiftEntry } from '../../parts/giftEntry.tsx';

/** The daily gifts, as a page of the activity centre. */
export default prefab(() => (
  <node name="DailyGiftPage">
    <DailyGiftDialogNew spf_iconArr={GIFT_ICONS} />
    <ListView name="list" render="onRenderBtn" columns={2} w={826} h={476}>
      <GiftEntry w={408} />
    </ListView>
  </node>
));
