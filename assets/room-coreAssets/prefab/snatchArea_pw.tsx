import { prefab } from '#engine';
import { TextButton } from '#client/kit/index.ts';
import { SnatchArea_pw } from '#client/room/main/ui/SnatchArea_pw.ts';
import { Clock } from '../table/clock.tsx';

/** Bids in points. */
export default prefab(() => (
  <node name="snatchArea_pw" w={800} h={88}>
    <SnatchArea_pw />
    <TextButton name="NoSnatch" tone="wood" text="不叫" w={150} x={-300} />
    <Clock name="clock" x={-180} y={-30} />
    <TextButton name="one_score" tone="sky" text="1分" w={150} x={-60} />
    <TextButton name="two_score" tone="sky" text="2分" w={150} x={110} />
    <TextButton name="three_score" text="3分" w={150} x={280} />
  </node>
));
