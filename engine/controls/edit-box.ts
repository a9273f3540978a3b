import { Component } from '../component.ts';
import { host, type TypingField } from '../host.ts';
import { drawLines, layoutText, usualLineHeight } from '../text/layout.ts';
import { charsOf, READING_FONT } from '../text/measure.ts';
import type { Color } from '../values.ts';
import { Changed, type Drawn, type Pen } from '../view.ts';
import { watched } from '../watched.ts';

/**
 * A text field. Its node emits, each with the edit box: `editing-did-began`, `text-changed` when the player types,
 * `editing-did-ended`, and after that `editing-return` if it ended with the return key.
 */
export class EditBox extends Component implements Drawn {
  static override readonly saved = [
    'placeholder',
    'maxLength',
    'multiline',
    'font',
    'fontSize',
    'textColor',
    'placeholderColor',
    'string',
  ];
  /** The field that has the focus. A touch outside takes it away. */
  static current: EditBox | null = null;

  @watched string = '';
  @watched placeholder = '';
  /** Characters. */
  maxLength = Infinity;
  @watched multiline = false;
  @watched font = READING_FONT;
  @watched fontSize = 22;
  @watched textColor: Color = 0x5b3526;
  @watched placeholderColor: Color = 0x967563;

  private field: TypingField | null = null;

  override onAttached(): void {
    this.node.on('touch-end', this.focus, this);
    this.refresh();
  }

  override onDisable(): void {
    this.blur();
  }

  override onBoxChanged(): void {
    this.refresh();
  }

  refresh(): void {
    this.field?.show(this.string);
    this.node.view?.changed(Changed.quads);
  }

  focus(): void {
    if (EditBox.current === this || !this.enabled || !this.node.activeInHierarchy) return;
    EditBox.current?.blur();
    EditBox.current = this;
    this.field = host().openField(this);
    this.refresh();
    this.node.emit('editing-did-began', this);
  }

  blur(): void {
    if (EditBox.current !== this) return;
    EditBox.current = null;
    const { field } = this;
    this.field = null;
    field?.close();
    this.refresh();
    this.node.emit('editing-did-ended', this);
  }

  /** The host and tests call this for the return key. */
  submit(): void {
    this.blur();
    this.node.emit('editing-return', this);
  }

  /** The host and tests call this with the typed text. */
  typed(text: string): void {
    const string = charsOf(text).slice(0, this.maxLength).join('');
    if (string === this.string) return;
    this.string = string;
    this.node.emit('text-changed', this);
  }

  /** Draws nothing while it has the focus: then an HTML field shows the text. */
  paint(pen: Pen): void {
    if (this.field) return;
    const { string, font, fontSize, node, multiline } = this;
    const chars = charsOf(string || this.placeholder);
    const style = { font, fontSize, bold: false };
    const text = layoutText(chars, style, usualLineHeight(fontSize), 'clamp', node);
    const lines = multiline ? text.lines : text.lines.slice(0, 1);
    const tint = string ? this.textColor : this.placeholderColor;
    drawLines(pen, chars, text, lines, node.box, ['left', multiline ? 'top' : 'center'], { ...style, tint });
  }
}
