// A cache of drawn characters. Each is drawn once in white on a shared page, a texture, and tinted when it is shown.

import { BUDGET } from '../budget.ts';
import { ownChars, missingGlyphs } from '../fonts.ts';
import { cssFont, isHan } from '../text/measure.ts';
import type { Letter, TextRun, TypeStyle } from '../view.ts';
import { TypeSource } from './type-source.ts';

const PAGE = 1024;
/** With more pages than this, all are dropped, and the texts on screen are drawn again. */
const USUAL_PAGES = 12;
/** Distance from the middle of a line down to its baseline, at font size 1. */
const BASELINE = 0.355;
/** Transparent pixels around a character, so that its neighbours don't bleed into it. */
const GAP = 1;
const EMOJI = /\p{Extended_Pictographic}/u;

/** Characters are drawn at this font size and scaled: setting up a font in another size takes the browser milliseconds. */
const CUT = 100;

interface Ink {
  left: number;
  right: number;
  ascent: number;
  descent: number;
}
/** The extent of a Chinese character at font size 1. */
const HAN_INK: Ink = { left: 0.04, right: 1.04, ascent: 0.9, descent: 0.14 };

export interface Glyph {
  source: TypeSource;
  /** Position relative to the character's left end and the middle of its line, in design units, y down. */
  left: number;
  top: number;
  width: number;
  height: number;
  /** Position on the page, 0 to 1. */
  u0: number;
  v0: number;
  u1: number;
  v1: number;
  /** A coloured emoji, which isn't tinted. */
  coloured: boolean;
}

class Page {
  readonly source: TypeSource;
  readonly context: CanvasRenderingContext2D;
  private x = 0;
  private y = 0;
  private rowHeight = 0;
  private font = '';

  constructor() {
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = PAGE;
    this.context = canvas.getContext('2d', { willReadFrequently: true })!;
    this.context.fillStyle = this.context.strokeStyle = '#fff';
    this.context.lineJoin = 'round';
    this.source = new TypeSource({ resource: canvas });
  }

  /** The context with this font. Setting the font is slow, even if it doesn't change. */
  with(font: string): CanvasRenderingContext2D {
    if (this.font !== font) this.context.font = this.font = font;
    return this.context;
  }

  /** The extent of a character around its origin. */
  inkOf(char: string, font: string, size: number): Ink {
    if (isHan(char)) {
      const { left, right, ascent, descent } = HAN_INK;
      return { left: left * size, right: right * size, ascent: ascent * size, descent: descent * size };
    }
    const box = this.with(font).measureText(char);
    const scale = size / CUT;
    return {
      left: box.actualBoundingBoxLeft * scale,
      right: box.actualBoundingBoxRight * scale,
      ascent: box.actualBoundingBoxAscent * scale,
      descent: box.actualBoundingBoxDescent * scale,
    };
  }

  /** `x` and `y`: the character's origin on the baseline. */
  write(char: string, font: string, size: number, x: number, y: number, stroke: number): void {
    const context = this.with(font);
    const scale = size / CUT;
    context.setTransform(scale, 0, 0, scale, x, y);
    context.fillText(char, 0, 0);
    if (stroke) {
      context.lineWidth = (stroke * 2) / scale;
      context.strokeText(char, 0, 0);
    }
  }

  place(width: number, height: number): { x: number; y: number } | null {
    if (this.x + width > PAGE) {
      this.x = 0;
      this.y += this.rowHeight;
      this.rowHeight = 0;
    }
    if (this.y + height > PAGE) return null;
    const place = { x: this.x, y: this.y };
    this.x += width;
    this.rowHeight = Math.max(this.rowHeight, height);
    return place;
  }

  /** Whether the drawn character has colours. Not every device has coloured emoji. */
  hasColour(x: number, y: number, width: number, height: number): boolean {
    const { data } = this.context.getImageData(x, y, width, height);
    for (let i = 0; i < data.length; i += 4)
      if (data[i + 3]! > 200 && data[i]! + data[i + 1]! + data[i + 2]! < 700) return true;
    return false;
  }
}

/** The characters of one style. Empty ones such as the space are null. */
type GlyphSet = Map<string, Glyph | null>;

export class TypePages {
  /** Screen pixels per design unit. */
  scale = 1;
  private pages: Page[] = [];
  private readonly glyphs = new Map<string, GlyphSet>();
  /** The style for each key of `glyphs`. */
  private readonly looks = new Map<string, Omit<Letter, 'char'>>();
  /** The last style, which the next text mostly has, too. */
  private latest: { look: Omit<Letter, 'char'>; set: GlyphSet } | null = null;
  private limit = USUAL_PAGES;
  /** Characters whose font isn't loaded, by font. They are requested together, since each request is slow. */
  private readonly wanted = new Map<string, string>();

  /** True: new characters may be drawn over several frames. False while texts on screen are redrawn. */
  patient = true;
  private drawnFor = 0;
  private budget: number = BUDGET.letters;
  private usual = 0;

