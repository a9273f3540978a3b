/*
 * Builds the mailbox: a list of messages on the left with bulk delete and collect buttons, and the
 * opened message with its rewards on the right. ManorMailDialog sits on the root, MessageItem on
 * the list row and MessageShow on the reading pane. A separate notice for an empty mailbox starts
 * hidden and takes the place of the whole nd_message group.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  GotMark,
  Heading,
  ListView,
  LongText,
  Note,
  Picture,
  RewardCell,
  Row,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorMailDialog } from '#client/src/manor/view_mailDialog/ManorMailDialog.ts';
import { MessageItem } from '#client/src/manor/view_mailDialog/MessageItem.ts';
import { MessageShow } from '#client/src/manor/view_mailDialog/MessageShow.ts';

const { ui } = R.common;
/**
 * These four pictures go to MessageItem as one array, in this same order; letter_new is also the
 * starting icon of a row, and letter_read illustrates the empty mailbox.
 */
const { letter_new, letter_gift, letter_read, letter_due } = R['manor-res'].mail;

/**
 * `as never` switches off type checking for the two picture arrays, so the compiler will not
 * notice a missing or swapped entry; keep their order in step with MessageItem. Rows and the
 * reading pane both have an lbl_title, told apart only by their parent. The reward strip runs
 * sideways and shows five cells at once, since 5 * 96 + 4 * 12 = 528 fits in 560.
 */
export default prefab(() => (
  <node name="ManorMailDialog">
    <ManorMailDialog />
    <DialogFrame title="邮箱">
      <node name="nd_message">
        <Note text="邮件最多保留30天" align="left" x={-490} y={247} />
        <Well w={372} h={420} x={-314} y={20} />
        <ListView name="messageList" w={352} h={400} x={-314} y={20} gap={8} render="onMessageListRender">
          <Row w={352}>
            <MessageItem
              sf_selectBg={[ui.row, ui.row_on] as never}
              sf_iconSingleStateAry={[letter_new, letter_gift, letter_read, letter_due] as never}
            />
            <Picture name="icon_mail" src={letter_new} w={56} h={56} x={-136} y={2} />
            <Heading name="lbl_title" size={23} align="left" x={-98} y={13} w={262} />
            <Note name="lbl_time" align="left" x={-98} y={-17} />
          </Row>
        </ListView>
        <TextButton name="btn_allDel" text="全部删除" tone="wood" size="s" w={160} x={-404} y={-232} />
        <TextButton name="btn_allGet" text="全部领取" tone="jade" size="s" w={160} x={-224} y={-232} />
        <node name="mailMessage" x={196} y={-10}>
          <MessageShow />
          <Sheet w={620} h={486} />
          <Heading name="lbl_title" size={30} y={204} w={560} />
          <LongText name="lbl_message" w={560} h={200} y={72} />
          <ListView name="sv_reward" w={560} h={112} y={-92} gap={{ x: 12, y: 0 }} across render="onMessageRender">
            <RewardCell size={96}>
              <GotMark x={30} y={30} active={false} />
            </RewardCell>
          </ListView>
          <TextButton name="btn_get" text="领取" y={-194} />
        </node>
      </node>
      <node name="noMessageTips" active={false}>
        <Picture src={letter_read} w={110} h={110} y={50} />
        <Note text="您暂时没有邮件！" size={24} y={-34} />
      </node>
    </DialogFrame>
  </node>
));
