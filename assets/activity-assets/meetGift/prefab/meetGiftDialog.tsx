/*
 * Builds the sharing gift dialog: a line of step cells, a progress bar with its label, and the
 * button for claiming. One step cell is written out, and the layout around it spaces whatever
 * cells the container holds. Step title and progress text are empty here and depend on run-time
 * values.
 */
import { Layout, prefab } from '#engine';
import { MeetGiftDialog } from '#client/activity/meetGift/MeetGiftDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  GotMark,
  Note,
  Picture,
  Progress,
  Reading,
  RewardCell,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';

const { ui } = R.common;
const CELL = { w: 210, h: 190 };

/**
 * With cells 210 wide and a spacing of 20, three steps would take 3 * 210 + 2 * 20 = 670. The lock
 * and the received mark occupy nearly the same corner of a cell, so they would overlap if shown
 * together.
 */
export default prefab(() => (
  <node name="meetGiftDialog">
    <MeetGiftDialog />
    <DialogFrame title="相遇好礼" w={860} h={540}>
      <Note text="分享到不同的群，再从群聊的卡片点进来即可获得奖励" size={22} y={188} w={760} h={30} />
      <node name="nd_steps" y={60}>
        <Layout spacingX={20} resize="container" />
        <node {...CELL}>
          <Sheet {...CELL} />
          <Picture name="nd_current" src={ui.cell_chosen} {...CELL} />
          <Reading name="lbl_title" size={21} y={68} w={190} />
          <node name="nd_goods" y={-20}>
            <Layout spacingX={10} resize="container" />
            <RewardCell size={92} />
          </node>
          <Picture name="nd_lock" src={R['activity-assets'].texture.profile.lock} w={34} h={34} x={80} y={70} />
          <GotMark x={82} y={72} />
        </node>
      </node>
      <Progress name="pb_steps" w={520} y={-74} />
      <Note name="lbl_progress" size={21} y={-106} />
      <TextButton name="btn_share" text="领取奖励" w={260} y={-166} />
      <Note text="从不同的群聊点卡片进入" size={19} y={-224} />
    </DialogFrame>
  </node>
));
