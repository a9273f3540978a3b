import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { HandEnding } from '#client/room/main/main/HandEnding.ts';
import { MatchSearch } from '#client/room/main/main/MatchSearch.ts';
import { RoomControl } from '#client/room/main/main/RoomControl.ts';
import { RoomUIControl } from '#client/room/main/main/RoomUIControl.ts';
import { LabelChange } from '#client/room/main/ui/LabelChange.ts';
import { Actions } from '../table/actions.tsx';
import { Bubbles } from '../table/bubbles.tsx';
import { Cards } from '../table/cards.tsx';
import { Clocks } from '../table/clocks.tsx';
import { Edges } from '../table/edges.tsx';
import { Flow } from '../table/flow.tsx';
import { Ground } from '../table/ground.tsx';
import { Layer } from '../table/layer.tsx';
import { OwnState } from '../table/ownState.tsx';
import { Players } from '../table/players.tsx';
import { Props } from '../table/props.tsx';
import { SeatTips } from '../table/seatTips.tsx';
import { SideButtons } from '../table/sideButtons.tsx';
import { GameTips, MatchTips } from '../table/tips.tsx';
import { TopCards } from '../table/topCards.tsx';
import { TopInfo } from '../table/topInfo.tsx';
import { VotePanel } from '../table/vote.tsx';
import { WaterFlow } from '../table/waterFlow.tsx';

/** The card table, from the cloth up. Each area is a file of its own in `table`. */
export default prefab(() => (
  <node name="newRoom">
    <RoomControl
      cardRecord={R['room-coreAssets'].prefab.cardRecord}
      easyPlayerInfo={R['room-coreAssets'].prefab.easyPlayerInfoPanel}
      replayArea={R['room-coreAssets'].prefab.replayArea}
    />
    <RoomUIControl />
    <MatchSearch />
    <HandEnding />
    <LabelChange view_Label={R['room-coreAssets'].seat.view_Label} />
    <Widget left={0} right={0} top={0} bottom={0} />
    <Ground />
    {/* Below the cards: a long hand at the right reaches up to them. */}
    <SideButtons />
    <Layer name="nd_layer_game">
      <TopCards />
      <Cards />
      <Players />
      <SeatTips />
      <Clocks />
      <GameTips />
    </Layer>
    <Actions />
    <OwnState />
    <Flow />
    <Bubbles />
    <Edges />
    <Props />
    <TopInfo />
    <WaterFlow />
    <Layer name="canvans" zIndex={1} />
    <MatchTips />
    <VotePanel />
  </node>
));
