// The characters of the program's own texts come in two files: what is read until the player has arrived, then the
// others. Any other comes when a text needs it; then `document.fonts` tells "loadingdone", and the texts that show such
// characters are drawn again.

import { assets } from './assets/loader.ts';
import { logger } from './log.ts';

const log = logger('engine');

export interface FontList {
  /** The file with the characters that a player meets until he stands in the lobby. */
  first: string;
  /** The file with all others of the program's own texts. */
  later: string;
  /** The list of all parts of the whole fonts. */
  rest: string;
}

/** A font in one of these files, in the order of the list at its start. */
export interface FontPart {
  family: string;
  weight: string;
  chars: string;
  /** Bytes. */
  size: number;
}

/** A part of a whole font, without the characters of the program's own texts. */
interface RestPart {
  family: string;
  weight: string;
  range: string;
  file: string;
}

/** Parts of whole fonts that the browser hears of at once. */
const FACES = 20;

/** Characters of the program's own texts, once their fonts are there. Any other may have to be loaded. */
export const ownChars = new Set<string>();
/** Characters that were drawn without their font. */
export const missingGlyphs = new Set<string>();

/** Those that have their font by now, once the texts that show them are drawn anew. */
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
    // The browser unpacks each at once: all of them would hold up a frame.
    await assets.host.pause?.();
    const font = data.slice(start, (start += size));
    faces.push(new FontFace(family, font, { weight, unicodeRange: rangeOf(chars) }));
  }
  // One that the browser refuses does not take the others along.
  for (const face of await Promise.allSettled(faces.map((one) => one.load())))
    if (face.status === 'fulfilled') document.fonts.add(face.value);
    else log.error(file, face.reason);
  const chars = parts.flatMap((part) => Array.from(part.chars));
  for (const char of chars) ownChars.add(char);
  if (chars.some((char) => missingGlyphs.has(char))) redrawTexts();
}

/** Makes all other characters known. Their parts load when a text needs them. */
export async function offerFonts({ rest }: FontList): Promise<void> {
  const parts = JSON.parse(new TextDecoder().decode(await assets.host.read(rest))) as RestPart[];
  for (const [index, { family, weight, range, file }] of parts.entries()) {
    if (index % FACES === 0) await assets.host.pause?.();
    document.fonts.add(
      new FontFace(family, `url(${new URL(file, document.baseURI).href})`, { weight, unicodeRange: range }),
    );
  }
  // Texts may show such characters already, in a font of the machine.
  if (missingGlyphs.size > 0) redrawTexts();
}
