// What others tell the lobby before it opens.

import { Scene } from '#protocol/numbers.ts';
import { game } from './GameData.ts';

/** The page on which the lobby opens. The rooms of a game have the number of its pattern. */
export enum HallPage {
  First = 0,
  /** The hall of the stamina challenge, a layer above the lobby. */
  Stamina = 8,
}

/** `canGetTime` of a player without a farm. */
export const NO_FARM = -999;

export const lobby = {
  secondhallType: HallPage.First as number,
  /** `canGetTime`: when the farm has the next thing to collect, in seconds since 1970. */
  hallCenterTips: { tipType: 1, canGetTime: NO_FARM },
  /** A guide that waits for the first page. */
  supplementGuide: null as (() => void) | null,
  /** The player sees how the season ended. */
  isSettling: false,
  /** The parts of the first page are on their way in. */
  isComing: false,
};

/** The end of his season or the rooms of a game are before the player, and nothing of the first page can be shown to him. */
export const isFirstPageHidden = (): boolean =>
  game.SCENE === Scene.Lobby && (lobby.isSettling || lobby.secondhallType !== HallPage.First);
