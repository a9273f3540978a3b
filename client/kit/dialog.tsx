import { BlockInput, type Element, Layout, Mask, ScrollView, Sprite, type SpriteFrame, ToggleGroup } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import { CloseButton, RoundButton, TextButton, type TextButtonProps } from './buttons.tsx';
import { LitTab, SideTab, Tabs } from './controls.tsx';
import { Nothing } from './doll.tsx';
import { RedDot } from './items.tsx';
import { ListView, type ListViewProps } from './list.tsx';
import type { Children } from './place.ts';
import { Cover } from './screen.tsx';
import { Picture, Ribbon, Well } from './surfaces.tsx';
import { Note, Reading } from './text.tsx';

const SIZES = { s: [560, 380], m: [820, 520], l: [1080, 596] } as const;
const VEIL = { color: 0x0a1c24, opacity: 173 } as const;
/** So far, at most, the content of a dialog stands off the middle of the window. */
const OFF_MIDDLE = 30;

export interface DialogFrameProps {
  /** On the ribbon, whose label is "lbl_title"; or what stands there instead of it. Without it there is no ribbon. */
  title?: string | Element;
  size?: keyof typeof SIZES;
  w?: number;
  h?: number;
  /** False leaves out "btn_close". */
  close?: boolean;
  /** The name of a button at the upper left that explains what the dialog is about. */
  help?: string;
  /** (0, 0) is the middle of the sheet. */
  children?: Children;
}

/** The veil "nd_bg_mask" and the content "nd_main" of a dialog. They stand directly below its root. */
export function DialogFrame({ title, size = 'l', close = true, help, children, ...props }: DialogFrameProps): Element {
  const { w = SIZES[size][0], h = SIZES[size][1] } = props;
  const words = typeof title === 'string' ? { text: title } : { children: title };
  return (
    <>
      <Veil />
      <node name="nd_main" y={title === undefined ? 0 : -15}>
        <node name="frame" w={w + 20} h={h + 28} y={-4}>
          <Sprite spriteFrame={R.common.ui.dialog} />
          <BlockInput />
        </node>
        {title !== undefined && <Ribbon name="ribbon" w={Math.min(420, w - 120)} y={h / 2 - 2} {...words} />}
        {close && <CloseButton x={w / 2 - 10} y={h / 2 - 12} />}
        {help !== undefined && <RoundButton name={help} sign="help" size={48} x={92 - w / 2} y={h / 2 - 46} />}
        {children}
      </node>
    </>
  );
}

/**
 * Darkens everything below a dialog and keeps taps from it, also before the dialog hears them. A tap on it closes the
 * dialog, which also sizes it. A `deep` one is for what stands on it without a frame, such as rewards: little shines
 * through between them.
 */
export const Veil = ({ deep = false }: { deep?: boolean }): Element => (
  <Picture
    name="nd_bg_mask"
    src={R.common.ui.pixel}
    w={1334}
    h={750}
    color={VEIL.color}
    opacity={deep ? 222 : VEIL.opacity}
  >
    <BlockInput />
  </Picture>
);

/** Darkens a dialog, and the window around it, below something that opens inside of it. */
export const InnerVeil = ({ opacity = VEIL.opacity }: { opacity?: number }): Element => (
  <Picture src={R.common.ui.pixel} w={1334} h={750} color={VEIL.color} opacity={opacity}>
    <Cover beyond={OFF_MIDDLE} />
  </Picture>
);

type Choice = Pick<TextButtonProps, 'name' | 'text' | 'tone'>;

export interface QuestionProps {
  text?: string;
  /** Left and quiet; null leaves only the other one. */
  no?: Choice | null;
  yes?: Choice;
  children?: Children;
}

/** A small dialog that asks: the text "lbl_desc" over "btn_cancel" and "btn_sure". */
export const Question = ({ text, no = {}, yes = {}, children }: QuestionProps): Element => (
  <DialogFrame size="s" close={false}>
    <Reading name="lbl_desc" text={text} size={26} y={44} w={460} h={190} />
    {no && <TextButton name="btn_cancel" text="取消" tone="wood" {...no} x={-120} y={-116} />}
    <TextButton name="btn_sure" text="确定" {...yes} x={no ? 120 : 0} y={-116} />
    {children}
  </DialogFrame>
);

