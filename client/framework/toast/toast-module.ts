import type { Node, Prefab } from '#engine';
import { ToastUI } from './toast-ui.ts';

export class ToastModule {
  ui: ToastUI | null = null;

  /** Until then nothing is shown. */
  init(prefab: Prefab): boolean {
    this.ui = ToastUI.create(prefab);
    return true;
  }

  /** Tells the player something in passing. A mask keeps him from tapping meanwhile. */
  show(text: string | null | undefined, withMask?: boolean): void {
    if (this.canShow(text)) this.ui!.show(text, withMask);
  }

  /** The same with markup. */
  showRich(text: string | null | undefined, withMask?: boolean): void {
    if (this.canShow(text)) this.ui!.showRich(text, withMask);
  }

  /** As long as it is shown, toasts pass above this title. */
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
