import type { Element, SpriteFrame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Children, Place } from './place.ts';
import { INK, type Rarity } from './style.ts';
import { Picture } from './surfaces.tsx';
import { Figures } from './text.tsx';

const ui = R.common.ui;

type Picture_ = AssetRoute<SpriteFrame>;

export interface RewardCellProps extends Place {
  /** Picture of the reward. Code can set the child "sp_icon" instead. */
  icon?: Picture_;
  amount?: string;
  rarity?: Rarity;
  size?: number;
  /** Shows the ring "nd_chosen". */
  chosen?: boolean;
  children?: Children;
}

/** A cell with a reward and its amount "lbl_num". */
export const RewardCell = (props: RewardCellProps): Element => {
  const { icon, amount, rarity = 'common', size = 110, chosen, children, ...place } = props;
  return (
    <Picture src={ui[`cell_${rarity}`]} w={size} h={size} {...place}>
      <Picture name="sp_icon" src={icon} w={size * 0.62} h={size * 0.62} y={size * 0.08} />
      <Figures
        name="lbl_num"
        text={amount}
        size={Math.max(18, size * 0.19)}
        y={size * -0.32}
        w={size}
        color={INK.white}
        edge={INK.main}
      />
      {chosen !== undefined && <Picture name="nd_chosen" src={ui.cell_chosen} w={size} h={size} active={chosen} />}
      {children}
    </Picture>
  );
};

/** A green check mark on something that the player already has. */
export const GotMark = ({ name = 'icon_get', ...place }: Place): Element => (
  <Picture name={name} src={ui.tag_leaf} w={28} h={28} {...place}>
    <Picture src={ui.sign_check} w={22} h={22} y={1} />
  </Picture>
);

/** A red dot for something new; with `count`, it shows a number ("lbl_count"). */
export const RedDot = ({ name = 'nd_redPoint', count, ...place }: Place & { count?: string }): Element =>
  count === undefined ? (
    <Picture name={name} src={ui.dot} w={22} h={22} {...place} />
  ) : (
    <Picture name={name} src={ui.dot_wide} w={count.length > 1 ? 18 + count.length * 9 : 28} h={28} {...place}>
      <Figures name="lbl_count" text={count} size={18} color={INK.white} />
    </Picture>
  );

/** A portrait "sp_head" in its frame "sp_frame". `size` is that of the portrait. */
export const Avatar = ({ face, size = 80, children, ...place }: AvatarProps): Element => (
  <node {...place} w={size} h={size}>
    <Picture name="sp_head" src={face} w={size} h={size} />
    <Picture name="sp_frame" src={ui.avatar_frame} w={size + 14} h={size + 14} />
    {children}
  </node>
);

interface AvatarProps extends Place {
  face?: Picture_;
  size?: number;
  children?: Children;
}
