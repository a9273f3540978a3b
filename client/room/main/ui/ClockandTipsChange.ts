import { bind, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    ClockandTipsChange: typeof ClockandTipsChange;
  }
}

/** Shows and hides the clocks and the words beside the seats. */
export class ClockandTipsChange extends XComponent {
  @bind(Node) ClockArea!: Node;
  @bind(Node) UserTipsArea!: Node;

  /** @outside */
  showClockArea(): void {
    this.ClockArea.active = true;
  }

  /** @outside */
  hideClockboxArea(): void {
    this.ClockArea.active = false;
  }

  /** @outside */
  showUserTipsArea(): void {
    this.UserTipsArea.active = true;
  }

  /** @outside */
  hideUserTipsArea(): void {
    this.UserTipsArea.active = false;
  }
}

apc.defineVar('ClockandTipsChange', ClockandTipsChange);
