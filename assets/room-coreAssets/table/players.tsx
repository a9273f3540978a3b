import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { RoomPlayerView } from '#client/room/newMain/player/RoomPlayerView.ts';
import { Layer } from './layer.tsx';

/** The players' boxes, one for each seat. */
export const Players = (): Element => (
  <Layer name="layer_playerInfo">
    <RoomPlayerView pre_playerItem={R['room-coreAssets'].prefab.pre_playerItem} />
  </Layer>
);
