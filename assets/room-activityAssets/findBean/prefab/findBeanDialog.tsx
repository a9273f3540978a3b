/*
 * Builds a dialog that offers two ways to win back lost beans: watching a video or buying. Both
 * cards come from one template and differ here just in the button's text and tone. The prop icon,
 * the bean count and the day count have no content in this layout.
 */
import { type Element, Layout, prefab } from '#engine';
import { FindBeanDialog } from '#client/activity/findBean/FindBeanDialog.ts';
import { FindBeanDialogItem } from '#client/activity/findBean/FindBeanDialogItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  type ButtonTone,
  DialogFrame,
  Flag,
  INK,
  Heading,
  Note,
  Picture,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/**
 * The highlight is 308 units wide against 300 for the sheet, so it shows as a rim of 4 units. It
 * must stay before the sheet, or it would cover it. Both the highlight and the bubble start
 * inactive.
 */
const Way = ({ text, tone }: { text: string; tone: ButtonTone }): Element => (
  <node w={300} h={300}>
    <FindBeanDialogItem />
    <Picture name="nd_light" src={ui.cell_chosen} w={308} h={308} active={false} />
    <Sheet w={300} h={300} />
    <Picture src={ui.rays} w={200} h={200} y={52} opacity={160} />
    <Picture name="sp_propIcon" w={138} h={138} y={54} />
    <Heading name="ltxt_beanCount" size={30} y={-40} color={INK.gain} />
    <TextButton name="btn_fun" text={text} tone={tone} w={210} y={-96}>
      <Picture name="nd_diamond" src={shared.items[5]} w={34} h={34} x={-66} y={4} />
    </TextButton>
    <node name="nd_bubble" x={-66} y={126} active={false}>
      <Flag text="找回更多游戏豆" w={176} />
    </node>
  </node>
);

/**
 * Two cards of 300 and a gap of 40 make a row 640 wide, and the layout resizes its node to that.
 */
export default prefab(() => (
  <node name="findBeanDialog">
    <FindBeanDialog />
    <DialogFrame title="找回游戏豆" size="m">
      <Reading name="lbl_lost" text="刚才输掉的游戏豆，现在就能赢回来" size={22} y={176} color={INK.soft} />
      <node name="nd_itemLayout" y={-28} h={300}>
        <Layout resize="container" spacingX={40} />
        <Way text="看视频" tone="jade" />
        <Way text="购买" tone="amber" />
      </node>
      <Note name="ltxt_dayCount" size={20} y={-206} />
    </DialogFrame>
  </node>
));
