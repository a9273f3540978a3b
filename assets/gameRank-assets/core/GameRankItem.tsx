import { prefab } from '#engine';
import { CardRow } from '../parts/rows.tsx';

export default prefab(() => <CardRow />);
