import { Component } from './component.ts';
import { drawLines, layoutText, shownLines, usualLineHeight } from './text/layout.ts';
import type { HorizontalAlign, Overflow, TextLayout, VerticalAlign } from './text/layout.ts';
import { charsOf, READING_FONT } from './text/measure.ts';
import type { Color } from './values.ts';
import { Changed, type Drawn, type Pen } from './view.ts';
import { watched } from './watched.ts';

/** Text in the node's colour. The node's size is up to date as soon as a field is set. */
export class Label extends Component implements Drawn {
  static override readonly slot = 'label';
  static override readonly saved = [
    'fontSize',
    'font',
    'bold',
    'look',
    'horizontalAlign',
    'verticalAlign',
    'overflow',
    'outline',
    'ownLineHeight',
    'string',
  ];

  @watched string = '';
  @watched fontSize = 22;
  /** A list of font families as in CSS. */
  @watched font = READING_FONT;
  @watched bold = false;
  @watched look: 'normal' | 'grey' = 'normal';
  @watched horizontalAlign: HorizontalAlign = 'center';
  @watched verticalAlign: VerticalAlign = 'center';
  @watched overflow: Overflow = 'none';
  @watched outline: { color: Color; width: number } | null = null;
  /** 0: the default for the font size. */
  @watched ownLineHeight = 0;

  chars: readonly string[] = [];
  private layout: TextLayout | null = null;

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
    if (this.overflow !== 'none') this.refresh();
    else this.node.view?.changed(Changed.quads);
  }

  updateSize(): void {
    this.refresh();
  }

  refresh(): void {
    const { node, overflow, font, fontSize, bold } = this;
    // Callers also set numbers.
    this.chars = charsOf(String(this.string ?? ''));
    const text = (this.layout = layoutText(this.chars, { font, fontSize, bold }, this.lineHeight, overflow, node));
    if (overflow === 'none') node.setSize(text.width, text.height);
    if (overflow === 'resize-height') node.height = text.height;
    node.view?.changed(Changed.quads);
  }

  paint(pen: Pen): void {
    const { node, chars, layout, font, bold, outline, look } = this;
    if (!layout) return;
    const lines = shownLines(layout, this.overflow, node);
    const align = [this.horizontalAlign, this.verticalAlign] as const;
    drawLines(pen, chars, layout, lines, node.box, align, { font, bold, outline, look });
  }
}
