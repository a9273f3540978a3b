/*
 * Builds text tables and the headings and paragraphs that go with them. TextTable draws the
 * background and a TableHead, then takes Lines as children, each being one label that holds a
 * whole column. Both measure x from the middle of the table, so a column and its title share the
 * same value.
 */
import { type Element, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, Picture, Reading } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';

const { ui } = R.common;

type Column = readonly [text: string, x: number];

/** Column names on a strip. */
export const TableHead = ({ w, columns, ...place }: Place & { w: number; columns: readonly Column[] }): Element => (
  <node {...place} w={w} h={42}>
    <Sprite spriteFrame={ui.sheet_jade} />
    {columns.map(([text, x]) => (
      <Reading text={text} x={x} size={21} bold />
    ))}
  </node>
);

/** A column of text: one label with a line for each row. */
export const Lines = ({ name, text, x, w = 200 }: { name?: string; text?: string; x: number; w?: number }): Element => (
  <Reading {...(name && { name })} text={text} x={x} w={w} size={21} y={-52} anchorY={1} />
);

/** A table of texts with so many lines. */
export const TextTable = ({
  name,
  w,
  columns,
  lines,
  children,
  ...place
}: Place & { w: number; columns: readonly Column[]; lines: number; children?: Children }): Element => {
  // Five lines give 66 + 5 * 28 = 206. The 66 covers the 52 from the top edge to the first line
  // and 14 below the last. The inner node sits at h / 2, the top edge, so the head and Lines hang
  // from there whatever the height.
  const h = 66 + lines * 28;
  return (
    <node {...place} w={w} h={h}>
      <Picture src={ui.sheet} w={w} h={h} />
      <node {...(name && { name })} y={h / 2}>
        <TableHead w={w} columns={columns} y={-21} />
        {children}
      </node>
    </node>
  );
};

/** The background of every other row. */
export const Stripe = ({ w, h }: { w: number; h: number }): Element => (
  <Picture name="tableitem_bg" src={ui.pixel} color={0xf3e3c3} w={w} h={h} />
);

/**
 * The anchor of 0.5 keeps the box centred on its position while the text inside starts at the
 * left.
 */
export const PageHeading = ({ text, w }: { text: string; w: number }): Element => (
  <Heading text={text} size={27} w={w} align="left" anchorX={0.5} color={INK.gold} />
);

export const Paragraph = ({ text, w }: { text: string; w: number }): Element => (
  <Reading text={text} size={21} w={w} align="left" anchorX={0.5} />
);
