import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { INK, PictureButton, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { ResultPanelChange_pw } from '#client/room/main/result/ResultPanelChange_pw.ts';
import { Fade, LOOKS, Paper } from '../panel/frame.tsx';
import { GiftBox } from '../panel/giftBox.tsx';
import { Keeper } from '../panel/keeper.tsx';
import { Glory, LoseMark, WinMark } from '../panel/marks.tsx';
import { VideoWords } from '../panel/offer.tsx';
import { Hat, Seats } from '../panel/seats.tsx';
import { TopBar } from '../panel/topBar.tsx';

const { ui } = R.common;
const own = R['room-resultAssets'].prefab;
const INFO_X = -114;

/** The result of a ranked hand. */
export default prefab(() => (
  <node name="ResultPanel_pw">
    <ResultPanelChange_pw
      {...LOOKS}
      grade_prefab={[
        own.grade1_pw,
        own.grade2_pw,
        own.grade3_pw,
        own.grade4_pw,
        own.grade5_pw,
        own.grade6_pw,
        own.grade7_pw,
        own.grade8_pw,
      ]}
    />
    <Widget left={0} right={0} top={0} bottom={0} />
    <Fade name="fade_node" />
    <Paper behind={<Glory name="nd_glory" x={-87} y={250} active={false} />}>
      <WinMark name="win_settle_node" x={-558} y={-20} />
      <LoseMark name="lose_settle_node" x={-558} y={-20} />
      <node name="nd_info" x={INFO_X} y={-34}>
        <Seats count={3} />
        <Hat />
      </node>
      <node name="nd_side" x={455}>
        <Sheet w={372} h={330} y={4} />
        <node name="grade_parent_node" y={9} />
      </node>
    </Paper>
    <node name="btn_box" x={-205} y={-280} active={false}>
      <PictureButton name="btn_func" face={ui.btn_coral_m} down={ui.btn_coral_m_down} w={230} h={72} x={60}>
        <VideoWords text="看视频" size={28} y={4} />
        <Sheet name="descirbe" tone="amber" w={250} h={72} y={76} active={false}>
          <Reading name="descirbetxt" size={20} bold color={INK.gain} w={230} h={56} />
        </Sheet>
      </PictureButton>
      <TextButton name="btn_nextgame" text="继续游戏" size="l" w={270} x={330} />
    </node>
    <Keeper />
    <GiftBox x={600} y={-270} />
    <TopBar />
  </node>
));
