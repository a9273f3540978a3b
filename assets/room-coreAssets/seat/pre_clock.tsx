import { prefab } from '#engine';
import { Clock } from '../table/clock.tsx';

export default prefab(() => <Clock name="clock" />);
