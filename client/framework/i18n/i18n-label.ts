import { Label } from '#engine';
import { XComponent } from '../x-component.ts';
import { t } from './i18n-index.ts';

/** Translates the text of its node's label. */
export class I18nLabel extends XComponent {
  label: Label | null = null;

  get string(): string {
    return this.label?.string ?? '';
  }

  override onLoad(): void {
    this.label = this.getComponent(Label);
  }

  override start(): void {
    if (this.label) this.label.string = t(this.label.string);
  }
}
