import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PictureButton } from '#client/kit/buttons.tsx';
import type { Place } from '#client/kit/place.ts';
import { INK } from '#client/kit/style.ts';
import { Note } from '#client/kit/text.tsx';

/** How much more members or nobles get; `showBonus` fills it. */
export const BonusTag = ({ tone, ...place }: Place & { tone: 'amber' | 'plum' }): Element => (
  <PictureButton face={R.common.ui[`tag_${tone}`]} w={150} h={28} active={false} {...place}>
    <node name="row">
      <Note name="lbl_name" size={16} bold color={INK.white} x={-50} />
      <Note name="lbl_add" size={16} bold color={INK.white} x={20} />
    </node>
  </PictureButton>
);
