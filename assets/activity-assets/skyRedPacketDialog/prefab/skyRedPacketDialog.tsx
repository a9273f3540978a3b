/*
 * Builds the red packet dialog, where the same place holds either a button for sending the packet
 * to friends or a button for opening it.
 */
import { prefab } from '#engine';
import { SkyRedPacketDialog } from '#client/activity/skyRedPacket/SkyRedPacketDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Bubble, DialogFrame, Heading, INK, Note, Picture, TextButton } from '#client/kit/index.ts';

const { gift } = R['activity-assets'].texture;

/**
 * Each state has its own parent node, so hiding `noOpenArea` also hides the bubble that belongs to
 * the send button. Both action buttons stand at y -122 and both areas start active, so one area
 * has to be switched off. The rays precede the gift to stay behind it.
 */
export default prefab(() => (
  <node name="skyRedPacketDialog">
    <SkyRedPacketDialog />
    <DialogFrame title="天降红包" w={620} h={500}>
      <Picture src={R.common.ui.rays} w={380} h={380} y={84} />
      <Picture src={gift.welfare} w={160} h={160} y={104} />
      <Heading name="writeCommon" size={30} color={INK.gold} y={4} />
      <node name="noOpenArea">
        <TextButton name="btn_share" text="发送到群与好友一起领" w={360} y={-122} />
        <node name="tipsBubble" x={0} y={-82}>
          <Bubble w={300} h={44}>
            <Note text="好友点开链接后即可打开" size={18} bold color={INK.main} />
          </Bubble>
        </node>
      </node>
      <node name="openArea">
        <TextButton name="btn_open" text="打开红包" w={260} y={-122} />
      </node>
      <Note text="请在今日领取哦， 红包明天就飞啦！" size={19} y={-196} />
    </DialogFrame>
  </node>
));
