// Splits the fonts into subsets: a small file with the characters that the start needs, one for all other texts of the
// program, and the rest in parts that load when a player's text needs them.

import fs from 'node:fs';
import path from 'node:path';
import subsetFont from 'subset-font';
import type { FontList, FontPart } from '#engine/fonts.ts';
import { cached, hash, root } from './cache.ts';
import { publish } from './publish.ts';
import { filesBelow } from './sources.ts';

const TEXTS = /(?<!\.test)\.(ts|tsx|json|txt)$/;
const KIT = path.join(root, 'art/look/fonts');
const NOTO = path.join(root, 'node_modules/@fontsource-variable/noto-sans-sc');

const ASCII = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');

/**
 * Sources of the texts that a player sees until the lobby is open. A rare text from elsewhere is shown in a system font
 * until the other characters have loaded.
 */
const FIRST = [
  'assets/RLogin',
  'assets/activity-assets/notice',
  'assets/activity-assets/serviceDialog',
  'assets/common/overlay',
  'assets/hall-coreAssets',
  'client/framework/nettips',
  'client/framework/shared/utils',
  'client/framework/ui',
  'client/hall/main',
  'client/kit',
  'client/src/boot/Boot.ts',
  'client/src/boot/newBuild.ts',
  'client/src/boot/serverLogin.ts',
  'client/src/common/ManorRadioManager.ts',
  'client/src/gameUi/login/LoginHfive.ts',
  'client/src/gameUi/login/LoginProgress.ts',
  'client/src/gameUi/login/LoginUi.ts',
  'client/src/net/http/SessionCalls.ts',
  'server/families/broadcast.ts',
];

/** Log messages, which need no font. */
const LOGGED = /\b(console|log)\.\w+\(.*/g;

/** All characters in the texts of these files and folders. */
function charsOf(places: readonly string[]): Set<string> {
  const chars = new Set(ASCII);
  const files = places.flatMap((place) =>
    TEXTS.test(place) ? [place] : filesBelow(place).map((file) => path.join(place, file)),
  );
  for (const file of files)
    if (TEXTS.test(file))
      for (const char of fs
        .readFileSync(path.join(root, file), 'utf8')
        .replace(LOGGED, '')
        .match(/[^\0-~]/gu) ?? [])
        chars.add(char);
  return chars;
}

const textOf = (chars: Iterable<string>): string => [...chars].sort().join('');

interface Source {
  family: string;
  weight: string;
  file: string;
  /** In the syntax of CSS `unicode-range`. */
  range: string;
}

const sources = (): Source[] => [
  { family: 'Look Figure', weight: '800', file: path.join(KIT, 'figure.woff2'), range: 'U+20-7E' },
  {
    family: 'Look Heading',
    weight: '400',
    file: path.join(KIT, 'heading.woff2'),
    range: 'U+20-7E,U+3000-9FFF,U+FF00-FF5E',
  },
  ...Object.entries(JSON.parse(fs.readFileSync(path.join(NOTO, 'unicode.json'), 'utf8')) as Record<string, string>).map(
    ([part, range]) => ({
      family: 'Noto Sans SC Variable',
      weight: '100 900',
      file: path.join(NOTO, `files/noto-sans-sc-${part.replace(/[[\]]/g, '')}-wght-normal.woff2`),
      range,
    }),
  ),
];

type Span = readonly [from: number, to: number];

const spansOf = (range: string): Span[] =>
  range.split(',').map((span) => {
    const [from, to = from] = span.replace(/^U\+/i, '').split('-');
    return [parseInt(from!, 16), parseInt(to!, 16)];
  });

/** Splits a range into the characters that occur in the text, and the range of all others. */
export function divide(range: string, text: string): { chars: string; rest: string } {
  const codes = Array.from(text, (char) => char.codePointAt(0)!).sort((a, b) => a - b);
  const found: number[] = [];
  const rest: Span[] = [];
  for (const [from, to] of spansOf(range)) {
    let next = from;
    for (const code of codes) {
      if (code < from || code > to) continue;
      found.push(code);
      if (code > next) rest.push([next, code - 1]);
      next = code + 1;
    }
    if (next <= to) rest.push([next, to]);
  }
  const name = ([from, to]: Span) => `U+${from.toString(16)}${to > from ? `-${to.toString(16)}` : ''}`;
  return { chars: String.fromCodePoint(...found), rest: rest.map(name).join() };
}

/** The fonts that contain some of these characters, each with its own. */
function share(text: string): { source: Source; chars: string }[] {
  const taken = new Map<string, string>();
  const shares = sources()
    .reverse()
    .map((source) => {
      // If two files of a family contain a character, the browser uses the later one.
      const known = taken.get(source.family) ?? '';
      const { chars } = divide(
        source.range,
        Array.from(text)
          .filter((char) => !known.includes(char))
          .join(''),
      );
      taken.set(source.family, known + chars);
      return { source, chars };
    });
  return shares.filter(({ chars }) => chars !== '').reverse();
}

/** Creates a file with subsets of all fonts: the first line lists the parts, then the parts follow. */
async function cut(text: string): Promise<Buffer> {
  const list = await Promise.all(
    share(text).map(async ({ source: { family, weight, file }, chars }): Promise<[FontPart, Buffer]> => {
      // Texts use only these two weights.
      const axes = weight.includes(' ') ? { variationAxes: { wght: { min: 500, max: 700 } } } : {};
      const data = await subsetFont(fs.readFileSync(file), chars, { targetFormat: 'woff2', ...axes });
      return [{ family, weight, chars, size: data.length }, data];
    }),
  );
  return Buffer.concat([
    Buffer.from(`${JSON.stringify(list.map(([part]) => part))}\n`),
    ...list.map(([, data]) => data),
  ]);
}

/** Publishes the file with these characters. */
async function bringChars(name: string, text: string): Promise<string> {
  const key = hash(text, ...sources().map(({ file }) => `${path.basename(file)} ${fs.statSync(file).size}`), '2');
  const folder = await cached('fonts', key, async (into) =>
    fs.writeFileSync(path.join(into, 'cut.bin'), await cut(text)),
  );
  return publish(path.join(folder, 'cut.bin'), `fonts/${name}.bin`);
}

/** Creates all font files and returns the list for the page. */
export async function makeFonts(): Promise<{ list: FontList; files: string[] }> {
  const [first, all] = [charsOf(FIRST), charsOf(['engine', 'protocol', 'client', 'assets', 'server'])];
  const text = textOf(all);
  const made = await Promise.all([
    bringChars('first', textOf(first)),
    bringChars('later', textOf([...all].filter((char) => !first.has(char)))),
  ]);
  const whole = sources()
    .map(({ range, ...font }) => ({ ...font, range: divide(range, text).rest }))
    .filter(({ range }) => range !== '')
    .map((font) => ({ ...font, file: publish(font.file, `fonts/${path.basename(font.file)}`) }));
  const rest = publish(Buffer.from(JSON.stringify(whole)), 'fonts/rest.json');
  const [early, later] = made;
  return { list: { first: early, later, rest }, files: [...made, rest, ...whole.map(({ file }) => file)] };
}
