/*
 * Lays out a framed box around one empty page area, with TitleStars in place of the frame's blank
 * title.
 */
import { prefab } from '#engine';
import { DailyGiftPageBox } from '#client/activity/dailyGift/DailyGiftPageBox.ts';
import { TitleStars } from '#client/activity/dailyGift/TitleStars.tsx';
import { DialogFrame } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="DailyGiftPageBox">
    <DailyGiftPageBox />
    <DialogFrame title="" w={880} h={580}>
      <TitleStars y={286} />
      <node name="nd_pageArea" y={-14} />
    </DialogFrame>
  </node>
));
