/*
 * Building blocks for activity pages: a head, a scrolling list, a task row and its reward cells. A
 * page puts PageHead above a PageList, whose TaskRow children in turn take TaskProgress and
 * Rewards. These functions only lay out nodes; their names and the handler name onItemRender are
 * how other code reaches them.
 */
import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, INK, ListView, Picture, Progress, Reading, RoundButton, Row } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';

const { ui } = R.common;

/** Size of a page in the activity centre. */
export const ACTIVITY = { w: 850, h: 500 } as const;
/**
 * Ten narrower at each side than the 840 wide list of PageList. With its gap of 8 a row takes 112,
 * so the 424 high list shows three whole rows and 88 of a fourth.
 */
export const ROW = { w: 820, h: 104 } as const;

/** The head of a page: title, dates and, if there are any, rules. */
export const PageHead = ({
  title,
  caption,
  time,
  help,
}: {
  title?: string;
  caption?: string;
  time: string;
  /**
   * Serves as the node name of the help button. When given, the date row ends at 350 instead of
   * 404, clear of the button, which covers 365 to 407.
   */
  help?: string;
}): Element => (
  <node y={214}>
    {title !== undefined && <Heading text={title} x={-410} size={30} align="left" color={INK.gold} />}
    <node x={help ? 350 : 404} h={30} anchorX={1}>
      <Layout spacingX={6} resize="container" />
      {caption !== undefined && <Reading text={caption} size={20} color={INK.soft} />}
      <Reading name={time} size={20} color={INK.soft} />
    </node>
    {help !== undefined && <RoundButton name={help} sign="help" size={42} x={386} />}
  </node>
);

/**
 * Spans y -246 to 178, so it stays under the head, which sits at y 214.
 */
export const PageList = ({ name, children }: { name: string; children: Children }): Element => (
  <ListView name={name} render="onItemRender" w={ACTIVITY.w - 10} h={424} y={-34} gap={8}>
    {children}
  </ListView>
);

/** A task with title, progress and a place for rewards. `children` stand at its right end. */
export const TaskRow = ({ name, children }: { name: string; children: Children }): Element => (
  <node name={name} {...ROW}>
    <Row {...ROW} />
    {children}
  </node>
);

export const TaskProgress = ({ x, y, w }: { x: number; y: number; w: number }): Element => (
  <Progress name="node_progress" x={x} y={y} w={w} h={22} tone="leaf">
    <Figures name="lab_pro" size={18} color={INK.white} edge={INK.main} y={1} />
  </Progress>
);

/** Reward cells. Code copies the first one. */
export const Rewards = ({ x, w, children }: { x: number; w: number; children: Children }): Element => (
  <node name="panel_reward" x={x} w={w} h={92} anchorX={0}>
    <Layout spacingX={8} resize="container" />
    {children}
  </node>
);

/**
 * Children go in ahead of the icon and the count, so a picture passed here lies beneath both.
 */
export const SmallReward = ({ children }: { children: Children }): Element => (
  <Picture src={ui.cell_common} w={78} h={78}>
    {children}
    <Picture name="icon" y={6} />
    <Figures name="lab_count" y={-26} size={18} w={74} color={INK.white} edge={INK.main} />
  </Picture>
);
