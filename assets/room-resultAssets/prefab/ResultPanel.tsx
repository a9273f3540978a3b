import { prefab, Widget } from '#engine';
import { ResultPanelChange } from '#client/room/main/result/ResultPanelChange.ts';
import { Bubbles } from '../panel/bubbles.tsx';
import { Foot } from '../panel/foot.tsx';
import { Fade, LOOKS, Paper } from '../panel/frame.tsx';
import { GiftBox } from '../panel/giftBox.tsx';
import { Keeper } from '../panel/keeper.tsx';
import { Glory, LoseMark, WinMark } from '../panel/marks.tsx';
import { Offer, SkillProp, WheelButton } from '../panel/offer.tsx';
import { Hat, Seats } from '../panel/seats.tsx';
import { TitleScore } from '../panel/titleScore.tsx';
import { TopBar } from '../panel/topBar.tsx';

const INFO_X = -114;

/** The result of all hands except those of ranked games and the stamina challenge. */
export default prefab(() => (
  <node name="ResultPanel">
    <ResultPanelChange {...LOOKS} />
    <Widget left={0} right={0} top={0} bottom={0} />
    <Fade name="btn_fadeNode" />
    <Paper behind={<Glory name="nd_glory" x={-87} y={250} active={false} />}>
      <WinMark name="winMask" x={-558} y={-20} />
      <LoseMark name="loseMask" x={-558} y={-20} />
      <node name="nd_info" x={INFO_X}>
        <Seats count={4}>
          <Hat />
        </Seats>
        <Offer y={-142} />
        <SkillProp x={-30} y={-204} />
      </node>
      <node name="nd_side" x={455}>
        <TitleScore y={4} />
      </node>
      <WheelButton x={502} y={-276} />
    </Paper>
    <Foot />
    <Keeper />
    <GiftBox x={600} y={-270} />
    <TopBar />
    <Bubbles />
  </node>
));