export interface ListDialogProps extends Pick<ListViewProps, 'render' | 'row' | 'gap' | 'columns' | 'mode'> {
  title: string;
  /** Above the list, or beside it with `side`. They are the node "tabs", the list is "list". */
  tabs?: readonly string[];
  side?: boolean;
  /** The method that hears which tab was tapped. */
  onTab?: string;
  /** Buttons below the list. */
  foot?: Children;
  /** In place of rows, as the node "lbl_empty", which is hidden at first. */
  empty?: string;
  /** The row: 980 wide, 770 beside side tabs. */
  children?: Children;
}

/** A large dialog around one long list. */
export function ListDialog({ title, tabs, side = false, onTab, foot, empty, ...list }: ListDialogProps): Element {
  const top = tabs && !side ? 186 : 232;
  const bottom = foot ? -166 : -254;
  const w = side ? 790 : 1000;
  const place = { x: side ? 105 : 0, y: (top + bottom) / 2 };
  return (
    <DialogFrame title={title}>
      <Well name="well" w={w} h={top - bottom} {...place} />
      <ListView name="list" {...list} {...place} w={w - 20} h={top - bottom - 20} />
      {empty !== undefined && <Nothing name="lbl_empty" text={empty} {...place} />}
      {tabs && (
        <Tabs
          name="tabs"
          items={tabs}
          side={side}
          {...(onTab && { on: onTab })}
          {...(side ? { x: -411, y: 226, anchorY: 1 } : { x: -490, y: 212, anchorX: 0 })}
        />
      )}
      {foot && <node y={-212}>{foot}</node>}
    </DialogFrame>
  );
}

export interface PagesDialogProps {
  title: string;
  tabs: readonly string[];
  /** On the sheet, behind the pages. */
  children?: Children;
}

/** The room that a page of a `PagesDialog` has. */
export const PAGE = { w: 980, h: 420 } as const;

/** A large dialog with tabs "nd_btnList", whose pages are put into the holders "nd_pageList". */
export const PagesDialog = ({ title, tabs, children }: PagesDialogProps): Element => (
  <DialogFrame title={title}>
    <Well w={PAGE.w + 20} h={PAGE.h + 20} y={-34} />
    <node name="nd_btnList" x={-395} y={212}>
      {tabs.map((text, index) => (
        <LitTab text={text} x={index * 196} />
      ))}
    </node>
    {children}
    <node name="nd_pageList" y={-34}>
      {tabs.map(() => (
        <node {...PAGE} />
      ))}
    </node>
  </DialogFrame>
);

export interface BookDialogProps {
  title: string;
  tabs: readonly { text: string; icon: AssetRoute<SpriteFrame> }[];
}

const COLUMN = { w: 206, h: 500 } as const;

/** A large dialog with tabs at the left and a page of 810 x 522 for each. Its class extends `PageHost`. */
export const BookDialog = ({ title, tabs }: BookDialogProps): Element => (
  <DialogFrame title={title}>
    <node name="sv_tag" {...COLUMN} x={-413} y={-22}>
      <ScrollView vertical horizontal={false} />
      <node name="view" {...COLUMN}>
        <Mask />
        <node name="content" y={COLUMN.h / 2} w={COLUMN.w} anchorY={1}>
          <Layout type="vertical" resize="container" />
          <node name="nd_tag" w={COLUMN.w}>
            <ToggleGroup />
            <Layout type="vertical" spacingY={4} resize="container" />
            {tabs.map(({ text, icon }, index) => (
              <SideTab text={text} icon={icon} data={String(index)} on="onTab">
                <RedDot name="red_point" x={84} y={32} active={false} />
              </SideTab>
            ))}
          </node>
        </node>
      </node>
    </node>
    <node name="nd_page" x={101} y={-12}>
      {tabs.map(() => (
        <node w={810} h={522} active={false} />
      ))}
    </node>
    <Note name="lbl_loading" text="加载中..." size={22} x={101} active={false} />
  </DialogFrame>
);
