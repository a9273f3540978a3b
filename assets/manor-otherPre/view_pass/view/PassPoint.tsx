import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';

/** A pass point that flies into the progress bar. */
export default prefab(() => <Picture name="PassPoint" src={R.common.public.items[10001]} w={46} h={46} />);
