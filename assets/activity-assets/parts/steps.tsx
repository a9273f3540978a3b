/*
 * Builds a paged picture guide and the dialog frames around it. Teaching fills Steps with two
 * buttons, and Steps puts Pages under an optional hint. When there is a hint at y 186, Pages
 * lowers its heading from 158 to 142 to make room.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  RoundButton,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

/**
 * Used for both the list and the page inside it, so one page fills the view exactly and paging
 * moves by whole pages. The well around it is 16 larger, which leaves a border of 8.
 */
const PAGE = { w: 560, h: 230 };

/** The pages of the dialog, around 0, 0. */
export const Pages = ({ isLow = false }: { isLow?: boolean }): Element => (
  <>
    <Heading name="lbl_stepWrite" size={26} color={INK.gold} y={isLow ? 142 : 158} />
    <Well w={PAGE.w + 16} h={PAGE.h + 16} y={-6} />
    <ListView name="list" {...PAGE} y={-6} gap={0} across mode="pages" render="onStep">
      <node {...PAGE}>
        <Picture name="sp_picture" src={R['activity-assets'].texture.gift.circle} w={110} h={110} y={32} />
        <Note name="lbl_text" size={21} color={INK.main} y={-72} w={552} h={54} />
      </node>
    </ListView>
    <RoundButton name="btn_pre" sign="back" x={-334} y={-6} />
    <RoundButton name="btn_next" sign="next" x={334} y={-6} />
    <Note name="lbl_pageNum" size={19} bold y={-149} />
  </>
);

/** The frame of a `StepsDialog`. */
export const Steps = ({ title, hint, children }: { title: string; hint?: string; children: Children }): Element => (
  <DialogFrame title={title} w={780} h={560}>
    {hint !== undefined && <Note text={hint} size={21} y={186} />}
    <Pages isLow={hint !== undefined} />
    {children}
  </DialogFrame>
);

/** The frame of a `TeachDialog`. */
export const Teaching = ({ hint }: { hint: string }): Element => (
  <Steps title="提 示" hint={hint}>
    <TextButton name="btn_again" text="再次分享" tone="wood" x={-134} y={-208} />
    <TextButton name="btn_known" text="知道了" x={134} y={-208} />
  </Steps>
);
