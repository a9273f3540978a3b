// The farm's beauty: the sum of its buildings and the farmer's skins. It is stored as an item, as all screens read its
// count.

import { rowsOf } from '../configs.ts';
import { award, countOf, spend } from '../goods.ts';
import { BEAUTY } from '../items.ts';
import type { Player } from '../player.ts';
import { builtOn } from './land.ts';
import { BUILDINGS } from './tables.ts';

const SKINS = rowsOf('cfg_skin').filter(({ aestheticValue }) => aestheticValue > 0);

const sum = (values: readonly number[]): number => values.reduce((a, b) => a + b, 0);

function beautyOf(player: Player): number {
  const owned = SKINS.filter(({ id }) => countOf(player, id) > 0);
  return (
    sum(builtOn(player).map(({ id }) => Math.max(0, BUILDINGS.get(id)?.aestheticValue ?? 0))) +
    sum(owned.map(({ aestheticValue }) => aestheticValue))
  );
}

/** Call it after buildings or skins have changed. */
export function tellBeauty(player: Player): void {
  const more = beautyOf(player) - countOf(player, BEAUTY);
  if (more > 0) award(player, [{ id: BEAUTY, num: more }]);
  if (more < 0) spend(player, [{ id: BEAUTY, num: -more }]);
}
