/*
 * Lays out the new-version prompt with a cancel and an update button under the ForceUpdate
 * component. The frame is given close={false}, so leaving goes through the component's own
 * handling.
 */
import { prefab } from '#engine';
import { ForceUpdate } from '#client/activity/forceUpdateTipsDialog/ForceUpdate.ts';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="ForceUpdate">
    <ForceUpdate />
    <DialogFrame size="s" title="发现新版本" close={false}>
      <Reading text="新版本已经准备好，更新后可以体验最新的玩法和优化。" size={26} w={480} y={30} />
      <TextButton name="btn_canel" text="取 消" tone="wood" x={-130} y={-110} />
      <TextButton name="btn_sure" text="立即更新" x={130} y={-110} />
    </DialogFrame>
  </node>
));
