import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';

/** A point on its way into the bar. */
export default prefab(() => <Picture name="PassPoint" src={R.common.public.items[10001]} w={46} h={46} />);
