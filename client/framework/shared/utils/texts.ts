// Text helpers. They cut between visible characters, never inside one that consists of several code units, such as an emoji.

const segmenter = new Intl.Segmenter('zh', { granularity: 'grapheme' });

/** Splits a text into visible characters. */
export const characters = (text: string): string[] => Array.from(segmenter.segment(text), ({ segment }) => segment);

const widthOf = (character: string, isWide: (code: number) => boolean): number => {
  let width = 0;
  for (let i = 0; i < character.length; i++) width += isWide(character.charCodeAt(i)) ? 2 : 1;
  return width;
};

/** Shortens a text to a display width. Chinese characters count 2. */
export function cutStr(text: string, width: number, tail = '...'): string {
  if (text.length * 2 <= width) return text;
  const kept: string[] = [];
  let count = 0;
  for (const character of characters(text)) {
    const size = widthOf(character, (code) => code > 128);
    kept.push(character);
    count += size;
    if (count >= width) return kept.slice(0, size > 1 ? -1 : -2).join('') + tail;
  }
  return text;
}

export const getStringLen = (text: string): number => widthOf(text, (code) => code > 127 || code === 94); // 94 is ^

/** The longest beginning of the text that fits the display width. */
export function chineseSplitFunction(text: string | null | undefined, width: number): string {
  let kept = '';
  for (const character of characters(text ?? '')) {
    const longer = kept + character;
    if (longer.length > width || getStringLen(longer) > width) break;
    kept = longer;
  }
  return kept;
}

export function maskString(text: string): string {
  const all = characters(text);
  if (all.length < 2) return text;
  if (all.length === 2) return `${all[0]}*`;
  const shown = all.length < 6 ? 1 : 2;
  return [...all.slice(0, shown), '*'.repeat(all.length - 2 * shown), ...all.slice(-shown)].join('');
}

/** @outside */
export function formatName(name: string): string {
  const all = characters(name);
  return `${all[0] ?? ''}***${all.at(-1) ?? ''}`;
}

const fill = (template: string, placeholder: string, values: unknown[]): string =>
  values.reduce<string>((text, value) => text.replace(placeholder, () => String(value)), template);

export const replaceStr = (template: string, ...values: unknown[]): string => fill(template, '{ZWF}', values);
/** @outside */
export const replaceStrNew = (template: string, ...values: unknown[]): string => fill(template, '{0}', values);

/** Splits a text at punctuation marks, and keeps each mark with its part. @outside */
export function cutIntoSentence(text: string): string[] {
  return text
    .split(/[.,!?。，？！“”]/)
    .filter((piece) => piece !== '')
    .map((piece) => piece + (characters(text.slice(text.indexOf(piece) + piece.length))[0] ?? ''));
}

/** @outside */
export const stringFind = (text: string, pattern: string | RegExp): boolean => new RegExp(pattern).test(text);
