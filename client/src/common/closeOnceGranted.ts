import { ui } from '#client/framework/ui/ui-root.ts';
import type { UIDialog } from '#client/framework/ui/UIDialog.ts';

const asking = new WeakSet<object>();

/**
 * For a dialog that asks for one thing and closes once it is there: also when the answer was lost with the line. Another tap
 * would pay for a second one. With `renew` it stays when the question lay over it: that was for a material which it takes.
 */
export function closeOnceGranted(dialog: UIDialog, renew?: () => void): void {
  asking.add(dialog);
  dialog.retainer.on('GRANTED_LATE', () => {
    const last = ui.getLayers().findLast((layer) => asking.has(layer));
    if (renew && last !== dialog) renew();
    else ui.close(dialog);
  });
}
