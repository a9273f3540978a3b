import { ui } from '#client/framework/ui/ui-root.ts';
import type { UIDialog } from '#client/framework/ui/UIDialog.ts';

/**
 * For a dialog that asks for one thing and closes once it is there: also when the answer was lost with the line. Another tap
 * would pay for a second one.
 */
export function closeOnceGranted(dialog: UIDialog): void {
  dialog.retainer.on('GRANTED_LATE', () => ui.close(dialog));
}
