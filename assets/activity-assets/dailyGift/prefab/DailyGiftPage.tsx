import { type Element, prefab } from '#engine';
import { DailyGiftDialogNew } from '#client/activity/dailyGift/DailyGiftDialogNew.ts';
import { GIFT_ICONS } from '#client/activity/dailyGift/giftIcons.ts';
import { LuckyNumberButton } from '#client/activity/dailyGift/LuckyNumberButton.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, ListView, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

const Banner = (): Element => (
  <Sheet tone="amber" w={642} h={124} y={-160}>
    <Picture src={ui.rays} w={136} h={120} x={-238} opacity={170} />
    <Picture src={shared.items[50]} w={96} h={96} x={-238} y={2} />
    <Heading text="百万豆子大派送" size={30} align="left" x={-164} y={18} w={300} />
    <Note text="每日抽取三个幸运号，瓜分豆子大奖" size={19} align="left" x={-164} y={-21} w={320} />
    <TextButton name="btn_luckyNumber" text="去抽取" size="s" x={234} y={2}>
      <LuckyNumberButton />
    </TextButton>
  </Sheet>
);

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
      h={320}
      y={70}
    />
    <Banner />
  </node>
));
