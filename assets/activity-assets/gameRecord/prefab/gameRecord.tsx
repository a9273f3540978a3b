/*
 * Lays out the game record page: mode tabs, four win-rate cards, a list of games and a filter with
 * a drop-down. Game is the row template rendered through onRenderRecordList, and its component
 * receives the mode, role and result pictures loaded when the module is evaluated. The list, the
 * empty message and the membership prompt share the same centre, so this tree alone does not
 * settle which one is seen.
 */
import { type Element, Layout, prefab, SpriteFrame, ToggleGroup } from '#engine';
import { GamePlayRecordListItem } from '#client/activity/gameRecord/GamePlayRecordListItem.ts';
import { GamePlayRecordSelectList } from '#client/activity/gameRecord/GamePlayRecordSelectList.ts';
import { GamePlayReocrdPage } from '#client/activity/gameRecord/GamePlayReocrdPage.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Nothing,
  Picture,
  Progress,
  Row,
  Sheet,
  Tab,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { items } = R.common.public;
/**
 * Builds the numbered sprite paths from zero: art('record_role', 3) asks for record_role_0,
 * record_role_1 and record_role_2. The count must match the pictures that exist.
 */
const art = (name: string, count: number) =>
  Array.from({ length: count }, (_, i) => R['activity-assets'].intoRes(SpriteFrame, 'texture/record', `${name}_${i}`));
const MODES = art('record_mode', 7);
const ROLES = art('record_role', 3);
const RESULTS = art('record_result', 5);

/**
 * One win-rate card. The copies have identical child names, so a label has to be found through its
 * own card, not by name across the page.
 */
const Rate = (): Element => (
  <Sheet w={194} h={112}>
    <Note name="lbl_dateWinRate" size={21} bold color={INK.main} y={34} />
    <Progress w={160} h={26} tone="leaf" y={2}>
      <Figures name="lbl_percent" size={18} />
    </Progress>
    <Note name="lbl_datePlayCount" size={18} y={-32} />
  </Sheet>
);

/**
 * The order of the three picture arrays follows the file numbers, and the never casts hide any
 * type mismatch with the component's properties.
 */
const Game = (): Element => (
  <Row w={788} h={70}>
    <GamePlayRecordListItem modes={MODES as never} roles={ROLES as never} results={RESULTS as never} />
    <Picture name="sp_role" w={48} h={48} x={-358} />
    <Picture name="sp_mode" w={74} h={28} x={-288} y={14} />
    <Heading name="lbl_room" size={22} align="left" x={-244} y={14} w={160} />
    <Note name="lbl_role" size={18} align="left" x={-324} y={-16} />
    <Note name="lbl_time" size={18} align="left" x={-280} y={-16} />
    <Picture name="sp_bean" src={items[50]} w={34} h={34} x={40} />
    <Figures name="lbl_coin" size={26} align="left" x={66} w={190} />
    <Picture name="sp_result" x={330} w={92} h={46} />
  </Row>
);

/**
 * Four cards take 4 * 194 + 3 * 11 = 809 of the 810 width, so a wider card or gap overflows.
 * nd_selectList hangs from its top edge at y 202 and grows downward as rows are added. nd_cancel
 * is far larger than the page, starts inactive like the list, and stands before the filter button
 * and list in sibling order.
 */
export default prefab(() => (
  <node name="gameRecord" w={810} h={522}>
    <GamePlayReocrdPage />
    <node name="nd_selectModeBtn" x={-397} y={233} anchorX={0}>
      <ToggleGroup />
      <Layout spacingX={6} resize="container" />
      <Tab text="休闲场" checked data="0" on="onMode" />
      <Tab text="好友房" data="1" on="onMode" />
    </node>
    <node name="nd_winRateItem" y={144}>
      <Layout spacingX={11} resize="container" />
      <Rate />
      <Rate />
      <Rate />
      <Rate />
    </node>
    <Well w={810} h={336} y={-92} />
    <ListView name="list" w={796} h={322} y={-92} gap={8} render="onRenderRecordList">
      <Game />
    </ListView>
    <Nothing name="lbl_empty" text="还没有对局记录" y={-92} />
    <node name="nd_payTips" y={-92}>
      <node y={36} h={50}>
        <Layout spacingX={4} resize="container" />
        <Note text="开通" size={24} />
        <Heading text="会员" size={34} color={INK.gold} />
        <Note text="可查看详细数据" size={24} />
      </node>
      <TextButton name="btn_pay" text="开 通" y={-40} />
    </node>
    <node name="nd_cancel" w={2000} h={1200} active={false} />
    <TextButton name="btn_filter" text="全部" tone="jade" size="s" w={190} x={306} y={233}>
      <Picture name="sp_arrow" src={R.common.ui.sign_down} w={26} h={26} x={74} y={3} />
    </TextButton>
    <node name="nd_selectList" x={306} y={202} anchorY={1} w={190} active={false}>
      <GamePlayRecordSelectList />
      <Layout type="vertical" spacingY={4} resize="container" />
      <Row w={190} h={48}>
        <Note name="label" size={20} bold color={INK.main} />
      </Row>
    </node>
  </node>
));
