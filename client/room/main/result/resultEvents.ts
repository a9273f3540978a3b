// What the parts of a result panel tell each other and the room.

import type { Vec2 } from '#engine';

declare global {
  interface HubEvents {
    /** The icon of a bonus was tapped: its kind, where it stands in the scene, and its value. */
    CLICK_WIN_ICON: [kind: number, place: Vec2, value: number];
    /** A card that runs out: when, in seconds since 1970, and where its icon stands in the scene. */
    SHOW_BUBBLE_TIME_LIMIT: [endTime: number, place: Vec2];
    BEGAN_SCROLL: [];
    END_SCROLL: [];
    /** The next round of the stamina challenge begins: the result makes way. */
    RESULT_TITLE_HIDE: [];
    /** On to the stamina challenge. */
    CLICK_GO_POWER: [];
  }
}
