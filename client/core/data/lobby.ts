// What other modules set before the lobby opens.

import { Scene } from '#protocol/numbers.ts';
import { game } from './GameData.ts';

/** The page on which the lobby opens. The room list of a game has the number of the game's pattern. */
export enum HallPage {
  First = 0,
  /** The stamina challenge, a layer above the lobby. */
  Stamina = 8,
}

/** Value of `canGetTime` for a player without a farm. */
export const NO_FARM = -999;

export const lobby = {
  secondhallType: HallPage.First as number,
  /** `canGetTime`: when something on the farm can be collected next, in seconds since 1970. */
  hallCenterTips: { tipType: 1, canGetTime: NO_FARM },
  /** A guide that starts once the first page is shown. */
  supplementGuide: null as (() => void) | null,
  /** The season's result is being shown. */
  isSettling: false,
  /** The first page is playing its entrance animation. */
  isComing: false,
};

/**
 * True if the season's result or a room list covers the lobby's first page, so that guides and offers can't be shown there.
 */
export const isFirstPageHidden = (): boolean =>
  game.SCENE === Scene.Lobby && (lobby.isSettling || lobby.secondhallType !== HallPage.First);
