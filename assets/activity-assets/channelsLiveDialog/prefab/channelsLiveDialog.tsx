/*
 * Lays out a live stream panel without a dialog frame: a picture area, a status line and a button
 * that leads to the stream.
 */
import { prefab } from '#engine';
import { ChannelsLiveDialog } from '#client/activity/channelsLiveDialog/ChannelsLiveDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';

const { ui, doll } = R.common;

/**
 * The start time and the failure text occupy the same spot at y -116, so only one of them can be
 * readable at a time. Both start blank.
 */
export default prefab(() => (
  <node name="channelsLiveDialog" w={790} h={490}>
    <ChannelsLiveDialog />
    <Sheet name="liveBg" tone="sky" w={720} h={300} y={70}>
      <Picture src={ui.rays} w={310} h={310} />
      <Picture src={doll.farmer_happy} w={160} h={240} x={-84} y={-14} />
      <Picture src={doll.farmgirl_happy} w={160} h={240} x={84} y={-14} />
    </Sheet>
    <Heading name="startTime_label" size={26} y={-116} />
    <Reading name="failTips_label" size={22} y={-116} w={700} />
    <TextButton name="btn_live" text="跳转直播" size="l" y={-186} />
  </node>
));
