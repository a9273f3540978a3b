import { type Color, type Element, Sprite, type SpriteFrame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Children, Place } from './place.ts';
import { EDGE, INK, type MarkTone } from './style.ts';
import { ButtonText, Note, Title } from './text.tsx';

const ui = R.common.ui;

export interface SurfaceProps extends Place {
  w: number;
  h: number;
  children?: Children;
}

export interface PictureProps extends Place {
  /** Leave it out if code sets the picture; the node then takes the picture's size unless it has its own. */
  src?: AssetRoute<SpriteFrame> | SpriteFrame;
  w?: number;
  h?: number;
  color?: Color;
  children?: Children;
}

/** A picture, in its own size unless `w` and `h` are given. */
export const Picture = ({ src, children, ...place }: PictureProps): Element => (
  <node {...place}>
    <Sprite spriteFrame={src ?? null} />
    {children}
  </node>
);

const surface =
  (src: AssetRoute<SpriteFrame>) =>
  (props: SurfaceProps): Element => <Picture src={src} {...props} />;

const SHEETS = { paper: ui.sheet, amber: ui.sheet_amber, jade: ui.sheet_jade, sky: ui.sheet_sky } as const;

/** A raised sheet for products and groups. amber: selected. sky: information. jade: offer. */
export const Sheet = ({ tone = 'paper', ...props }: SurfaceProps & { tone?: keyof typeof SHEETS }): Element => (
  <Picture src={SHEETS[tone]} {...props} />
);
/** A sunken field for lists and counters. */
export const Well = surface(ui.well);
/** A dark surface on a busy background. */
export const Shade = surface(ui.shade);
/** Row of a list, 84 high by default. `on` marks the player's own or the selected row. */
export const Row = ({
  on = false,
  h = 84,
  ...props
}: Omit<SurfaceProps, 'h'> & { h?: number; on?: boolean }): Element => (
  <Picture src={on ? ui.row_on : ui.row} h={h} {...props} />
);

/** White text on a dark strip that fades out at both ends. */
export const Hint = ({ text, w = 420, ...place }: Place & { text?: string; w?: number }): Element => (
  <Picture src={ui.hint} w={w} h={44} {...place}>
    <Note name="label" text={text} size={22} color={INK.white} />
  </Picture>
);

/** The title ribbon at the upper edge of a dialog. Children replace the label "lbl_title". */
export const Ribbon = ({
  text,
  w = 420,
  tone = 'coral',
  children,
  ...place
}: Place & { text?: string; w?: number; tone?: 'coral' | 'sky'; children?: Children }): Element => (
  <Picture src={tone === 'coral' ? ui.ribbon_coral : ui.ribbon_sky} w={w} h={92} {...place}>
    {children ?? <Title name="lbl_title" text={text} y={9} edge={EDGE[tone]} w={w - 130} h={50} />}
  </Picture>
);

/** A speech bubble that points at `x`, `y`. Children are placed from its middle. */
export const Bubble = ({ w, h, down = true, flip = false, children, ...place }: BubbleProps): Element => (
  <node {...place}>
    <node x={(w / 2 - 40) * (flip ? -1 : 1)} y={(h / 2 + 12) * (down ? 1 : -1)}>
      <Picture src={down ? ui.bubble_down : ui.bubble_up} w={w + 28} h={h + 28} scaleX={flip ? -1 : 1} />
      {children}
    </node>
  </node>
);

interface BubbleProps extends SurfaceProps {
  /** False: the bubble is below and points upwards. */
  down?: boolean;
  /** The bubble extends to the left instead of the right. */
  flip?: boolean;
}

/** A coloured pill with one or two words. */
export const Tag = ({ text, tone = 'amber', w = 64, ...place }: MarkProps): Element => (
  <Picture src={ui[`tag_${tone}`]} w={w} h={28} {...place}>
    <Note name="label" text={text} size={18} bold color={INK.white} />
  </Picture>
);

/** A flag at the left edge of a card, for example for a discount. */
export const Flag = ({ text, tone = 'coral', w = 64, ...place }: MarkProps): Element => (
  <Picture src={ui[`flag_${tone}`]} w={w} h={34} {...place}>
    <ButtonText name="label" text={text} size={20} y={3} x={-2} edge={null} />
  </Picture>
);

/** A small sign with the name of a level. */
export const Plate = ({ text, tone = 'amber', w = 112, ...place }: MarkProps): Element => (
  <Picture src={ui[`plate_${tone}`]} w={w} h={30} {...place}>
    <ButtonText name="label" text={text} size={19} edge={EDGE[tone]} />
  </Picture>
);

interface MarkProps extends Place {
  text?: string;
  tone?: MarkTone;
  w?: number;
}
