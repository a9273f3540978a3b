import { prefab } from '#engine';
import { Bubble, Note, TextButton } from '#client/kit/index.ts';
import { StandbyArea } from '#client/room/main/ui/StandbyArea.ts';

/** The controls before a hand. */
export default prefab(() => (
  <node name="standby" w={700} h={88}>
    <StandbyArea />
    <TextButton name="btn_lookcard" tone="jade" text="优先看底牌" w={246} x={-150}>
      <Bubble name="bubble" w={170} h={44} x={60} y={42}>
        <Note text="今日免费" size={20} />
      </Bubble>
    </TextButton>
    <TextButton name="btn_startgame" text="继续游戏" w={216} x={150} />
  </node>
));
