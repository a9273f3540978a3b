import { type Element, Skeleton, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameRankItem } from '#client/hall/gameRank/main/GameRankItem.ts';
import { SelfRank } from '#client/hall/gameRank/main/SelfRank.ts';
import { EDGE, Figures, Heading, INK, Note, Picture, Reading, RoundButton } from '#client/kit/index.ts';

const { grade, title, ui, public: shared } = R.common;
const { prop, titleStage: titles } = shared.texture;

export const ROW = { w: 660, h: 78 };
const OWN_HEIGHT = 88;
const FACE = 58;
/** Larger than the face, because the frame has ornaments. */
const FRAME = 98;
/** Converts a distance from the row's left end. */
const at = (x: number): number => x - ROW.w / 2;

export const MEDALS = [grade.rank_medal_1, grade.rank_medal_2, grade.rank_medal_3];

/** A face in its frame. */
export const Face = ({ face, frame, x }: { face: string; frame: string; x: number }): Element => (
  <>
    <Picture name={face} x={x} w={FACE} h={FACE} />
    <Picture name={frame} x={x} w={FRAME} h={FRAME} />
  </>
);

/** A row of the card game's leaderboard. `own`: the player's own row below the list, highlighted and with a share button. */
export const CardRow = ({ own = false }: { own?: boolean }): Element => {
  const h = own ? OWN_HEIGHT : ROW.h;
  return (
    <node name={own ? 'nd_selfInfo' : 'GameRankItem'} w={ROW.w} h={h} active={!own}>
      <GameRankItem spf_infoBg={[ui.row_on, ui.row]} />
      <Picture name="nd_infoBg" src={own ? ui.row_on : ui.row} w={ROW.w} h={h} />
      <Picture name="nd_topThreeb_bg" x={at(46)} y={2} w={62} h={62} />
      <Figures name="nd_ranking" x={at(46)} y={2} w={76} size={32} color={own ? INK.gold : INK.soft} />
      {own && <Reading name="txt_notInRank" text="未上榜" x={at(48)} y={2} size={21} bold color={INK.gold} />}
      <Picture name="nd_headImg" x={at(124)} y={2} w={FACE} h={FACE} />
      <node name="sp_five" x={at(124)} y={2} active={false}>
        <Skeleton />
      </node>
      <Picture name="nd_border" x={at(124)} y={2} w={FRAME} h={FRAME} />
      <node name="nd_head" x={at(124)} y={2} w={FACE + 14} h={FACE + 14} />
      <Reading name="nd_name" x={at(182)} y={2} w={160} h={34} size={24} bold align="left" />
      <node name="nd_score" x={112} y={2}>
        <Picture name="nd_coin" src={prop.icon_beans01} x={-62} w={46} h={46} />
        <Picture name="nd_grade" x={-70} w={50} h={50} />
        <Heading name="nd_gradeTxt" x={-38} size={24} w={110} h={32} align="left" />
        <Picture name="nd_star" src={grade.star_bright} x={94} w={34} h={34} />
        <Picture name="nd_titleStage" src={titles.titleStage.titleStage_00} x={-24} scale={1.16}>
          <Picture name="name" src={titles.titleHead.titleHead_00} y={1} />
        </Picture>
        <Picture name="nd_imprint" src={title.imprint} x={92} w={42} h={42} />
        <Figures name="nd_commonNumTxt" x={111} w={own ? 72 : undefined} size={27} align="left" color={INK.gold} />
      </node>
      <node name="nd_exclusiveRewardsArea" x={at(600)} y={-22} active={false}>
        <Picture name="exclusiveRewardsTxt_bg01" src={ui.tag_amber} w={84} h={24} />
        <Picture name="exclusiveRewardsTxt_bg02" src={ui.tag_jade} w={84} h={24} />
        <Note name="exclusiveRewards_txt" text="专属奖励" size={18} color={INK.white} edge={EDGE.dark} />
      </node>
      {own && <RoundButton name="btn_share" sign="share" tone="amber" size={38} x={at(626)} y={2} limit={1000} />}
    </node>
  );
};

/** What the farm's leaderboards count: levels, orders, trust, beauty, likes. */
export const FARM_FLAGS = [
  shared.items[10001],
  R['hall-coreAssets'].texture.icon.task,
  shared.items[10006],
  shared.items[10005],
  prop.icon_active,
];

/** The player's own row on a leaderboard of the farm. */
export const FarmOwnRow = (): Element => (
  <node name="nd_selfInfo_manor" w={ROW.w} h={OWN_HEIGHT} active={false}>
    <Sprite spriteFrame={ui.row_on} />
    <SelfRank sf_rankFlag={FARM_FLAGS} />
    <node name="nd_rank" x={at(46)} y={2}>
      <node name="rank_bg" />
      <node name="lbl_rankNum">
        <Figures name="lbl_rank" w={76} size={30} color={INK.gold} />
      </node>
      <Reading name="lbl_unRank" text="未上榜" size={21} bold color={INK.gold} />
    </node>
    <Face face="sp_header" frame="sp_border" x={at(124)} />
    <Reading name="lbl_name" x={at(182)} y={2} w={168} h={64} size={24} bold align="left" />
    <Picture name="sp_rankFlag" x={48} y={2} w={44} h={44} />
    <Figures name="lbl_rankScore" x={74} y={2} size={27} align="left" color={INK.gold} />
    <Reading name="lbl_txt" text="级" x={122} y={2} size={20} />
    <node name="nd_select" active={false} />
  </node>
);
