// The browser's way back leads out of the game: whoever has logged in is asked first.

import { game as program } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { Scene } from '#protocol/numbers.ts';
import { onClickQuitGame } from '../common/mod/functions/leaving.ts';

program.on('back', () => {
  if (game.SCENE === Scene.Login) program.end();
  else void onClickQuitGame();
});
