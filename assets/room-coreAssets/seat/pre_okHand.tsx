import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';

export default prefab(() => <Picture name="okHand" src={R['room-coreAssets'].texture.mark.ok_hand} />);
