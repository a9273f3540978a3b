import { Component, EditBox, type Element, Layout, type Node, ProgressBar, Slider, Sprite, ToggleGroup } from '#engine';
import type { SpriteFrame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import { Button } from '../framework/ui/components/button/Button.ts';
import { Choice } from './Choice.ts';
import type { Children, Place } from './place.ts';
import { SlidingKnob } from './SlidingKnob.ts';
import { EDGE, INK } from './style.ts';
import { Picture } from './surfaces.tsx';
import { TapsOnText } from './TapsOnText.ts';
import { ButtonText, Heading, Reading } from './text.tsx';

const ui = R.common.ui;

type Face = AssetRoute<SpriteFrame>;

export interface ToggleProps extends Place {
  checked?: boolean;
  /** Name of the method that is called on a tap. It belongs to the nearest component above that has it. */
  on?: string;
  /** Passed to that method. */
  data?: string;
}

interface TwoFaces extends ToggleProps {
  off: Face;
  onFace: Face;
  w: number;
  h: number;
  /** `children`: below the picture of the checked state. `marked`: on that picture. `signs`: above everything. */
  children?: Children;
  marked?: Children;
  signs?: Children;
}

const TwoFaced = ({ off, onFace, w, h, checked, on, data, children, marked, signs, ...place }: TwoFaces): Element => (
  <node {...place} w={w} h={h}>
    <Sprite spriteFrame={off} />
    <Choice isChecked={checked ?? false} handler={on ? { method: on, ...(data !== undefined && { data }) } : null} />
    {children}
    <Picture name="checkmark" src={onFace} w={w} h={h}>
      {marked}
    </Picture>
    {signs}
  </node>
);

/** A switch that takes effect at once. */
export const Switch = (props: ToggleProps): Element => (
  <TwoFaced off={ui.toggle_off} onFace={ui.toggle_on} w={76} h={40} {...props} />
);

/** A switch with the words 开 and 关. */
export const SlidingSwitch = ({ on, ...place }: Place & { on: string }): Element => (
  <node {...place} w={124} h={46}>
    <Sprite spriteFrame={ui.groove} />
    <Choice isChecked handler={{ method: on }} />
    <Picture name="checkmark" src={ui.fill_leaf} w={118} h={40} />
    <Heading text="开" size={21} x={-28} color={INK.white} />
    <Heading text="关" size={21} x={28} color={INK.soft} />
    <Picture name="toggleBtn" src={ui.knob} y={-1} w={46} h={48}>
      <SlidingKnob />
    </Picture>
  </node>
);

/** A check box; `text` stands beside it. */
export const CheckBox = ({ text, ...props }: ToggleProps & { text?: string }): Element => (
  <TwoFaced off={ui.check_off} onFace={ui.check_on} w={36} h={36} {...props}>
    {text !== undefined && <Reading name="label" text={text} x={28} align="left" />}
    {text !== undefined && <TapsOnText />}
  </TwoFaced>
);

/** A radio button. Put all buttons of a group below a node with a `ToggleGroup`. */
export const Radio = ({ text, ...props }: ToggleProps & { text?: string }): Element => (
  <TwoFaced off={ui.radio_off} onFace={ui.radio_on} w={36} h={36} {...props}>
    {text !== undefined && <Reading name="label" text={text} x={28} align="left" />}
    {text !== undefined && <TapsOnText />}
  </TwoFaced>
);

export interface TabProps extends ToggleProps {
  text?: string;
  w?: number;
  /** For example a red dot. */
  children?: Children;
}

/** A tab on the upper edge of a sheet. */
export const Tab = ({ text, w = 150, children, ...props }: TabProps): Element => (
  <TwoFaced
    off={ui.tab_off}
    onFace={ui.tab_on}
    {...props}
    w={w}
    h={52}
    marked={<ButtonText name="label_on" text={text} size={25} color={0x6b3410} edge={null} w={w - 16} />}
    signs={children}
  >
    <ButtonText name="label" text={text} size={25} color={EDGE.wood} edge={null} w={w - 16} y={-2} />
  </TwoFaced>
);

/** A tab in a column on the left. The selected one points at the page. */
export const SideTab = ({ text, icon, w = 202, children, ...props }: TabProps & { icon?: Face }): Element => {
  const label = { text, size: 26, color: INK.white, x: icon ? 18 : -8, y: 3, w: w - (icon ? 94 : 40) };
  return (
    <TwoFaced
      off={ui.side_off}
      onFace={ui.side_on}
      {...props}
      w={w}
      h={78}
      marked={[<ButtonText name="label_on" {...label} edge={EDGE.amber} />, icon && <SideIcon icon={icon} w={w} />]}
      signs={children}
    >
      <ButtonText name="label" {...label} edge={EDGE.dark} />
      {icon && <SideIcon icon={icon} w={w} />}
    </TwoFaced>
  );
};

const SideIcon = ({ icon, w }: { icon: Face; w: number }): Element => (
  <Picture src={ui.medallion} w={52} h={52} x={36 - w / 2} y={3}>
    <Picture src={icon} w={36} h={36} />
  </Picture>
);

export interface LitTabProps extends Place {
  text: string;
  /** Name of the child that is shown while the tab is selected. */
  mark?: string;
  /** Draws the tab for a column on the left instead of the upper edge of a sheet. */
  side?: boolean;
  w?: number;
  h?: number;
  size?: number;
  children?: Children;
}

/** A tab that the screen itself marks as selected. Its component is `Button`. */
export const LitTab = ({ text, mark = 'select_bg', side = false, children, ...props }: LitTabProps): Element => {
  const { w = side ? 206 : 190, h = side ? 78 : 52, size = side ? 26 : 25, ...place } = props;
  const label = side ? { x: -8, y: 3, color: INK.white, w: w - 40 } : { edge: null, w: w - 16 };
  return (
    <node {...place} w={w} h={h}>
      <Sprite spriteFrame={side ? ui.side_off : ui.tab_off} />
      <Button />
      <ButtonText text={text} size={size} {...label} {...(side ? { edge: EDGE.dark } : { color: EDGE.wood, y: -2 })} />
      <Picture name={mark} src={side ? ui.side_on : ui.tab_on} w={w} h={h} active={false}>
        <ButtonText text={text} size={size} {...label} {...(side ? { edge: EDGE.amber } : { color: 0x6b3410 })} />
      </Picture>
      {children}
    </node>
  );
};

export interface TabsProps extends Place {
  /** Texts of the tabs. The method `on` gets the toggle and its index as text. */
  items: readonly string[];
  on?: string;
  /** Index of the tab that is selected at first. */
  open?: number;
  /** In a column on the left. */
  side?: boolean;
  w?: number;
}

/** A row or column of tabs with the names "tab0", "tab1" … Bind them all with `bindAll(Toggle)`. */
export const Tabs = ({ items, on, open = 0, side = false, w, ...place }: TabsProps): Element => (
  <node {...place}>
    <ToggleGroup />
    <Layout type={side ? 'vertical' : 'horizontal'} spacingX={6} spacingY={4} resize="container" />
    {items.map((text, index) => {
      const props = { name: `tab${index}`, text, data: String(index), checked: index === open, w, on };
      return side ? <SideTab {...defined(props)} /> : <Tab {...defined(props)} />;
    })}
  </node>
);

const defined = <T extends object>(props: T): T =>
  Object.fromEntries(Object.entries(props).filter(([, value]) => value !== undefined)) as T;

export interface FieldProps extends Place {
  w: number;
  h?: number;
  text?: string;
  /** Shown while the field is empty. */
  hint?: string;
  maxLength?: number;
}

/** A text field. Its component is `EditBox`. If it is high enough, it takes several lines. */
export const Field = ({
  w,
  h = 54,
  text = '',
  hint = '',
  maxLength = Infinity,
  name,
  ...place
}: FieldProps): Element => {
  const isLong = h > 80;
  return (
    <Picture src={ui.well} w={w} h={h} {...place}>
      <node {...(name && { name })} w={w - (isLong ? 40 : 28)} h={h - (isLong ? 36 : 16)}>
        <EditBox string={text} placeholder={hint} maxLength={maxLength} multiline={isLong} />
      </node>
    </Picture>
  );
};

const BARS = { amber: ui.fill_amber, leaf: ui.fill_leaf, sky: ui.fill_sky, coral: ui.fill_coral } as const;

export interface BarProps extends Place {
  w: number;
  h?: number;
  /** 0 to 1 */
  value?: number;
  tone?: keyof typeof BARS;
  /** For a dark or busy background. */
  dark?: boolean;
  children?: Children;
}

/** A progress bar. Its component is `ProgressBar`. */
export const Progress = ({ w, h = 24, value = 0, tone = 'amber', dark, children, ...place }: BarProps): Element => (
  <node {...place} w={w} h={h}>
    <Sprite spriteFrame={dark ? ui.groove_dark : ui.groove} />
    <ProgressBar progress={value} />
    <Picture name="bar" src={BARS[tone]} w={w - 6} h={h - 6} />
    {children}
  </node>
);

/** Fills the groove of a slider up to its handle. */
class SliderFill extends Component {
  private bar: Node | null = null;

  override lateUpdate(): void {
    this.bar ??= this.node.getChildByName('bar');
    const { progress } = this.node.getComponent(Slider)!;
    this.bar!.width = Math.max(16, progress * this.node.width);
  }
}

export interface SliderProps extends Place {
  w: number;
  value?: number;
  on?: string;
}

/** A slider. Its component is `Slider`. */
export const SliderBar = ({ w, value = 0, on, ...place }: SliderProps): Element => (
  <node {...place} w={w} h={44}>
    <Slider progress={value} handler={on ? { method: on } : null} />
    <SliderFill />
    <Picture src={ui.groove} w={w + 16} h={16} />
    <Picture name="bar" src={ui.fill_amber} w={w} h={10} x={-w / 2} anchorX={0} />
    <Picture name="Handle" src={ui.knob} w={32} h={34} />
  </node>
);
