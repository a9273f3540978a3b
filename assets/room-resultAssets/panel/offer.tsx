import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  EDGE,
  Figures,
  INK,
  Picture,
  PictureButton,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { ui, public: shared } = R.common;
const W = 600;

/** The reward that a video brings. Its words light up for a while. */
export const Offer = (place: Place): Element => (
  <Sheet name="nd_offer" tone="jade" w={W} h={68} {...place}>
    <Picture src={shared.texture.prop.icon_beans04} w={58} h={58} x={-264} y={3} />
    <Reading name="lbl_offer" size={22} bold color={EDGE.jade} align="left" x={-226} w={270} h={34} />
    <Sheet tone="amber" w={290} h={62} x={-92} y={1} active={false}>
      <Reading name="label_reward_descibe" size={21} bold color={INK.gain} w={266} h={54} />
    </Sheet>
    <PictureButton name="btn_getprop" face={ui.btn_coral_s} down={ui.btn_coral_s_down} w={232} h={54} x={176} y={2}>
      <Picture src={ui.sign_play} w={30} h={30} x={-77} y={3} />
      <ButtonText name="label_reward" size={25} edge={EDGE.coral} x={16} y={3} w={150} h={34} />
    </PictureButton>
  </Sheet>
);

/** A prop that the skills of the hand have won. */
export const SkillProp = (place: Place): Element => (
  <Picture name="node_prop" src={ui.shade} w={118} h={44} active={false} {...place}>
    <Picture name="node_icon" x={-30} />
    <Figures name="lab_num" size={20} color={INK.white} x={18} w={60} />
  </Picture>
);

export const WheelButton = (place: Place): Element => (
  <TextButton name="btn_getDoubling" text="赢豆转盘" tone="coral" size="s" w={150} active={false} {...place} />
);
