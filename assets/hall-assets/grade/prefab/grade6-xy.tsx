import { prefab } from '#engine';
import { Badge } from '../badge.tsx';

export default prefab(() => <Badge name="grade6-xy" grade={6} />);
