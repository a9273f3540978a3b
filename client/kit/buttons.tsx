import { type Color, type Element, Layout, Sprite, type SpriteFrame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import { Gray } from '../framework/shared/gray/Gray.ts';
import { Button, ButtonLimitType } from '../framework/ui/components/button/Button.ts';
import type { Children, Place } from './place.ts';
import { BelowMenu } from './screen.tsx';
import { type ButtonTone, EDGE, INK } from './style.ts';
import { Picture } from './surfaces.tsx';
import { TapsOnText } from './TapsOnText.ts';
import { ButtonText, Reading } from './text.tsx';

const ui = R.common.ui;

type Face = AssetRoute<SpriteFrame>;

export interface TapProps extends Place {
  w?: number;
  h?: number;
  /** Time in ms in which further taps are ignored. */
  limit?: number;
  disable?: boolean;
  children?: Children;
}

interface FaceProps extends TapProps {
  face: Face;
  down?: Face;
  off?: Face;
}

/** A button whose texts and pictures turn grey while it is disabled. */
class FaceButton extends Button {
  override setDisable(disable: boolean): void {
    super.setDisable(disable);
    for (const child of this.node?.children ?? []) {
      if (disable) Gray.setAllChilds(child);
      else Gray.unsetAllChilds(child);
    }
  }
}

/** Press animation for a button that is drawn at this scale. */
export const pressAt = (scale = 1) => ({
  tween_transition: true,
  scale_start: scale,
  scale_min: scale * 0.95,
  scale_max: scale * 1.05,
});

/** A picture that can be tapped. Its component is `Button`, so `onTap` works. */
export const PictureButton = ({ face, down, off, limit, disable, children, ...place }: FaceProps): Element => (
  <node {...place}>
    <Sprite spriteFrame={face} />
    <FaceButton
      sprite_transition={Boolean(down ?? off)}
      normal_sprite_frame={face}
      pressed_sprite_frame={down ?? null}
      disabled_sprite_frame={off ?? null}
      {...pressAt(place.scale)}
      touch_limit={limit ? ButtonLimitType.Throttle : ButtonLimitType.None}
      limit_delay={limit ?? 0}
      disable={disable ?? false}
    />
    {children}
  </node>
);

const SIZES = {
  l: { w: 250, h: 88, text: 38, lift: 4 },
  m: { w: 190, h: 72, text: 32, lift: 4 },
  s: { w: 132, h: 54, text: 25, lift: 3 },
} as const;

export interface TextButtonProps extends TapProps {
  text?: string;
  tone?: ButtonTone;
  size?: keyof typeof SIZES;
  /** Picture in front of the text. */
  icon?: Face;
}

/** A button with a text. The text is the node "label". */
export function TextButton({ text, tone = 'amber', size = 'm', icon, children, ...props }: TextButtonProps): Element {
  const { w, h, text: type, lift } = SIZES[size];
  const width = props.w ?? w;
  const label = { name: 'label', text, size: type, edge: EDGE[tone] };
  const pictureSize = Math.round(type * 1.15);
  return (
    <PictureButton
      face={ui[`btn_${tone}_${size}`]}
      down={ui[`btn_${tone}_${size}_down`]}
      off={ui[`btn_off_${size}`]}
      {...props}
      w={width}
      h={h}
    >
      {icon ? (
        <node y={lift} h={pictureSize}>
          <Layout resize="container" spacingX={6} />
          <Picture name="icon" src={icon} w={pictureSize} h={pictureSize} />
          <ButtonText {...label} />
        </node>
      ) : (
        <ButtonText {...label} y={lift} w={width - 28} />
      )}
      {children}
    </PictureButton>
  );
}

export type SignName =
  | 'close'
  | 'plus'
  | 'minus'
  | 'back'
  | 'next'
  | 'down'
  | 'up'
  | 'menu'
  | 'check'
  | 'refresh'
  | 'chat'
  | 'help'
  | 'info'
  | 'play'
  | 'pause'
  | 'eye'
  | 'copy'
  | 'edit'
  | 'sound'
  | 'lock'
  | 'search'
  | 'share'
  | 'exit'
  | 'male'
  | 'female';

export interface RoundButtonProps extends TapProps {
  sign?: SignName;
  tone?: ButtonTone;
  size?: number;
  /** Text below the button; it can be tapped as well. */
  caption?: string;
  /** Colour of the caption. The default is for a dark or busy background. */
  color?: Color;
}

/** A round button with a sign. */
export const RoundButton = ({
  sign,
  tone = 'jade',
  size = 56,
  caption,
  color = INK.white,
  children,
  ...props
}: RoundButtonProps): Element => (
  <PictureButton face={ui[`round_${tone}`]} off={ui.round_off} {...props} w={size} h={size + 4}>
    {sign && <Picture src={ui[`sign_${sign}`]} w={size * 0.72} h={size * 0.72} y={2} />}
    {caption !== undefined && <TapsOnText />}
    {caption !== undefined && <Reading name="label" text={caption} size={19} bold color={color} y={-14 - size / 2} />}
    {children}
  </PictureButton>
);

export const CloseButton = ({ name = 'btn_close', ...place }: Place): Element => (
  <RoundButton name={name} sign="close" tone="coral" size={60} {...place}>
    <BelowMenu />
  </RoundButton>
);

/** An icon above its caption, as in the lobby's bars. `disc` keeps it readable on a busy background. */
export const IconButton = ({
  icon,
  caption,
  size = 60,
  disc,
  color = INK.white,
  edge = EDGE.dark,
  children,
  ...props
}: IconButtonProps): Element => (
  <node {...props} w={88} h={size + 26}>
    <Button {...pressAt(props.scale)} />
    {disc && <Picture src={ui.medallion} w={size + 4} h={size + 4} y={13} />}
    <Picture name="icon" src={icon} w={disc ? size * 0.74 : size} h={disc ? size * 0.74 : size} y={13} />
    <ButtonText name="label" text={caption} size={21} color={color} edge={edge} y={4 - size / 2} />
    {children}
  </node>
);

interface IconButtonProps extends Place {
  icon?: Face;
  caption?: string;
  size?: number;
  disc?: boolean;
  /** Colour of the caption. On paper, use a dark one without an edge. */
  color?: Color;
  edge?: Color | null;
  children?: Children;
}
