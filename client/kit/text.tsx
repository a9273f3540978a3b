import { type Color, type Element, Label, Sprite, Widget } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { Children, Place } from './place.ts';
import { EDGE, FONT, INK } from './style.ts';

export interface TextProps extends Place {
  text?: string;
  size?: number;
  color?: Color;
  /** Outline colour; null for none. */
  edge?: Color | null;
  bold?: boolean;
  /** Which end of the text is at `x`. */
  align?: 'left' | 'center' | 'right';
  /** Available size. Text that is too long shrinks; `Reading` and `Note` wrap instead if `h` isn't given. */
  w?: number;
  h?: number;
  /** Starts at the upper edge of `h` instead of centring the lines. */
  top?: boolean;
  children?: Children;
}

interface Style {
  font: string;
  size: number;
  bold?: boolean;
  color?: Color;
  edge?: Color;
  wraps?: boolean;
}

const ANCHOR = { left: 0, center: 0.5, right: 1 } as const;

const styled = (style: Style) => (props: TextProps) => {
  const { text = '', size = style.size, color = style.color ?? INK.main, edge = style.edge, ...rest } = props;
  const { bold = style.bold ?? false, align = 'center', top, w, h, children, ...place } = rest;
  const height = Math.round(size * 1.3) * text.split('\n').length;
  const overflow = w === undefined ? 'none' : style.wraps && h === undefined ? 'resize-height' : 'shrink';
  return (
    <node anchorX={ANCHOR[align]} {...place} w={w} h={h ?? height} color={color}>
      <Label
        string={text}
        font={style.font}
        fontSize={size}
        bold={bold}
        horizontalAlign={align}
        verticalAlign={top ? 'top' : 'center'}
        overflow={overflow}
        outline={edge ? { color: edge, width: Math.max(1.5, size * 0.085) } : null}
      />
      {children}
    </node>
  );
};

/** The title of a dialog, on its ribbon. */
export const Title = styled({ font: FONT.heading, size: 38, color: INK.white, edge: EDGE.coral });
export const Heading = styled({ font: FONT.heading, size: 28 });
export const ButtonText = styled({ font: FONT.heading, size: 32, color: INK.white, edge: EDGE.amber });
/** Numbers. */
export const Figures = styled({ font: FONT.figure, size: 25, bold: true });
export const Reading = styled({ font: FONT.reading, size: 22, wraps: true });
export const Note = styled({ font: FONT.reading, size: 18, color: INK.soft, wraps: true });
/** An old price, struck through. */
export const ListPrice = ({ color = INK.faint, ...props }: TextProps): Element => (
  <Note color={color} {...props}>
    <node name="nd_line" h={2} color={color}>
      <Sprite spriteFrame={R.common.ui.pixel} />
      <Widget left={0} right={0} centerY={0} />
    </node>
  </Note>
);
/** Title of a group on a sheet. */
export const SectionTitle = (props: TextProps): Element => <Note size={19} bold align="left" {...props} />;
