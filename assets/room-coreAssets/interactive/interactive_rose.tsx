/*
 * Fills the shared thrown template for the rose: 4 hits, every 0.16.
 */
import { prefab } from '#engine';
import { RoomInteractiveRose } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="rose" item={RoomInteractiveRose} hits={4} every={0.16} />);
