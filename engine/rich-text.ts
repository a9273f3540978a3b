import { Component } from './component.ts';
import { callHandler } from './controls/handler.ts';
import { indentOf, usualLineHeight, type HorizontalAlign } from './text/layout.ts';
import { breakLines, type Line } from './text/lines.ts';
import { parseMarkup, type MarkupStyle } from './text/markup.ts';
import { charsOf, READING_FONT, typeMeasure } from './text/measure.ts';
import type { TouchEvent } from './touch.ts';
import type { Vec2 } from './values.ts';
import { Changed, type Drawn, type Pen } from './view.ts';
import { watched } from './watched.ts';

interface PlacedLine extends Line {
  /** Distance from the top of the text to the middle of the line. */
  middle: number;
  height: number;
}

/** Text with markup, see text/markup.ts. The node's size is up to date as soon as a field is set. */
export class RichText extends Component implements Drawn {
  static override readonly saved = [
    'fontSize',
    'font',
    'maxWidth',
    'ownLineHeight',
    'horizontalAlign',
    'owner',
    'string',
  ];

  @watched string = '';
  @watched fontSize = 22;
  @watched font = READING_FONT;
  /** Lines wrap at this width; 0: they don't wrap. */
  @watched maxWidth = 0;
  @watched horizontalAlign: HorizontalAlign = 'left';
  /** 0: the default for the font size. */
  @watched ownLineHeight = 0;
  @watched look: 'normal' | 'grey' = 'normal';
  /** The object whose methods taps on links call; by default the nearest component above that has the method. */
  owner: object | null = null;

  chars: string[] = [];
  private styles: MarkupStyle[] = [];
  private widths: number[] = [];
  private lines: PlacedLine[] = [];

  get lineHeight(): number {
    return this.ownLineHeight || usualLineHeight(this.fontSize);
  }

  set lineHeight(value: number) {
    this.ownLineHeight = value;
  }

  override onAttached(): void {
    this.refresh();
  }

  override onBoxChanged(): void {
    this.node.view?.changed(Changed.quads);
  }

  updateSize(): void {
    this.refresh();
  }

  refresh(): void {
    this.chars = [];
    this.styles = [];
    for (const { text, style } of parseMarkup(String(this.string ?? ''))) {
      for (const char of charsOf(text)) {
        this.chars.push(char);
        this.styles.push(style);
      }
    }
    this.widths = this.chars.map((char, i) =>
      char === '\n' ? 0 : typeMeasure.char(char, this.typeOf(i)) * this.sizeOf(i),
    );
    this.placeLines();
    this.listen();
    this.node.view?.changed(Changed.quads);
  }

  private placeLines(): void {
    let width = 0;
    let top = 0;
    this.lines = breakLines(this.chars, this.widths, this.maxWidth || Infinity).map((line) => {
      const height = this.heightOf(line);
      width = Math.max(width, line.width);
      top += height;
      return { ...line, middle: top - height / 2, height };
    });
    this.node.setSize(width, top);
  }

  private heightOf(line: Line): number {
    let height = this.lineHeight;
    for (let i = line.start; i < line.end; i++) {
      if (this.sizeOf(i) > this.fontSize) height = Math.max(height, usualLineHeight(this.sizeOf(i)));
    }
    return height;
  }

  private sizeOf(i: number): number {
    return this.styles[i]!.size ?? this.fontSize;
  }

  private typeOf(i: number) {
    return { font: this.font, fontSize: this.sizeOf(i), bold: this.styles[i]!.bold ?? false };
  }

  paint(pen: Pen): void {
    for (const line of this.lines) {
      let x = this.startOf(line);
      const y = (1 - this.node.anchorY) * this.node.height - line.middle;
      for (let from = line.start; from < line.end;) {
        const style = this.styles[from]!;
        const xs: number[] = [];
        let to = from;
        for (; to < line.end && this.styles[to] === style; to++) {
          xs.push(x);
          x += this.widths[to]!;
        }
        const tint = style.color;
        pen.text({
          ...this.typeOf(from),
          chars: this.chars.slice(from, to),
          xs,
          y,
          tint,
          look: this.look,
        });
        from = to;
      }
    }
  }

  private startOf(line: Line): number {
    const { width, anchorX } = this.node;
    return -anchorX * width + indentOf(this.horizontalAlign, width, line.width);
  }

  // ---- taps

  /** Text without links doesn't take touches from the nodes below. */
  private listen(): void {
    if (this.styles.some((style) => style.click)) this.node.on('touch-end', this.tapped, this);
    else this.node.off('touch-end', this.tapped, this);
  }

  private tapped(event: TouchEvent): void {
    const method = this.linkAt(this.node.toLocal(event.getLocation()));
    if (method) callHandler(this, { method, owner: this.owner }, event);
  }

  private linkAt(point: Vec2): string | undefined {
    const below = (1 - this.node.anchorY) * this.node.height - point.y;
    const line = this.lines.find(({ middle, height }) => Math.abs(below - middle) <= height / 2);
    if (!line) return undefined;
    let x = this.startOf(line);
    for (let i = line.start; i < line.end; i++) {
      if (point.x >= x && point.x < x + this.widths[i]!) return this.styles[i]!.click;
      x += this.widths[i]!;
    }
    return undefined;
  }
}
