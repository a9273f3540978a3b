import { type Element, Layout, Mask, ScrollView, type Vec2, Widget } from '#engine';
import { List, type ListMode, PageScroll } from '../framework/list/List.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Children, Place } from './place.ts';
import { Reading } from './text.tsx';

export interface ListViewProps extends Place {
  w: number;
  h: number;
  /** Distances to the edges of the parent, instead of a fixed height or width. */
  edges?: { top: number; bottom: number } | { left: number; right: number };
  /**
   * Name of the method that fills a row. It belongs to the nearest component above that has it, and gets the row's node and
   * the index.
   */
  render: string;
  /** Gap between two items. */
  gap?: number | Vec2;
  columns?: number;
  across?: boolean;
  mode?: ListMode;
  /** Creates the rows over several frames, for rows with many parts. */
  gradual?: boolean;
  /** Prefab of a row, instead of a child. */
  row?: AssetRoute;
  /** The row, which is copied for each item. */
  children?: Children;
}

/** A scrolling list of any length. Its component is `List`: set `numItems` to fill it. */
export const ListView = (props: ListViewProps): Element => {
  const { w, h, edges, render, gap = 10, columns = 1, across = false, mode = 'reuse', ...rest } = props;
  const { gradual = false, row, children, ...place } = rest;
  const Scroll = mode === 'pages' ? PageScroll : ScrollView;
  return (
    <node {...place} w={w} h={h}>
      {edges && <Widget {...edges} />}
      <Scroll horizontal={across} vertical={!across} />
      <List
        template={(row as never) ?? null}
        render={{ method: render }}
        direction={across ? 'horizontal' : 'vertical'}
        spacing={typeof gap === 'number' ? { x: gap, y: gap } : gap}
        columns={columns}
        mode={mode}
        gradual={gradual}
      />
      <node name="view" w={w} h={h} x={-w / 2} y={h / 2} anchorX={0} anchorY={1}>
        {edges && <Widget {...('top' in edges ? { top: 0, bottom: 0 } : { left: 0, right: 0 })} />}
        <Mask />
        <node name="content" anchorX={0} anchorY={1}>
          {children}
        </node>
      </node>
    </node>
  );
};

export interface LongTextProps extends Place {
  w: number;
  h: number;
  text?: string;
  size?: number;
}

/** A text that scrolls if it is longer than its window. `name` is the name of the text's node. */
export const LongText = ({ name, w, h, text, size = 22, ...place }: LongTextProps): Element => (
  <node {...place} w={w} h={h}>
    <ScrollView horizontal={false} vertical />
    <node name="view" w={w} h={h}>
      <Mask />
      <node name="content" y={h / 2} w={w} anchorY={1}>
        <Layout type="vertical" resize="container" />
        <Reading {...(name && { name })} text={text} size={size} w={w} align="left" anchorX={0.5} />
      </node>
    </node>
  </node>
);
