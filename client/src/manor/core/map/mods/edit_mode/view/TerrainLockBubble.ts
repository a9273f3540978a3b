import { bind, Label } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

/** How long the bubble stays after the finger has left. */
const STAY_SECONDS = 1.5;

/** Shows the level that a kind of ground or road needs. */
export class TerrainLockBubble extends XComponent {
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_desc!: Label;

  init(name: string, level: number): void {
    this.lbl_name.string = name;
    this.lbl_desc.string = `需要庄园等级达到${level}级`;
    this.node.active = true;
    this.unscheduleAllCallbacks();
  }

  leave(): void {
    this.scheduleOnce(() => (this.node.active = false), STAY_SECONDS);
  }
}
