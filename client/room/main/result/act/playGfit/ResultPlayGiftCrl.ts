import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    ResultPlayGiftCrl: typeof ResultPlayGiftCrl;
  }
  interface HubEvents {
    /** The count of games until the play-gift box has changed. */
    RESULT_PLAYGIFT: [];
  }
}

/** The play-gift box on the result panel. Its counts outlive the panels. */
export class ResultPlayGiftCrl extends XComponent {
  /** Games left until the next box; 0 or less: it waits. */
  static surplusCount = 0;
  /** Games that a box takes; -1 not known. */
  static totalCount = -1;
  /** The dialog has opened by itself for this box. */
  static isShow = false;
  /** A box was claimed in this hand. */
  static isGetReward = false;

  static get SurplusCount(): number {
    return this.surplusCount;
  }

  static set SurplusCount(count: number) {
    this.surplusCount = count;
    events.emit('RESULT_PLAYGIFT');
  }
}

apc.defineVar('ResultPlayGiftCrl', ResultPlayGiftCrl);
