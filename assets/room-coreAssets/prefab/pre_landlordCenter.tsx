import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { RoomLandLordCenter } from '#client/room/newMain/layer_playerFlowInfo/RoomLandLordCenter.ts';
import { LandlordLight } from '../table/landlordLight.tsx';

/** The landlord's hat in the middle of the table. */
export default prefab(() => (
  <node name="pre_landlordCenter">
    <RoomLandLordCenter />
    <LandlordLight size={320} />
    <Picture name="landlord_hat" src={R['room-coreAssets'].texture.effect.landlord_hat} opacity={0} />
  </node>
));
