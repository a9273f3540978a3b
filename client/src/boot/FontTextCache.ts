// Cache of text measurements: the widths and pictures of characters that the first screens need, recorded in an earlier run.
// To record them, developers open the page with "?debug".

import { addCharWidths, charWidths, type CharWidth, engine, JsonAsset, type Letter } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { res } from '#client/framework/res/res-root.ts';
import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { isWebDeveloper } from '../framework/sdk/base/utils/guard.ts';
import { recordTexts } from './FontTextRecorder.ts';

/** Width in px by font, separator and text, such as "60px Arial🎮a". */
export type Measures = Record<string, number>;

export interface LetterRecord {
  char: string;
  /** Look of the character: outline, size, font and colours joined without separators. */
  hash: string;
  measure: number;
  fontDesc: string;
  fontSize: number;
  /** Width of the outline. */
  margin: number;
  out: string;
  color: string;
  isOutlined: boolean;
}

const SEPARATOR = '🎮';
const BOLD = 'bold ';
/** Characters are drawn in white and tinted later. */
const WHITE = 'ffffffff';
/** Font size for which widths are stored. */
const SIZE = 100;
/** The cache only saves time, so don't wait long for it. */
const LOAD_OPTIONS = { retry: 1, timeout: 3000 };

const nameOf = (font: string, bold: boolean, size: number): string => `${bold ? BOLD : ''}${size}px ${font}`;

function readFont(name: string): { bold: boolean; size: number; font: string } | null {
  const [, bold, size, font] = /^(bold )?([\d.]+)px (.+)$/s.exec(name) ?? [];
  return font && Number(size) > 0 ? { bold: Boolean(bold), size: Number(size), font } : null;
}

export const writeMeasures = (widths: readonly CharWidth[]): Measures =>
  Object.fromEntries(
    widths.map(({ font, bold, char, width }) => [nameOf(font, bold, SIZE) + SEPARATOR + char, width * SIZE]),
  );

/** Skips texts of several characters: labels need the widths of single ones. */
export function readMeasures(measures: Measures): CharWidth[] {
  return Object.entries(measures).flatMap(([key, width]) => {
    const [name = '', char = ''] = key.split(SEPARATOR);
    const font = readFont(name);
    if (!font || Array.from(char).length !== 1 || !Number.isFinite(width)) return [];
    return { font: font.font, bold: font.bold, char, width: width / font.size };
  });
}

export function writeLetters(letters: readonly Letter[], measures: Measures): LetterRecord[] {
  return letters.map(({ char, font, bold, fontSize, edge }) => {
    const fontDesc = nameOf(font, bold, fontSize);
    const outline = edge > 0 ? `${edge}${WHITE}` : '';
    const width = measures[nameOf(font, bold, SIZE) + SEPARATOR + char] ?? SIZE;
    return {
      char,
      hash: `|${bold ? BOLD : ''}${fontSize}${font}${WHITE}${outline}`,
      measure: (width / SIZE) * fontSize,
      fontDesc,
      fontSize,
      margin: edge,
      out: WHITE,
      color: WHITE,
      isOutlined: edge > 0,
    };
  });
}

export const readLetters = (records: readonly LetterRecord[]): Letter[] =>
  records.flatMap(({ char, fontDesc, margin }) => {
    const font = readFont(fontDesc);
    return font ? { char, font: font.font, bold: font.bold, fontSize: font.size, edge: margin } : [];
  });

export async function initFontTextCache(): Promise<void> {
  if (isWebDeveloper()) {
    if (game.SERVERTYPE !== ServerType.WX_ONLINE && 'debug' in getUrlAllParam()) recordTexts(found);
    return;
  }
  const { measureCache, letterCache } = R.labelCacheJson;
  const measures = await res.load(measureCache, LOAD_OPTIONS);
  const letters = await res.load(letterCache, LOAD_OPTIONS);
  if (measures.ok) addCharWidths(readMeasures((measures.value as JsonAsset).json as Measures));
  if (letters.ok) engine.renderer?.addLetters(readLetters((letters.value as JsonAsset).json as LetterRecord[]));
}

function found(): { measures: Measures; letters: LetterRecord[] } {
  const measures = writeMeasures(charWidths());
  return { measures, letters: writeLetters(engine.renderer?.letters() ?? [], measures) };
}
