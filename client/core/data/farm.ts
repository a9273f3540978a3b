import type { Manor } from '#client/src/manor/core/Manor.ts';
import type { ManorMapUI } from '#client/src/manor/core/map/map_ui/ManorMapUI.ts';
import type { ManorMap } from '#client/src/manor/core/map/src/ManorMap.ts';
import type { ManorPlayer } from '#client/src/manor/core/player/ManorPlayer.ts';

/** The farm of the present login, before whose models are loaded it is empty. */
export const farm: {
  manor?: Manor | undefined;
  /** The player's own farmer. */
  player?: ManorPlayer | undefined;
  /** The own map, while the player is on the farm. */
  map?: ManorMap | undefined;
  /** The map on the screen, with the lobby's bars. */
  scene?: ManorMapUI | undefined;
} = {};
