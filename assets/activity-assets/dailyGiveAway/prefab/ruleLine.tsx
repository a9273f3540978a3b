/*
 * Provides one blank rule line, aligned left within a centred block.
 */
import { prefab } from '#engine';
import { Reading } from '#client/kit/index.ts';

export default prefab(() => <Reading name="line" w={680} size={21} align="left" anchorX={0.5} />);
