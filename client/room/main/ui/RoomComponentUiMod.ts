import { XComponent } from '#client/framework/x-component.ts';

/** What stands on the table under a condition of its own: subclasses add `conditionShow`. */
export class RoomComponentUiMod extends XComponent {
  registerComp(): void {}

  show(): void {
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
  }
}
