import type { Element } from '#engine';
import { Layer } from './layer.tsx';

/** The players' boxes, one for each seat. */
export const Players = (): Element => <Layer name="layer_playerInfo" />;
