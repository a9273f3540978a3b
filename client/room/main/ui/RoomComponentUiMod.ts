import { XComponent } from '#client/framework/x-component.ts';

/** Base class of areas that show under a condition of their own, `conditionShow`. */
export class RoomComponentUiMod extends XComponent {
  registerComp(): void {}

  show(): void {
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
  }
}
