import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { TipsArea } from '#client/room/main/ui/TipsArea.ts';
import { Layer } from './layer.tsx';

const { pre_playTips, pre_replayThink, pre_okHand } = R['room-coreAssets'].seat;

/** The texts over a seat: its last bid, that the player is thinking, or ready. */
export const SeatTips = (): Element => (
  <Layer name="layer_operateTips">
    <TipsArea pre_playTips={pre_playTips} pre_replayThink={pre_replayThink} pre_okHand={pre_okHand} />
    <Layer name="nd_layerTips" />
    <Layer name="nd_layerThink" />
    <Layer name="nd_layerHand" />
  </Layer>
);
