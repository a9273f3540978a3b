// Events between the parts of a result panel and the room.

import type { Vec2 } from '#engine';

declare global {
  interface HubEvents {
    /** The icon of a bonus was tapped: the bonus's kind, the icon's place in the scene, the bonus's value. */
    CLICK_WIN_ICON: [kind: number, place: Vec2, value: number];
    /** When a card expires, in seconds since 1970, and its icon's place in the scene. */
    SHOW_BUBBLE_TIME_LIMIT: [endTime: number, place: Vec2];
    BEGAN_SCROLL: [];
    END_SCROLL: [];
    /** The next round of the stamina challenge begins, so the result closes. */
    RESULT_TITLE_HIDE: [];
    /** Leads to the stamina challenge. */
    CLICK_GO_POWER: [];
  }
}
