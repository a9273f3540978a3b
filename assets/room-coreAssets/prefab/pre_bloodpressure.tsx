import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { RoomBloodPressureItem } from '#client/room/newMain/layer_playerFlowInfo/RoomBloodPressureItem.ts';

const { pressure_0, pressure_1, pressure_2, pressure_3, pressure_4 } = R['room-coreAssets'].texture.mark;

/** The word over a seat that beats the others several times in a row. */
export default prefab(() => (
  <node name="pre_bloodpressure">
    <RoomBloodPressureItem spf_pressure={[pressure_0, pressure_1, pressure_2, pressure_3, pressure_4]} />
    <Picture name="word" />
  </node>
));