  /** Whether this frame's time for new characters is used up. */
  private get isBusy(): boolean {
    return this.patient && this.drawnFor > this.budget;
  }

  /** Begins a frame. `last` are the milliseconds of the last one, from which the budget follows. */
  begin(last: number): void {
    this.usual = Math.min(last, this.usual * 1.2 + 1);
    this.budget = Math.min(BUDGET.lettersMost, Math.max(BUDGET.letters, this.usual * BUDGET.lettersShare));
  }

  setOf({ font, fontSize, bold }: TypeStyle, edge: number): GlyphSet {
    const { look, set: same } = this.latest ?? {};
    if (look?.font === font && look.fontSize === fontSize && look.bold === bold && look.edge === edge) return same!;
    const key = `${cssFont({ font, fontSize, bold })}/${edge}`;
    const set = this.glyphs.get(key) ?? new Map<string, Glyph | null>();
    this.latest = { look: { font, fontSize, bold, edge }, set };
    this.glyphs.set(key, set);
    this.looks.set(key, this.latest.look);
    return set;
  }

  get canvases(): HTMLCanvasElement[] {
    return this.pages.map(({ context }) => context.canvas);
  }

  get letters(): Letter[] {
    return Array.from(this.glyphs, ([key, set]) =>
      Array.from(set.keys(), (char) => ({ char, ...this.looks.get(key)! })),
    ).flat();
  }

  add(letters: readonly Letter[]): void {
    for (const letter of letters) {
      const set = this.setOf(letter, letter.edge);
      if (!set.has(letter.char)) set.set(letter.char, this.drawNow(letter.char, letter, letter.edge));
    }
  }

  /** Draws the missing characters of a text. False if some have to wait for the next frame. */
  prepare(run: TextRun, edge: number): boolean {
    const set = this.setOf(run, edge);
    for (const char of run.chars) {
      if (set.has(char)) continue;
      if (this.isBusy) return false;
      set.set(char, this.draw(char, run, edge));
    }
    return true;
  }

  private draw(char: string, style: TypeStyle, edge: number): Glyph | null {
    const began = performance.now();
    const glyph = this.drawNow(char, style, edge);
    this.drawnFor += performance.now() - began;
    return glyph;
  }

  private drawNow(char: string, style: TypeStyle, edge: number): Glyph | null {
    const size = Math.min(style.fontSize * this.scale, PAGE / 2);
    const scale = size / style.fontSize;
    const font = cssFont(style, CUT);
    if (!ownChars.has(char)) {
      missingGlyphs.add(char);
      this.wanted.set(cssFont(style, 16), (this.wanted.get(cssFont(style, 16)) ?? '') + char);
    }
    const stroke = edge * scale;
    const ink = (this.pages.at(-1) ?? this.addPage()).inkOf(char, font, size);
    const left = Math.floor(-ink.left - stroke) - GAP;
    const top = Math.floor(-ink.ascent - stroke) - GAP;
    // A character may be wider than a page.
    const width = Math.min(PAGE, Math.ceil(ink.right + stroke) + GAP - left);
    const height = Math.min(PAGE, Math.ceil(ink.descent + stroke) + GAP - top);
    if (ink.right + ink.left <= 0) return null;
    const { page, x, y } = this.place(width, height);
    page.write(char, font, size, x - left, y - top, stroke);
    page.source.add(x, y, width, height);
    return {
      source: page.source,
      left: left / scale,
      top: top / scale + BASELINE * style.fontSize,
      width: width / scale,
      height: height / scale,
      u0: x / PAGE,
      v0: y / PAGE,
      u1: (x + width) / PAGE,
      v1: (y + height) / PAGE,
      coloured: EMOJI.test(char) && page.hasColour(x, y, width, height),
    };
  }

  private place(width: number, height: number): { page: Page; x: number; y: number } {
    const last = this.pages.at(-1)!;
    const place = last.place(width, height);
    if (place) return { page: last, ...place };
    const page = this.addPage();
    return { page, ...page.place(width, height)! };
  }

  private addPage(): Page {
    const page = new Page();
    this.pages.push(page);
    return page;
  }

  /** Uploads new characters to the graphics card, and requests missing fonts. */
  upload(): void {
    if (this.wanted.size > 0) {
      for (const [font, chars] of this.wanted)
        if (!document.fonts.check(font, chars)) void document.fonts.load(font, chars);
      this.wanted.clear();
    }
    this.patient = true;
    this.drawnFor = 0;
    for (const { source } of this.pages) source.flush();
  }

  get full(): boolean {
    return this.pages.length > this.limit;
  }

  /** Raises the limit of pages, because the texts on screen alone need more. */
  allowMore(): void {
    this.limit *= 2;
  }

  forget(chars: ReadonlySet<string>): void {
    for (const set of this.glyphs.values()) for (const char of chars) set.delete(char);
  }

  /** Drops all characters. All texts have to be redrawn after this. */
  clear(): void {
    for (const page of this.pages) page.source.destroy();
    this.pages = [];
    this.glyphs.clear();
    this.latest = null;
  }
}
