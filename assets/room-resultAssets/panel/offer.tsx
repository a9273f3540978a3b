import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  IconButton,
  INK,
  Picture,
  PictureButton,
  Reading,
  Sheet,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { ui, public: shared } = R.common;
const { gift } = R['activity-assets'].texture;
const W = 714;

/** The reward for a video, in a short form for buttons. */
export const VideoWords = ({ text, size, y }: { text?: string; size: number; y: number }): Element => (
  <node y={y} h={34}>
    <Layout resize="container" spacingX={8} />
    <Picture src={ui.sign_play} w={size * 1.2} h={size * 1.2} />
    <ButtonText name="label_reward" text={text} size={size} edge={EDGE.coral} />
  </node>
);

/**
 * The reward for a video, with its picture. The text lights up for a while. The space to its left is needed for a panel that
 * slides in.
 */
export const Offer = (place: Place): Element => (
  <Sheet name="nd_offer" tone="jade" w={W} h={68} {...place}>
    <Picture name="sp_offer" src={shared.texture.prop.icon_beans04} w={58} h={58} x={-214} y={3} />
    <Reading name="lbl_offer" size={22} bold color={EDGE.jade} align="left" x={-176} w={286} h={34} />
    <Sheet tone="amber" w={298} h={62} x={-33} y={1} active={false}>
      <Reading name="label_reward_descibe" size={21} bold color={INK.gain} w={286} h={54} />
    </Sheet>
    <PictureButton name="btn_getprop" face={ui.btn_coral_s} down={ui.btn_coral_s_down} w={224} h={54} x={236} y={2}>
      <VideoWords size={25} y={3} />
    </PictureButton>
  </Sheet>
);

/** A prop that a hero's skill has won. */
export const SkillProp = (place: Place): Element => (
  <Picture name="node_prop" src={ui.shade} w={118} h={44} active={false} {...place}>
    <Picture name="node_icon" x={-30} />
    <Figures name="lab_num" size={20} color={INK.white} x={18} w={60} />
  </Picture>
);

export const WheelButton = (place: Place): Element => (
  <IconButton name="btn_getDoubling" icon={gift.wheel} caption="赢豆转盘" size={72} active={false} {...place} />
);
