/*
 * Lays out the seven-day event: score and chests along a progress bar, a tab for each day, and the
 * task list under them. SevenDayDialog on the root drives the whole, and SevenDayItem sits on each
 * task row. Each row holds a second list for its rewards.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RedDot,
  RewardCell,
  Row,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { SevenDayDialog } from '#client/src/manor/view_sevenDay/SevenDayDialog.ts';
import { SevenDayItem } from '#client/src/manor/view_sevenDay/SevenDayItem.ts';
import { Chest } from '../../parts/chest.tsx';

const { ui } = R.common;
const MEDAL = R.common.public.items[10004];
/**
 * Sets both the number of tabs built and the centring of their strip.
 */
const DAYS = 7;
const TAB = { w: 136, h: 52 } as const;
/**
 * Length of the score bar. It also fixes where the chests start, so the two can't drift apart.
 */
const BAR = 676;
const BAR_X = -105;

/**
 * Centres the strip on zero with a gap of 4: index 0 gives (0 - 3) * 140 = -420, index 3 gives 0
 * and index 6 gives 420. The off and on faces overlap and have their own label, so a caption has
 * to be written to both. The tabs carry no node name, which leaves their order to tell them apart.
 */
const DayTab = ({ index }: { index: number }): Element => (
  <node {...TAB} x={(index - (DAYS - 1) / 2) * (TAB.w + 4)}>
    <Picture src={ui.tab_off} {...TAB}>
      <ButtonText name="label" size={24} color={EDGE.wood} edge={null} y={-2} w={TAB.w - 20} />
    </Picture>
    <Picture src={ui.tab_on} {...TAB} active={false}>
      <ButtonText name="label" size={24} color={0x6b3410} edge={null} w={TAB.w - 20} />
    </Picture>
    <Picture name="icon_lock" src={ui.sign_lock} w={30} h={30} color={EDGE.wood} />
    <RedDot name="redPoint" x={58} y={18} active={false} />
    <Button />
  </node>
);

/**
 * giftContent starts at the bar's left end, -105 - 338 = -443, so a chest's x inside it is a
 * distance along the bar: 169 is a quarter of 676. In a row, btn_get, btn_go, nd_done and
 * nd_unDone share x 432, and just one should be visible at a time. Three reward cells fit their
 * area: 3 * 74 + 2 * 6 = 234 of 238.
 */
export default prefab(() => (
  <node name="SevenDayDialog">
    <SevenDayDialog />
    <DialogFrame title="七日之约">
      <node y={176}>
        <Picture src={MEDAL} w={58} h={58} x={-486} y={14} />
        <Figures name="lbl_nowScore" size={27} x={-486} y={-26} w={90} />
        <Progress name="pb_exp" w={BAR} h={22} x={BAR_X} y={-8} />
        <node name="giftContent" x={BAR_X - BAR / 2} y={-8}>
          <Chest size={50} />
        </node>
        <node name="btn_check" x={328} y={4} w={120} h={104}>
          <Button tween_transition />
          <Picture name="sp_skin" w={74} h={74} y={28} />
          <Note name="lbl_finalRewardTips" size={18} y={-32} w={120} />
        </node>
        <Note text="剩余时间" size={18} x={448} y={16} />
        <Heading name="lbl_surplusTime" size={24} x={448} y={-14} w={132} />
      </node>
      <node name="nd_select" y={92}>
        {Array.from({ length: DAYS }, (_, index) => (
          <DayTab index={index} />
        ))}
      </node>
      <Well w={1000} h={334} y={-102} />
      <ListView name="sv_list" w={984} h={318} y={-102} render="onListRender" gap={8}>
        <Row w={984} h={90}>
          <SevenDayItem />
          <Picture src={ui.cell_common} w={74} h={74} x={-442} />
          <Picture name="sp_icon" w={60} h={60} x={-442} y={2} />
          <Heading name="lbl_task" size={25} align="left" x={-392} w={330} />
          <Progress name="pb_task" w={172} h={24} x={18}>
            <Figures name="lbl_progress" size={18} color={INK.white} edge={INK.main} w={162} />
          </Progress>
          <ListView name="nd_rewardArea" w={238} h={76} x={246} across gap={6} render="onRewardRender">
            <RewardCell size={74} />
          </ListView>
          <TextButton name="btn_get" text="领 取" size="s" w={100} x={432} />
          <TextButton name="btn_go" text="前往" tone="sky" size="s" w={100} x={432} />
          <Tag name="nd_done" text="已领取" x={432} />
          <Note name="nd_unDone" text="未完成" size={21} x={432} />
        </Row>
      </ListView>
    </DialogFrame>
  </node>
));
