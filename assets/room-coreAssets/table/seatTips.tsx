import type { Element } from '#engine';
import { Layer } from './layer.tsx';

/** What a seat has said: a word, that it thinks, that it is ready. */
export const SeatTips = (): Element => (
  <Layer name="layer_operateTips">
    <Layer name="nd_layerTips" />
    <Layer name="nd_layerThink" />
    <Layer name="nd_layerHand" />
  </Layer>
);
