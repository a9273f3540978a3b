/*
 * Fills the shared thrown template for the brick: 4 hits, every 0.16.
 */
import { prefab } from '#engine';
import { RoomInteractiveBrick } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="brick" item={RoomInteractiveBrick} hits={4} every={0.16} />);
