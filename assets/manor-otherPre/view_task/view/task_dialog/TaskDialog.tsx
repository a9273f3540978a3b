/*
 * Lays out the frame of the task window: a row of three tabs at the top left and the empty node
 * nd_content below. The tabs share one ToggleGroup and name onTab as their handler. The contents
 * of a tab are not built here.
 */
import { Layout, prefab, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Picture, RedDot, Tab } from '#client/kit/index.ts';
import { TaskDialog } from '#client/src/manor/view_task/TaskDialog.ts';

/**
 * The position in this list gives a tab its node name and its data: 每日任务 at index 1 becomes tab1
 * with data "1". Index 0 starts checked, so a new order changes both the keys and the opening tab.
 */
const TABS = ['主线任务', '每日任务', '每周任务'];

export default prefab(() => (
  <node name="TaskDialog">
    <TaskDialog />
    <DialogFrame title="任务">
      <node name="nd_select" x={-490} y={212} anchorX={0}>
        <ToggleGroup />
        <Layout type="horizontal" spacingX={6} resize="container" />
        {TABS.map((text, index) => (
          <Tab name={`tab${index}`} text={text} data={String(index)} checked={index === 0} on="onTab">
            <RedDot name="icon_point" x={64} y={27} />
            <Picture
              name="red_tips_flowers"
              src={R.common.public.items[117]}
              w={34}
              h={34}
              x={62}
              y={20}
              active={false}
            />
          </Tab>
        ))}
      </node>
      <node name="nd_content" y={-34} />
    </DialogFrame>
  </node>
));
