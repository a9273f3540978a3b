/*
 * Lays out the season rewards of a ranked mode: a table with one row for each grade and, beside
 * it, a panel with the player's own grade and stars. The rows are built from one constant list
 * when the prefab is made, while the reward amounts start as "0" and are left for
 * RankSeasonRewardDIalog to fill.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RankSeasonRewardDIalog } from '#client/hall/rankReward/RankSeasonRewardDIalog.ts';
import { DialogFrame, Figures, Heading, INK, Note, Picture, Reading, Sheet } from '#client/kit/index.ts';
import { Stripe, TableHead } from '../../parts/table.tsx';

const { grade, public: shared } = R.common;
const { gradeSmall, prop } = shared.texture;
const W = 640;
const ROW = 52;
/**
 * Column centres shared by the table head and the rows. They line up because both the head and the
 * items node are shifted by the same -164; moving one without the other breaks the columns.
 */
const X = { grade: -200, beans: 20, coupons: 220 };

/**
 * Ordered from the highest grade to the lowest, so the texture numbers run backwards from grade07
 * to grade01. The position in this list is also the row's position on screen.
 */
const GRADES = [
  ['王者', gradeSmall.grade.grade07],
  ['星耀', gradeSmall.grade.grade06],
  ['钻石', gradeSmall.grade.grade05],
  ['铂金', gradeSmall.grade.grade04],
  ['黄金', gradeSmall.grade.grade03],
  ['白银', gradeSmall.grade.grade02],
  ['青铜', gradeSmall.grade.grade01],
] as const;

/**
 * Rows stack downwards by their index: row 0 is at y 0 and row 6 at -312. Even rows get a stripe.
 * The label names repeat in every row, so a reward label has to be looked up within its own row.
 */
const GradeRow = ({ index }: { index: number }): Element => {
  // The assertion holds because the index comes from mapping over GRADES itself.
  const [name, picture] = GRADES[index]!;
  return (
    <node w={W} h={ROW} y={-index * ROW}>
      {index % 2 === 0 && <Stripe w={W - 12} h={ROW} />}
      <Picture src={picture} x={X.grade - 34} w={42} h={42} />
      <Heading text={name} x={X.grade + 2} size={24} align="left" />
      <Picture src={prop.icon_beans01} x={X.beans - 42} w={36} h={36} />
      <Figures name="coin_label" text="0" x={X.beans - 16} size={23} align="left" />
      <Picture src={prop.icon_fuquan} x={X.coupons - 42} w={36} h={36} />
      <Figures name="fuquan_label" text="0" x={X.coupons - 16} size={23} align="left" />
    </node>
  );
};

/**
 * The two season headings differ by one unit in height and in colour, which gives the gold text a
 * cream lower edge; both need the same text.
 */
export default prefab(() => (
  <node name="RankSeasonRewardDIalog">
    <RankSeasonRewardDIalog />
    <DialogFrame title="排位赛">
      <Heading name="season_label_bg" x={-490} y={206} size={27} align="left" color={INK.cream} />
      <Heading name="season_label" x={-490} y={207} size={27} align="left" color={INK.gold} />
      <Reading name="date_label" x={150} y={206} size={20} align="right" color={INK.soft} />
      <Sheet w={W + 12} h={424} x={-164} y={-30} />
      <TableHead
        w={W}
        x={-164}
        y={156}
        columns={[
          ['赛季段位', X.grade],
          ['游戏豆奖励', X.beans],
          ['福券奖励', X.coupons],
        ]}
      />
      <node name="items" x={-164} y={107}>
        {GRADES.map((_, index) => (
          <GradeRow index={index} />
        ))}
      </node>
      <node name="myinfo" x={342} y={-30}>
        <Sheet tone="amber" w={312} h={424} />
        <Reading text="当前段位：" y={170} size={23} bold />
        <Picture name="grade_icon" src={gradeSmall.grade.grade01} y={62} w={150} h={150} />
        <Heading name="grade_label" text="最强王者" y={-46} size={28} w={280} />
        <Picture src={grade.star_bright} x={-34} y={-92} w={38} h={38} />
        <Figures name="star_label" x={-8} y={-92} size={26} align="left" color={INK.gold} />
        <Note name="detail_label" y={-160} size={18} w={270} />
      </node>
    </DialogFrame>
  </node>
));
