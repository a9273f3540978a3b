/*
 * Fills the shared thrown template for the slipper: 4 hits, every 0.12.
 */
import { prefab } from '#engine';
import { RoomInteractiveSlipper } from '#client/room/newMain/interActive/items.ts';
import { Thrown } from '../table/thrown.tsx';

export default prefab(() => <Thrown what="slipper" item={RoomInteractiveSlipper} hits={4} every={0.12} />);
