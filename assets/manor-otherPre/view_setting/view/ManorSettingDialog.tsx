/*
 * Lays out the small settings dialog, with a music switch, a sound switch and a button to further
 * settings. Each switch reports to a handler of ManorSettingDialog named by string.
 */
import { type Element, prefab } from '#engine';
import { DialogFrame, Heading, Row, SlidingSwitch, TextButton } from '#client/kit/index.ts';
import { ManorSettingDialog } from '#client/src/manor/view_setting/ManorSettingDialog.ts';

/**
 * One labelled switch. Rows are 80 high and placed 90 apart, at 76 and -14, which leaves 10
 * between them.
 */
const Line = ({ text, y, name, on }: { text: string; y: number; name: string; on: string }): Element => (
  <Row w={440} h={80} y={y}>
    <Heading text={text} align="left" x={-190} />
    <SlidingSwitch name={name} on={on} x={134} />
  </Row>
);

export default prefab(() => (
  <node name="ManorSettingDialog">
    <ManorSettingDialog />
    <DialogFrame title="设置" size="s">
      <Line text="音乐" y={76} name="nd_musicToggle" on="onMusic" />
      <Line text="音效" y={-14} name="nd_audioToggle" on="onSound" />
      <TextButton name="btn_more" text="更多设置" tone="jade" size="s" w={170} y={-118} />
    </DialogFrame>
  </node>
));
