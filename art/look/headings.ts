/** Headings of activity pages, and the stamp for claimed rewards. */

import { frame, type Frame } from './frame.ts';
import { circle, g, svg } from './svg.ts';
import { coral } from './tokens.ts';
import { word, wordWidth } from './words.ts';

/** A heading, 46 high like the ones that the program writes as text. */
export function pageHeading(text: string): string {
  const size = 30;
  return svg(Math.ceil(wordWidth(text, size)), 46, word(text, 0, 34, { size, fill: '#C06F10' }));
}

/** The stamp over a reward that was already taken. */
export const gotStamp = (): string =>
  svg(
    150,
    84,
    g(
      `<rect x="8" y="14" width="134" height="56" rx="12" fill="none" stroke="${coral[600]}" stroke-width="5"/>` +
        circle(22, 42, 3, coral[600]) +
        circle(128, 42, 3, coral[600]) +
        word('已领取', 75, 54, { size: 34, fill: coral[600], anchor: 'middle' }),
      { transform: 'rotate(-8 75 42)' },
    ),
  );

export const headingFrames = (): Frame[] => [
  frame('heading_recharge', pageHeading('累计充值')),
  frame('heading_days', pageHeading('每日充值')),
  frame('heading_spending', pageHeading('每日消费')),
  frame('stamp_got', gotStamp()),
];
