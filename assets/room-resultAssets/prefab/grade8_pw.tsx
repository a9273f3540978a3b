import { prefab } from '#engine';
import { GradeIcon } from '../panel/gradeIcon.tsx';

export default prefab(() => <GradeIcon grade={8} />);
