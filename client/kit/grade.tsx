import { type Element, type SpriteFrame, SpriteFrame as Frame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Children, Place } from './place.ts';
import { EDGE, INK } from './style.ts';
import { Picture } from './surfaces.tsx';
import { Figures } from './text.tsx';

const SUB_GRADES = [2, 3, 4, 5, 7, 7, 0, 0];
const SLOTS = [3, 3, 3, 4, 5, 5, 0, 0];
const art = (name: string): AssetRoute<SpriteFrame> => R.common.intoRes(Frame, 'grade', name);

/** Pictures of a grade's sub-grades, highest first. The two king grades have none. */
export const subGradePlates = (grade: number): AssetRoute<SpriteFrame>[] =>
  Array.from({ length: SUB_GRADES[grade - 1]! }, (_, i) => art(`grade_sub_${grade}_${i + 1}`));

export interface GradeBadgeProps extends Place {
  /** 1 to 8. */
  grade: number;
  /** Name of the node for the sub-grade. */
  sub: string;
  /** Content of each star slot. */
  slot?: Children;
  children?: Children;
}

/**
 * Emblem and name of a ranked grade, 220 × 270. "star_node" holds the star slots, or for the king grades the number of
 * stars.
 */
export const GradeBadge = ({ grade, sub, slot, children, ...place }: GradeBadgeProps): Element => {
  const count = SLOTS[grade - 1]!;
  // Without a sub-grade, everything is placed lower.
  const dy = count > 0 ? 0 : -14;
  return (
    <node {...place}>
      <Picture src={art(`grade_emblem_${grade}`)} w={186} h={186} y={8 + dy} />
      <Picture src={art(`grade_plate_${grade}`)} y={-86 + dy} />
      {count > 0 && <Picture name={sub} src={subGradePlates(grade)[0]!} y={-117} />}
      {count > 0 ? (
        <node name="star_node" y={114}>
          {Array.from({ length: count }, (_, i) => {
            const k = i - (count - 1) / 2;
            return (
              <Picture src={art('star_ash')} w={38} h={38} x={k * 38} y={-k * k * 3.4}>
                {slot}
              </Picture>
            );
          })}
        </node>
      ) : (
        <>
          <node name={sub} />
          <Picture src={art('star_king')} x={-28} y={116 + dy} />
          <Figures
            name="star_node"
            text="1"
            size={34}
            color={INK.white}
            edge={EDGE.coral}
            align="left"
            x={2}
            y={113 + dy}
          />
        </>
      )}
      {children}
    </node>
  );
};
