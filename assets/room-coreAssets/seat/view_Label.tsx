import { prefab } from '#engine';
import { Figures } from '#client/kit/index.ts';
import { MultipleLabel } from '#client/room/main/ui/MultipleLabel.ts';

export default prefab(() => (
  <node name="view_Label">
    <MultipleLabel />
    <Figures size={44} color={0xffc94d} edge={0x7a3b12} />
  </node>
));
