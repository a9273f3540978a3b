/*
 * Shows a glow of 170 by 220 as a plain picture, without a controller.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';

export default prefab(() => (
  <Picture name="pre_pokerEffect_bombLight" src={R['room-coreAssets'].texture.effect.card_glow} w={170} h={220} />
));
