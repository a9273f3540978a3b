/*
 * Builds the novice gift dialog, with a list of days on the left and a scrolling area of tasks on
 * the right. The task area starts empty, and the noviceGiftItem prefab is passed to the component
 * for filling it. Nested vertical layouts resize with their contents, so the scroll height follows
 * the tasks.
 */
import { Layout, Mask, prefab, ScrollView } from '#engine';
import { NoviceGiftPackagesDialog } from '#client/activity/noviceGift/NoviceGiftPackagesDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, INK, ListView, Picture, Reading, RedDot, Well } from '#client/kit/index.ts';

const { ui } = R.common;
const W = 790;
const H = 416;

/**
 * The content node is anchored at its top and placed at H / 2 = 208, the top edge of the view, so
 * added tasks extend it downwards. Seven day rows need 7 * 66 + 6 * 2 = 474, which fits the 486
 * high list.
 */
export default prefab(() => (
  <node name="NoviceGiftPackagesDialog">
    <NoviceGiftPackagesDialog pfb_taskItem={R['activity-assets'].noviceGift.view.ui.noviceGiftItem} />
    <DialogFrame title="新手礼包" help="btn_help">
      <ListView name="sv_day" render="onDayRender" mode="keep" w={210} h={486} gap={2} x={-411} y={-22}>
        <node w={202} h={66}>
          <Picture src={ui.side_off} w={202} h={66} />
          <Picture name="select_bg" src={ui.sheet_amber} w={188} h={67} x={-10} y={-0.5} active={false} />
          <ButtonText name="lbl_day" text="第1天" size={26} x={-8} y={3} edge={null} />
          <RedDot name="sp_redPoint" x={78} y={22} active={false} />
        </node>
      </ListView>
      <Reading text="对局领豪礼，可连续领7天奖励" size={23} bold color={INK.gold} x={-286} y={198} align="left" />
      <node x={374} y={198} h={30}>
        <Layout resize="container" spacingX={6} />
        <Reading text="活动剩余时间:" size={21} color={INK.soft} />
        <Reading name="lbl_time" size={21} bold color={INK.gain} />
      </node>
      <Well w={W} h={H + 20} x={105} y={-50} />
      <node w={W} h={H} x={105} y={-50}>
        <ScrollView horizontal={false} vertical />
        <node name="view" w={W} h={H}>
          <Mask />
          <node name="content" w={W} y={H / 2} anchorY={1}>
            <Layout type="vertical" resize="container" />
            <node name="nd_task" w={W}>
              <Layout type="vertical" resize="container" spacingY={10} />
            </node>
          </node>
        </node>
      </node>
    </DialogFrame>
  </node>
));
