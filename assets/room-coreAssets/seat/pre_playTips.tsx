import { prefab } from '#engine';
import { ButtonText } from '#client/kit/index.ts';
import { UserTipsSet } from '#client/room/main/ui/UserTipsSet.ts';

export default prefab(() => (
  <node name="playTips">
    <UserTipsSet />
    <ButtonText name="label" size={34} edge={0x123f3c} />
  </node>
));
