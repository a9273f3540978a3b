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
/** The content of a dialog is at most this far from the middle of the window. */
const OFF_MIDDLE = 30;

export interface DialogFrameProps {
  /** Text of the title (label "lbl_title"), or nodes that replace it. Without a title there is no ribbon. */
  title?: string | Element;
  size?: keyof typeof SIZES;
  w?: number;
  h?: number;
  /** False: no close button "btn_close". */
  close?: boolean;
  /** Name of the help button at the upper left. */
  help?: string;
  /** Positioned from the middle of the sheet. */
  children?: Children;
}

/**
 * The frame of a dialog: the dark background "nd_bg_mask" and the content "nd_main". Put it directly below the root of the
 * dialog.
 */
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
 * Darkens everything below a dialog and blocks taps, even before the dialog handles them. A tap on it closes the dialog,
 * which also sets its size. `deep` is for content without a frame, such as rewards.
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

/** Darkens a dialog and the window around it below something that opens inside the dialog. */
export const InnerVeil = ({ opacity = VEIL.opacity }: { opacity?: number }): Element => (
  <Picture src={R.common.ui.pixel} w={1334} h={750} color={VEIL.color} opacity={opacity}>
    <Cover beyond={OFF_MIDDLE} />
  </Picture>
);

type Choice = Pick<TextButtonProps, 'name' | 'text' | 'tone'>;

export interface QuestionProps {
  text?: string;
  /** The left, less prominent button. Null: only the other button is shown. */
  no?: Choice | null;
  yes?: Choice;
  children?: Children;
}

/** A small confirmation dialog: the text "lbl_desc" above "btn_cancel" and "btn_sure". */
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
  /** Tabs above the list, or beside it with `side`. The nodes are named "tabs" and "list". */
  tabs?: readonly string[];
  side?: boolean;
  /** Name of the method that is called when a tab is tapped. */
  onTab?: string;
  /** Buttons below the list. */
  foot?: Children;
  /** Text for an empty list (node "lbl_empty", hidden at first). */
  empty?: string;
  /** The row: 980 wide, or 770 beside side tabs. */
  children?: Children;
}

/** A large dialog with one long list. */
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
  /** Drawn on the sheet, behind the pages. */
  children?: Children;
}

/** Size of a page of a `PagesDialog`. */
export const PAGE = { w: 980, h: 420 } as const;

/** A large dialog with the tabs "nd_btnList". Its pages are added to the children of "nd_pageList". */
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

/** A large dialog with tabs on the left and a page of 810 × 522 for each. Its class extends `PageHost`. */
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
