/*
 * Builds the noble privilege dialog, with the current and next badge around an experience bar and
 * a paged list of privileges below. Each page comes from the noblePageItem prefab, and two side
 * buttons with red dots stand for turning pages. The list takes its size from NOBLE_PAGE, which
 * the page prefab uses as well, so one page fills the view exactly.
 */
import { type Element, Layout, prefab } from '#engine';
import { NobleDialog } from '#client/activity/nobleDialog/NobleDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  INK,
  ListView,
  Progress,
  Reading,
  RedDot,
  RoundButton,
  TextButton,
} from '#client/kit/index.ts';
import { NOBLE_PAGE, NobleBadge } from '../../parts/noble.tsx';

const Turn = ({ name, sign, x }: { name: string; sign: 'back' | 'next'; x: number }): Element => (
  <RoundButton name={name} sign={sign} tone="sky" size={54} x={x} y={-34}>
    <RedDot name="red_point" x={20} y={20} />
  </RoundButton>
);

/**
 * The bar is 430 wide around x -160, so it runs from -375 to 55, between the badges at -440 and
 * 112. The upgrade and top level buttons share one place, and the second is disabled, so they
 * stand for alternative states.
 */
export default prefab(() => (
  <node name="nobleDialog">
    <NobleDialog />
    <DialogFrame title="贵族特权">
      <NobleBadge name="nd_curNoble" x={-440} y={186} />
      <Progress name="pro_exp" w={430} x={-160} y={178} h={28}>
        <Figures name="lbl_exp" size={20} color={INK.white} edge={INK.main} />
      </Progress>
      <NobleBadge name="nd_nextNoble" x={112} y={186} />
      <node name="lay_desc" x={-160} y={212} h={30}>
        <Layout resize="container" spacingX={4} />
        <Reading text="再充" size={19} />
        <Figures name="lbl_money" size={22} color={INK.gain} />
        <Reading name="lbl_desc2" size={19} />
      </node>
      <TextButton name="btn_charge" text="立即升级" w={220} x={330} y={184} />
      <TextButton name="btn_max" text="已满级" w={220} x={330} y={184} disable />
      <ListView
        name="comp_pageList"
        render="onRenderPage"
        mode="pages"
        across
        w={NOBLE_PAGE.w}
        h={NOBLE_PAGE.h}
        y={-50}
        gap={20}
        row={R['activity-assets'].nobleDialog.prefab.noblePageItem}
      />
      <Turn name="btn_skipPageLeft" sign="back" x={-530} />
      <Turn name="btn_skipPageRight" sign="next" x={530} />
      <Reading text="每充值1元获得10点贵族经验" size={18} y={-246} color={INK.soft} />
    </DialogFrame>
  </node>
));
