/*
 * Lays out one gift button, with an icon on the left, two lines of text and a red dot in the
 * corner.
 */
import { prefab } from '#engine';
import { DailyGiftBtnItem } from '#client/activity/dailyGift/DailyGiftBtnItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Note, Picture, PictureButton, RedDot } from '#client/kit/index.ts';

const { ui } = R.common;

/**
 * The picture nd_select has the same size as the button's face and covers it when shown. It comes
 * first among the pictures so that icon and texts stay on top. It and the red dot start hidden.
 */
export default prefab(() => (
  <PictureButton name="btn_item02" face={ui.sheet} w={314} h={124}>
    <DailyGiftBtnItem />
    <Picture name="nd_select" src={ui.sheet_amber} w={314} h={124} active={false} />
    <Picture src={ui.rays} w={116} h={116} x={-98} y={2} opacity={130} />
    <Picture name="sp_icon" w={78} h={78} x={-98} y={2} />
    <Heading name="lbl_top" size={28} align="left" x={-44} y={17} w={186} />
    <Note name="lbl_under" size={19} align="left" x={-44} y={-20} w={186} h={26} />
    <RedDot name="red_point" x={140} y={46} active={false} />
  </PictureButton>
));
