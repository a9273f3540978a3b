/*
 * Lays out a tabbed hub of offers: three side tabs and three empty page slots inside one frame. A
 * tab reports its index to onTab as a string, from "0" to "2", matching the numbers in the slot
 * names.
 */
import { Layout, prefab, ToggleGroup } from '#engine';
import { preferentialDialog as PreferentialDialog } from '#client/activity/preferentialDialog/preferentialDialog.ts';
import { DialogFrame, Note, SideTab } from '#client/kit/index.ts';

/**
 * The slots start inactive and empty. The tab column is anchored at its top, so it grows downwards
 * from y 180 as tabs are added.
 */
export default prefab(() => (
  <node name="preferentialDialog">
    <PreferentialDialog />
    <DialogFrame w={885} h={560} title="特惠好礼">
      <node name="nd_page">
        <node name="slot0" active={false} />
        <node name="slot1" active={false} />
        <node name="slot2" active={false} />
      </node>
      <node name="nd_tag" x={-391} y={180} anchorY={1}>
        <ToggleGroup />
        <Layout type="vertical" spacingY={8} resize="container" />
        {['特惠道具', '投资好礼', '好运连连'].map((text, index) => (
          <SideTab name={`tab${index}`} text={text} w={176} data={String(index)} on="onTab" />
        ))}
      </node>
      <Note name="nd_tips" text="每日限购，凌晨刷新" size={18} x={60} y={-252} />
    </DialogFrame>
  </node>
));
