import { Animation, AnimationClip, type Element, Mask } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GradeIconInit } from '#client/hall/grade/GradeIconInit.ts';
import { GradeBadge, Picture, subGradePlates } from '#client/kit/index.ts';

/** A light that sweeps over the emblem. */
const SWEEP = AnimationClip.of(
  'sweep',
  [
    {
      path: 'light',
      x: [
        [0, -110],
        [0.7, 110, 'sineInOut'],
      ],
    },
  ],
  { duration: 3, wrap: 'loop' },
);

/** The badge of a grade, with the player's stars and sub-grade. */
export const Badge = ({ name, grade }: { name: string; grade: number }): Element => (
  <node name={name} w={220} h={270}>
    <GradeIconInit star_Sp={R.common.grade.star_bright} sub_Sp={subGradePlates(grade)} />
    <GradeBadge grade={grade} sub="grade_sub_node">
      <node w={104} h={118} y={8}>
        <Mask shape="ellipse" />
        <Animation clips={[SWEEP]} defaultClip={SWEEP} playOnLoad />
        <Picture name="light" src={R.common.ui.pixel} w={18} h={190} x={-110} angle={-24} opacity={90} />
      </node>
    </GradeBadge>
  </node>
);
