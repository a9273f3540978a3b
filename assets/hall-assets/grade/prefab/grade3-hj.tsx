import { prefab } from '#engine';
import { Badge } from '../badge.tsx';

export default prefab(() => <Badge name="grade3-hj" grade={3} />);
