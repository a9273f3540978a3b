/*
 * Fills the shared thrown template for the egg: 4 hits, every 0.12.
 */
import { prefab } from '#engine';
import { RoomInteractiveEgg } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="egg" item={RoomInteractiveEgg} hits={4} every={0.12} />);
