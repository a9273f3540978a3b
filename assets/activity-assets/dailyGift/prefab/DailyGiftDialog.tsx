/*
 * Lays out a dialog with a scrolling column of side buttons on the left and a page area on the
 * right. Both are built from PAGE_TITLES, so there are as many empty page nodes as buttons, in the
 * same order. The frame's own title is blank, and TitleStars takes its place.
 */
import { Layout, Mask, prefab, ScrollView } from '#engine';
import { DailyGiftDialog } from '#client/activity/dailyGift/DailyGiftDialog.ts';
import { PAGE_TITLES } from '#client/activity/dailyGift/GiftHub.ts';
import { TitleStars } from '#client/activity/dailyGift/TitleStars.tsx';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, Picture, PictureButton } from '#client/kit/index.ts';

const { ui } = R.common;

/**
 * Content is anchored at its top edge and placed at 243, half the view's height of 486, so the
 * list starts at the top and grows downwards as its layout resizes. The select_bg picture starts
 * hidden and comes before the label, which therefore stays readable when it is shown.
 */
export default prefab(() => (
  <node name="DailyGiftDialog">
    <DailyGiftDialog />
    <DialogFrame title="">
      <TitleStars y={294} />
      <node name="sv_btn" w={210} h={486} x={-411} y={-22}>
        <ScrollView horizontal={false} vertical />
        <node name="view" w={210} h={486}>
          <Mask />
          <node name="content" w={210} y={243} anchorY={1}>
            <Layout type="vertical" resize="container" />
            <node name="nd_btnArea" w={210}>
              <Layout type="vertical" spacingY={4} resize="container" />
              {PAGE_TITLES.map((title) => (
                <PictureButton face={ui.side_off} w={202} h={78}>
                  <Picture name="select_bg" src={ui.side_on} w={202} h={78} active={false} />
                  <ButtonText name="label" text={title} size={26} x={-8} y={3} w={164} edge={null} />
                </PictureButton>
              ))}
            </node>
          </node>
        </node>
      </node>
      <node name="nd_pageArea" x={105} y={-18}>
        {PAGE_TITLES.map(() => (
          <node />
        ))}
      </node>
    </DialogFrame>
  </node>
));
