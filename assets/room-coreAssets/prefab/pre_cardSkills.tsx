import { prefab } from '#engine';
import { Picture } from '#client/kit/index.ts';
import { CardSetPlanting } from '#client/room/main/player/CardSetPlanting.ts';

/** A card skill beside its seat. */
export default prefab(() => (
  <node name="pre_cardSkills">
    <CardSetPlanting />
    <Picture name="node_card" />
  </node>
));
