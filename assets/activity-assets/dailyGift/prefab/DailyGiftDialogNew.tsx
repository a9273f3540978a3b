/*
 * Lays out the daily gifts as a framed list with three columns, where GiftEntry is the template
 * for each cell.
 */
import { prefab } from '#engine';
import { DailyGiftDialogNew } from '#client/activity/dailyGift/DailyGiftDialogNew.ts';
import { GIFT_ICONS } from '#client/activity/dailyGift/giftIcons.ts';
import { DialogFrame, ListView, Well } from '#client/kit/index.ts';
import { GiftEntry } from '../../parts/giftEntry.tsx';

/**
 * Three entries of 320 take 960 of the list's 980. The list refers to its render handler by name,
 * so a rename has to be made here too.
 */
export default prefab(() => (
  <node name="DailyGiftDialogNew">
    <DailyGiftDialogNew spf_iconArr={GIFT_ICONS} />
    <DialogFrame title="每日福利" h={530}>
      <Well w={1000} h={414} y={-8} />
      <ListView name="list" render="onRenderBtn" columns={3} w={980} h={394} y={-8}>
        <GiftEntry w={320} />
      </ListView>
    </DialogFrame>
  </node>
));
