import { type Element, Layout, Skeleton, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  EDGE,
  Figures,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Progress,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ResultTitleScore } from '#client/room/main/result/title/ResultTitleScore.ts';

const { ui, title, public: shared } = R.common;
const { spine, prefab: own } = R['room-resultAssets'];
const W = 372;
const H = 330;
const LINE = 0xe3cfae;

/** The title on its board, which can turn into the next one. */
const Top = (): Element => (
  <node name="node_top">
    <Picture src={shared.texture.titleStage.titleStage.titleStage_00} w={130} h={36} scale={1.45} y={126}>
      <Picture name="node_name" />
    </Picture>
    <node name="sp_title" active={false} scale={1.45}>
      <Skeleton data={spine.touxian} />
    </node>
    <node name="sp_star" active={false} scale={1.45}>
      <Skeleton data={spine.touxian} />
    </node>
    <node name="sp_change" active={false}>
      <Skeleton data={spine.titles} />
    </node>
  </node>
);

const Need = ({ name }: { name: string }): Element => (
  <node name={name} h={24}>
    <Layout resize="container" spacingX={3} />
    <Note text="距离下一枚印记还需" size={18} />
    <Figures name="lab_needscore" size={22} color={INK.gold} />
    <Note text="分" size={18} />
  </node>
);

/** The title's imprints and score, with a progress bar to the next imprint. */
const Center = (): Element => (
  <node name="node_center">
    <Picture name="brand" src={title.imprint} w={40} h={40} x={-143} y={74} />
    <Reading text="印记" size={20} bold align="left" x={-116} y={74} />
    <Figures name="lab_winBrand" size={27} color={INK.gold} x={-44} y={74} w={64} />
    <Figures name="lab_loseBrand" size={27} color={INK.loss} x={-44} y={74} w={64} />
    <Reading text="头衔分" size={20} bold align="left" x={2} y={74} />
    <Figures name="lab_change" size={29} color={INK.gain} x={100} y={74} w={70} />
    <PictureButton name="btn_details" face={ui.round_amber} w={32} h={34} x={154} y={74}>
      <Picture src={ui.sign_help} w={22} h={22} y={1} />
    </PictureButton>
    <Progress name="node_progress" w={322} h={28} y={30}>
      <Picture name="node_winBrand" src={title.imprint} w={34} h={34} x={161} />
      <Figures name="lab_winSocre" size={18} color={INK.white} edge={EDGE.amber} />
      <Figures name="lab_loseSocre" size={18} color={INK.white} edge={EDGE.sky} />
    </Progress>
    <node name="node_need_score" y={-135}>
      <Picture name="bg" w={300} h={26} opacity={0} />
      <Need name="layout_win" />
      <Need name="layout_lose" />
    </node>
    <node name="node_cur_score" x={129} y={105}>
      <Picture name="bg" w={0} h={0} />
      <node name="Tips_bg" active={false}>
        <Picture src={ui.tag_coral} w={92} h={28} />
        <Note name="lab" size={17} bold color={INK.white} y={1} />
      </node>
    </node>
  </node>
);

const Header = (): Element => (
  <node name="winTips" y={-10}>
    <Picture name="line_1" w={96} h={2} x={-112} color={LINE} />
    <Note name="label" size={18} />
    <Picture name="line_2" w={96} h={2} x={112} color={LINE} />
  </node>
);

/** Bonuses and protections that changed the score. */
const Bottom = (): Element => (
  <node name="node_bottom">
    <node name="node_winTip">
      <Header />
    </node>
    <node name="node_winScroll" opacity={0} y={-68}>
      <Note name="lab_noBonus" text="连胜、春天、高倍和更高的场次都有加成" size={18} color={INK.faint} />
      <ListView name="winIconScroll" w={332} h={100} across gap={4} render="winIconRender" row={own.winIcon_item} />
    </node>
    <node name="node_failTip" y={-70}>
      <node name="node_project">
        <Picture src={title.imprint_guarded} w={42} h={42} x={-132} />
        <Reading name="lab" size={20} bold color={INK.loss} x={16} w={240} h={30} />
      </node>
    </node>
  </node>
);

const Lines = ({
  name,
  count,
  w,
  texts = [],
}: {
  name: string;
  count: number;
  w: number;
  texts?: string[];
}): Element => (
  <node name={name} w={w} anchorY={1} y={150}>
    <Sprite spriteFrame={ui.sheet_amber} />
    <Layout type="vertical" resize="container" spacingY={4} padding={{ left: 16, right: 16, top: 12, bottom: 16 }} />
    {Array.from({ length: count }, (_, i) => (
      <Note text={texts[i] ?? ''} size={18} color={INK.main} w={w - 32} align="left" anchorX={0.5} />
    ))}
  </node>
);

const RULES = ['对局失败会扣除头衔分', '头衔分不足时扣除一枚印记'];

/** The title of the player after a classic hand. */
export const TitleScore = (place: Place): Element => (
  <node name="node_titleScore" active={false} {...place}>
    <ResultTitleScore
      imageList={[ui.groove, ui.fill_amber, ui.groove, ui.fill_sky]}
      curScoreBgList={[ui.pixel, ui.pixel]}
      needScoreBgList={[ui.pixel, ui.pixel]}
      dealBtnBg={[ui.round_amber, ui.round_sky]}
      lineList={[ui.pixel, ui.pixel]}
      energyBg={[ui.sheet_amber, ui.sheet_sky]}
    />
    <Sheet w={W} h={H} />
    <Top />
    <Center />
    <Bottom />
    <node name="sp_brand" active={false}>
      <Skeleton data={spine.yinji} />
    </node>
    <node name="node_details" x={-30}>
      <Lines name="node_detailsLayout" count={12} w={300} />
    </node>
    <node name="node_details_lose" x={-30}>
      <Lines name="node_detailsLayout_lose" count={4} w={330} texts={RULES} />
    </node>
    <node name="node_energy">
      <Picture name="tips_bg" src={ui.sheet_amber} w={340} h={210} />
      <Reading text="体力赛还有比赛未完成，本局头衔分不结算" size={22} w={290} y={36} />
      <TextButton name="btn_goPower" text="前往体力赛" size="s" w={180} y={-52} />
    </node>
    <PictureButton name="btn_backScore" face={ui.btn_coral_s} w={220} h={54} y={-100}>
      <Note name="back_score" size={18} bold color={INK.white} w={200} h={26} />
    </PictureButton>
  </node>
);
