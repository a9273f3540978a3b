import { prefab } from '#engine';
import { Badge } from '../badge.tsx';

export default prefab(() => <Badge name="grade8-rywz" grade={8} />);
