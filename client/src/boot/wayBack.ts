// Handles the browser's back button, which would leave the game: asks the player first.

import { game as program } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { Scene } from '#protocol/numbers.ts';
import { onClickQuitGame } from '../common/mod/functions/leaving.ts';
import { closeWebPage } from '../framework/app/webPage.ts';

program.on('back', () => {
  if (closeWebPage()) return;
  if (game.SCENE === Scene.Login) program.end();
  else void onClickQuitGame();
});
