import { UIDialog } from '#client/framework/ui/UIDialog.ts';

/** The base of dialogs that are also pages of a hub. The hub tells them when they are shown. */
export class HubPage extends UIDialog {
  isDialog = true;

  override start(): void {
    if (this.ui_director) super.start();
  }
}
