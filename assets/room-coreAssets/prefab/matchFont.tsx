import { prefab } from '#engine';
import { EDGE, Heading, INK } from '#client/kit/index.ts';

/** One character of the line that jumps while players are looked for. */
export default prefab(() => <Heading name="matchFont" size={34} color={INK.white} edge={EDGE.dark} anchorY={0} />);
