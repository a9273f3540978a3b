/*
 * Draws one entry of a daily gift menu for a given width. Inner positions are measured from the
 * left edge by subtracting w / 2, so the icon and the texts keep their place when the width
 * changes.
 */
import type { Element } from '#engine';
import { DailyGiftBtnItem } from '#client/activity/dailyGift/DailyGiftBtnItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Note, Picture, PictureButton, RedDot } from '#client/kit/index.ts';

const { ui } = R.common;
/**
 * Shared by the button and its nd_select overlay, so the highlight covers the face exactly.
 */
const H = 124;

/** The button that opens a daily gift. */
export const GiftEntry = ({ w }: { w: number }): Element => (
  <PictureButton name="btn_item02" face={ui.sheet} w={w} h={H}>
    <DailyGiftBtnItem />
    <Picture name="nd_select" src={ui.sheet_amber} w={w} h={H} active={false} />
    <node x={59 - w / 2} y={2}>
      <Picture src={ui.rays} w={116} h={116} opacity={130} />
      <Picture name="sp_icon" w={78} h={78} />
    </node>
    <Heading name="lbl_top" size={28} align="left" x={113 - w / 2} y={17} w={w - 128} />
    <Note name="lbl_under" size={19} align="left" x={113 - w / 2} y={-20} w={w - 128} h={26} />
    <RedDot name="red_point" x={w / 2 - 17} y={46} active={false} />
  </PictureButton>
);
