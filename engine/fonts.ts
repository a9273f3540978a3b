// Fonts. The characters of the program's own texts come in two files: those needed until the player is in the lobby, then
// the rest. Other characters, such as those of names, load when a text needs them: `document.fonts` then tells
// "loadingdone", and the texts that show them are drawn again.

import { assets } from './assets/loader.ts';
import { logger } from './log.ts';

const log = logger('engine');

export interface FontList {
  /** The file with the characters that are needed up to the lobby. */
  first: string;
  /** The file with the other characters of the program's own texts. */
  later: string;
  /** The list of the files with all other characters. */
  rest: string;
}

/** One font in such a file. The file begins with the list of its fonts. */
export interface FontPart {
  family: string;
  weight: string;
  chars: string;
  /** Bytes. */
  size: number;
}

/** A file with some characters that the program's own texts don't have. */
interface RestPart {
  family: string;
  weight: string;
  range: string;
  file: string;
}

/** Font faces added at once. More would hold up a frame. */
const FACES = 20;

/** Characters whose font has loaded with the program's own texts. */
export const ownChars = new Set<string>();
/** Characters that were drawn without their font. */
export const missingGlyphs = new Set<string>();

/** For characters whose font has loaded meanwhile, once the texts that show them are drawn again. */
export function dropKnownGlyphs(): void {
  for (const char of missingGlyphs) if (ownChars.has(char)) missingGlyphs.delete(char);
}

const rangeOf = (chars: string): string => Array.from(chars, (char) => `U+${char.codePointAt(0)!.toString(16)}`).join();

const redrawTexts = (): boolean => document.fonts.dispatchEvent(new globalThis.Event('loadingdone'));

/** Resolves when the characters of these files can be drawn. */
export async function loadFonts(...files: string[]): Promise<void> {
  await Promise.all(files.map(loadFile));
}

async function loadFile(file: string): Promise<void> {
  const data = new Uint8Array(await assets.host.read(file));
  let start = data.indexOf(10) + 1;
  const parts = JSON.parse(new TextDecoder().decode(data.subarray(0, start))) as FontPart[];
  const faces: FontFace[] = [];
  for (const { family, weight, chars, size } of parts) {
    // The browser unpacks each one right away: all of them together would hold up a frame.
    await assets.host.pause?.();
    const font = data.slice(start, (start += size));
    faces.push(new FontFace(family, font, { weight, unicodeRange: rangeOf(chars) }));
  }
  // If the browser refuses a font, the others still load.
  for (const face of await Promise.allSettled(faces.map((one) => one.load())))
    if (face.status === 'fulfilled') document.fonts.add(face.value);
    else log.error(file, face.reason);
  const chars = parts.flatMap((part) => Array.from(part.chars));
  for (const char of chars) ownChars.add(char);
  if (chars.some((char) => missingGlyphs.has(char))) redrawTexts();
}

/** Lets the browser load all other characters when a text needs them. */
export async function offerFonts({ rest }: FontList): Promise<void> {
  const parts = JSON.parse(new TextDecoder().decode(await assets.host.read(rest))) as RestPart[];
  for (const [index, { family, weight, range, file }] of parts.entries()) {
    if (index % FACES === 0) await assets.host.pause?.();
    document.fonts.add(
      new FontFace(family, `url(${new URL(file, document.baseURI).href})`, { weight, unicodeRange: range }),
    );
  }
  // Texts may already show such characters in a font of the device.
  if (missingGlyphs.size > 0) redrawTexts();
}
