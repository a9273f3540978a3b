import { prefab } from '#engine';
import { Badge } from '../badge.tsx';

export default prefab(() => <Badge name="grade5-zs" grade={5} />);
