import { Animation, AnimationClip, type Element, type ClipTrack } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GradeBadge, subGradePlates } from '#client/kit/index.ts';
import { GradeSettleInfo } from '#client/room/main/grade_settle/GradeSettleInfo.ts';

const { star_bright, star_ash } = R.common.grade;
/** The panel scales icons by 1.8. */
const SIZE = 0.62;

type Keys = NonNullable<ClipTrack['scale']>;

/** Scales the keys to the badge's size. */
const sized = (...keys: Keys): ClipTrack => ({
  path: 'nd_badge',
  scale: keys.map(([time, size, easing]) => [time, size * SIZE, easing] as const),
});
const sub = (...scale: Keys): ClipTrack => ({ path: 'nd_badge/sub_icon', scale });

const ICON_CLIPS = [
  AnimationClip.of('grade_lose_clip', [sized([0, 0.4], [0.35, 1, 'backOut'])]),
  AnimationClip.of('grade_win_clip', [sized([0, 2.2], [0.3, 1, 'quadIn'], [0.4, 1.12], [0.5, 1])]),
  AnimationClip.of('grade_up', [
    {
      path: 'nd_badge',
      y: [
        [0, 0],
        [0.2, 60, 'quadOut'],
      ],
    },
  ]),
  AnimationClip.of('grade_down', [
    {
      path: 'nd_badge',
      y: [
        [0, 0],
        [0.1, -40, 'quadIn'],
      ],
    },
  ]),
  AnimationClip.of('grade_sub_hide', [sub([0, 1], [0.2, 0, 'backIn'])]),
  AnimationClip.of('grade_sub_up', [sub([0, 2.4], [0.35, 1, 'backOut'])]),
  AnimationClip.of('grade_sub_down', [sub([0, 0], [0.3, 1, 'quadOut'])]),
];

const STAR_CLIPS = [
  AnimationClip.of('star_bright', [
    {
      frames: [star_bright],
      scale: [
        [0, 2.6],
        [0.25, 0.9, 'quadIn'],
        [0.35, 1],
      ],
    },
  ]),
  AnimationClip.of('star_ash', [
    {
      frames: [star_ash],
      scale: [
        [0, 1.2],
        [0.3, 1, 'quadOut'],
      ],
    },
  ]),
];

/** The icon of a grade on the result of a ranked hand. */
export const GradeIcon = ({ grade }: { grade: number }): Element => (
  <node name={`grade${grade}_pw`}>
    <GradeSettleInfo star_bright={star_bright} star_ash={star_ash} sub_Sp={subGradePlates(grade)} />
    <Animation clips={ICON_CLIPS} />
    <GradeBadge name="nd_badge" grade={grade} sub="sub_icon" slot={<Animation clips={STAR_CLIPS} />} scale={SIZE} />
  </node>
);
