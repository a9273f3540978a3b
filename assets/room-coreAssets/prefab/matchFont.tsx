import { prefab } from '#engine';
import { EDGE, Heading, INK } from '#client/kit/index.ts';

/** A character of the jumping text that is shown during matchmaking. */
export default prefab(() => <Heading name="matchFont" size={34} color={INK.white} edge={EDGE.dark} anchorY={0} />);
