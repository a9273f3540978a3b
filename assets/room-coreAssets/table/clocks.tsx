import type { Element } from '#engine';
import { Layer } from './layer.tsx';

/** One clock for each seat. */
export const Clocks = (): Element => <Layer name="layer_clock" />;
