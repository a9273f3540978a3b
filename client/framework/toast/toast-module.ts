import type { Node, Prefab } from '#engine';
import { ToastUI } from './toast-ui.ts';

export class ToastModule {
  ui: ToastUI | null = null;

  /** Toasts are only shown after this call. */
  init(prefab: Prefab): boolean {
    this.ui = ToastUI.create(prefab);
    return true;
  }

  /** Shows a short message. With a mask, it blocks touches while it is shown. */
  show(text: string | null | undefined, withMask?: boolean): void {
    if (this.canShow(text)) this.ui!.show(text, withMask);
  }

  /** The same for rich text. */
  showRich(text: string | null | undefined, withMask?: boolean): void {
    if (this.canShow(text)) this.ui!.showRich(text, withMask);
  }

  /** Keeps toasts above this title while the title is visible. */
  spare(heading: Node): void {
    if (this.ui?.isValid) this.ui.heading = heading;
  }

  private canShow(text: string | null | undefined): text is string {
    return Boolean(text) && text !== 'undefined' && this.ui?.isValid === true;
  }

  hide(): void {
    if (this.ui?.isValid) this.ui.hide();
  }
}

export const toast = new ToastModule();
