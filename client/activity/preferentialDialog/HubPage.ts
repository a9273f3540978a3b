import { UIDialog } from '#client/framework/ui/UIDialog.ts';

/** A dialog that also stands as a page in a hub. There the hub tells it when it shows. */
export class HubPage extends UIDialog {
  isDialog = true;

  override start(): void {
    if (this.ui_director) super.start();
  }
}
