import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, INK, Picture } from '#client/kit/index.ts';

/** Stands to the left of the player. For the others it is mirrored, except for its first child. */
export default prefab(() => (
  <Picture name="pre_bubbleBankrupt" src={R.common.ui.bubble_right} w={158} h={78}>
    <node name="nd_content">
      <Picture src={R.common.public.items[50]} w={40} h={40} x={-46} opacity={150} />
      <ButtonText text="破产" size={30} color={INK.gain} edge={null} x={22} />
    </node>
  </Picture>
));
