/*
 * Fills the shared thrown template with 4 hits, plus its own offsets for thing and hit, and a
 * flip.
 */
import { prefab } from '#engine';
import { RoomInteractiveHydraulicGiant } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => (
  <Thrown
    what="hydraulicGiant"
    item={RoomInteractiveHydraulicGiant}
    hits={4}
    every={0.16}
    thing={[191, -32]}
    hit={[108, -37]}
    flip
  />
));
