import { prefab } from '#engine';
import { Badge } from '../badge.tsx';

export default prefab(() => <Badge name="grade7-wz" grade={7} />);
