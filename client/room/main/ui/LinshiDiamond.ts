import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    LinshiDiamond: typeof LinshiDiamond;
  }
}

/** Reserves the place of a diamond count at the table. Nothing shows there. */
export class LinshiDiamond extends XComponent {
  override onLoad(): void {
    super.onLoad();
    this.node.active = false;
  }
}

apc.defineVar('LinshiDiamond', LinshiDiamond);
