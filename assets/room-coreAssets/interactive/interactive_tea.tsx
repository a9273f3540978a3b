/*
 * Fills the shared thrown template for the tea: 4 hits, every 0.3.
 */
import { prefab } from '#engine';
import { RoomInteractiveTea } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="tea" item={RoomInteractiveTea} hits={4} every={0.3} />);
