/*
 * Fills the shared thrown template for the bomb: 6 hits, every 0.08.
 */
import { prefab } from '#engine';
import { RoomInteractiveBomb } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="boom" item={RoomInteractiveBomb} hits={6} every={0.08} />);
