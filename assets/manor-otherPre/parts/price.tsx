import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Picture, PictureButton, type PictureProps } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { ui } = R.common;

interface PriceProps extends Place {
  icon?: PictureProps['src'];
  /** `jade` for prices in gold bars, which don't stand out from amber. */
  tone?: 'amber' | 'jade';
  w?: number;
}

/** A button with a price. Without `icon`, code sets the currency. */
export const PriceButton = ({ icon, tone = 'amber', ...place }: PriceProps): Element => (
  <PictureButton face={ui[`btn_${tone}_s`]} down={ui[`btn_${tone}_s_down`]} w={140} h={54} {...place}>
    <Picture name="icon" src={icon} w={30} h={30} x={-36} y={2} />
    <ButtonText name="label" size={24} x={14} y={3} w={80} edge={EDGE[tone]} />
  </PictureButton>
);
