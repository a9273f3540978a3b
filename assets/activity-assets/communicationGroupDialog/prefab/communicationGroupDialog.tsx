/*
 * Lays out the group invitation dialog, with a note above a framed picture.
 */
import { prefab } from '#engine';
import { CommunicationGroupDialog } from '#client/activity/communicationGroup/CommunicationGroupDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Note, Picture, Well } from '#client/kit/index.ts';

const INVITATION = '截图扫下方二维码，加入Tovrak斗地主微信交流群， 欢迎大家进群反馈问题~';

/**
 * The well and nd_img share the centre y -38, so the picture of 160 stays inside the 290 frame. It
 * shows a default picture until another is set on nd_img.
 */
export default prefab(() => (
  <node name="communicationGroupDialog">
    <CommunicationGroupDialog />
    <DialogFrame title="欢迎加入交流群" w={620} h={540}>
      <Note text={INVITATION} size={20} y={158} w={480} h={56} />
      <Well w={290} h={290} y={-38} />
      <Picture name="nd_img" src={R['activity-assets'].texture.gift.friend} w={160} h={160} y={-38} />
    </DialogFrame>
  </node>
));
