import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { OutCardAnimated } from '#client/room/pokerAni/OutCardAnimated.ts';
import { PLAYS } from '../../../art/look/moves.ts';
import { Moving } from '../table/moving.tsx';

const { bomb, plane, rocket, straight } = R['room-coreAssets'].action;

/** Shows the effects of big plays (bomb, plane, rocket, straight) and of a spring, over the whole table. */
export default prefab(() => (
  <node name="Animation">
    <OutCardAnimated animPrefab={[bomb, plane, rocket, straight]} />
    <Moving name="spring_node" play={PLAYS.spring} active={false} />
  </node>
));
