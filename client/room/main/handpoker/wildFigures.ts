import { GameState } from '#client/core/data/table/GameState.ts';
import { GamePattern } from '#protocol/cards.ts';
import { rData } from '../tableinfo/RData.ts';

/**
 * The wild figures that the players know in this state: the sky figure from the deal on, the others once there is a
 * landlord.
 */
export function knownWild(state: GameState, figures: readonly number[] = rData.wildInfo): readonly number[] {
  if (!rData.isWildPattern()) return [];
  if (state >= GameState.ShowBottomPoker) return figures;
  return rData.gamePattern === GamePattern.WILD_SKYFLOOR ? figures.slice(0, 1) : [];
}
