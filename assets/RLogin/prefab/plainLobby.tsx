/*
 * Lays out a small welcome sheet over the login backdrop: a greeting, a name, and a coin count
 * beside the picture of item 50. lbl_name and lbl_coin carry no text here and stay blank until
 * filled at run time.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Backdrop, Figures, Heading, Picture, Reading, Sheet } from '#client/kit/index.ts';
import { PlainLobby } from '#client/src/system/PlainLobby.ts';

export default prefab(() => (
  <node name="PlainLobby">
    <PlainLobby />
    <Backdrop src={R.RLogin.texture.bg_login} />
    <Sheet w={520} h={260}>
      <Reading text="欢迎来到豆豆村" y={80} />
      <Heading name="lbl_name" size={40} y={24} w={460} />
      <Picture src={R.common.public.items['50']} w={52} h={52} x={-90} y={-50} />
      <Figures name="lbl_coin" size={34} x={30} y={-50} />
    </Sheet>
  </node>
));
