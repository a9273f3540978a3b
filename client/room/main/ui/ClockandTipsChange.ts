import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    ClockandTipsChange: typeof ClockandTipsChange;
  }
}

/** Shows and hides the clocks and the players' words. */
export class ClockandTipsChange extends XComponent {
  @bind(Node) ClockArea!: Node;
  @bind(Node) UserTipsArea!: Node;

  showClockArea(): void {
    this.ClockArea.active = true;
  }

  hideClockboxArea(): void {
    this.ClockArea.active = false;
  }

  showUserTipsArea(): void {
    this.UserTipsArea.active = true;
  }

  hideUserTipsArea(): void {
    this.UserTipsArea.active = false;
  }
}

apc.defineVar('ClockandTipsChange', ClockandTipsChange);
