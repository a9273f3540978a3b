// The markup of rich text: <color=#rrggbb>, <size=n>, <b>, <br>, <on click="method">. Other tags are shown as text.

import type { Color } from '../values.ts';

export interface MarkupStyle {
  color?: Color;
  size?: number;
  bold?: boolean;
  /** The method that a tap on these characters calls. */
  click?: string;
}
export interface MarkupSpan {
  text: string;
  style: MarkupStyle;
}

const TAG =
  /<(?:color=(#[0-9a-f]{6})|size=(\d+)|(b)|(br)\s*\/?|on\s+click=["']?([\w.]+)["']?|\/(color|c|size|b|on))>/gi;
/** An invisible character after "<", so that the text isn't read as a tag. */
const GUARD = '\u2060';

export const escapeMarkup = (text: string): string => text.replaceAll('<', `<${GUARD}`);

const opened = (tag: RegExpExecArray): MarkupStyle => {
  if (tag[1]) return { color: parseInt(tag[1].slice(1), 16) };
  if (tag[2]) return { size: Number(tag[2]) };
  return tag[3] ? { bold: true } : { click: tag[5]! };
};

const FIELD = { color: 'color', c: 'color', size: 'size', b: 'bold', on: 'click' } as const;

/** Closing tags may be missing or in any order: each closes the last open tag of its kind. */
export function parseMarkup(source: string): MarkupSpan[] {
  const spans: MarkupSpan[] = [];
  const open: MarkupStyle[] = [];
  let from = 0;
  const add = (text: string) => {
    if (text) spans.push({ text: text.replaceAll(`<${GUARD}`, '<'), style: Object.assign({}, ...open) as MarkupStyle });
  };
  for (const tag of source.matchAll(TAG)) {
    add(source.slice(from, tag.index));
    from = tag.index + tag[0].length;
    if (tag[4]) add('\n');
    else if (!tag[6]) open.push(opened(tag));
    else {
      const field = FIELD[tag[6].toLowerCase() as keyof typeof FIELD];
      const last = open.findLastIndex((style) => field in style);
      if (last >= 0) open.splice(last, 1);
    }
  }
  add(source.slice(from));
  return spans;
}
