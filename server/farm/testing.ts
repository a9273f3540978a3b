import { BuildingID } from '../../client/src/generated/BuildingConfigTable/BuildingID.ts';
import type { Player } from '../player.ts';

/** A farmer who has built his first fields. */
export function addFields(player: Player): void {
  for (const m of [80, 81])
    for (const n of [65, 66]) player.data('land').buildings.push({ id: BuildingID.Farmland, m, n });
}
