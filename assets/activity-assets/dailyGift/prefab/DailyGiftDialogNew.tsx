import { prefab } from '#engine';
import { DailyGiftDialogNew } from '#client/activity/dailyGift/DailyGiftDialogNew.ts';
import { GIFT_ICONS } from '#client/activity/dailyGift/giftIcons.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, ListView, Well } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="DailyGiftDialogNew">
    <DailyGiftDialogNew spf_iconArr={GIFT_ICONS} />
    <DialogFrame title="每日福利" h={480}>
      <Well w={1000} h={364} y={-16} />
      <ListView
        name="list"
        render="onRenderBtn"
        row={R['activity-assets'].dailyGift.prefab.btn_item02}
        columns={3}
        w={980}
        h={344}
        y={-16}
      />
    </DialogFrame>
  </node>
));
