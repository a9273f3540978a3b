import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { INK, Note, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { BonusTag } from './BonusTag.ts';

/** Either the VIP or the noble tag is shown. */
const Tag = ({ name, before = '', size }: { name: string; before?: string; size: number }): Element => {
  const text = { size, bold: true, color: INK.white };
  return (
    <Picture name={name} src={R.common.ui.tag_plum} w={size * 7} h={size * 1.7} active={before !== ''}>
      <Button />
      <Layout resize="container" padding={{ left: size * 0.6, right: size * 0.6 }} />
      <node name="row" h={20} y={1}>
        <Layout resize="container" spacingX={1} />
        {before ? <Note text={before} {...text} /> : null}
        <Note name="lbl_name" {...text} />
        <Note name="lbl_add" {...text} />
      </node>
    </Picture>
  );
};

/** A tag with the bonus for VIPs or nobles. Its component is `BonusTag`; fill it with `show`. */
export const Bonus = ({ size = 18, ...place }: Place & { size?: number }): Element => (
  <node h={size * 1.7} {...place}>
    <BonusTag />
    <Layout resize="container" />
    <Tag name="nd_vip" size={size} />
    <Tag name="nd_nobleman" before="贵族" size={size} />
  </node>
);
