/*
 * Builds the system mail dialog from a list of mail rows, a foot bar of bulk actions and a
 * placeholder for an empty mailbox. The Row inside ListDialog describes one mail, and the list
 * refers to its render handler by the name onMailItemRender. Title and time carry no text here, so
 * both must be set at run time.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { MailDialog } from '#client/hall/mail/MailDialog.ts';
import { MailItem } from '#client/hall/mail/MailItem.ts';
import { Heading, ListDialog, Note, Picture, RedDot, Row, TextButton } from '#client/kit/index.ts';

const { mail, letter_open, welfare } = R['activity-assets'].texture.profile;

const FOOT = [
  <Note text="邮件最多保留30天" align="left" x={-490} />,
  <TextButton name="btn_delete" text="删除已读" tone="wood" size="s" w={160} x={44} />,
  <TextButton name="btn_readAll" text="全部已读" tone="jade" size="s" w={160} x={224} />,
  <TextButton name="btn_claimAll" text="一键领取" size="s" w={160} x={404} />,
];

/**
 * The unread and read pictures share one spot, so showing both would draw one over the other. The
 * nd_empty node comes after the list and is therefore drawn above it; nothing here hides it.
 */
export default prefab(() => (
  <node name="mail_dialog">
    <MailDialog />
    <ListDialog title="系统邮件" render="onMailItemRender" foot={FOOT}>
      <Row w={980}>
        <MailItem />
        <Picture name="sp_unread" src={mail} w={60} h={60} x={-436} y={2} />
        <Picture name="sp_read" src={letter_open} w={60} h={60} x={-436} y={2} />
        <RedDot x={-406} y={26} />
        <Heading name="lbl_title" align="left" x={-384} w={560} size={26} />
        <Picture name="sp_gift" src={welfare} w={44} h={44} x={330} y={2} />
        <Note name="lbl_time" align="right" x={462} size={20} />
      </Row>
    </ListDialog>
    <node name="nd_empty">
      <Picture src={letter_open} w={110} h={110} y={60} />
      <Note text="您暂时没有邮件！" size={24} y={-24} />
    </node>
  </node>
));
