/*
 * Builds a dialog with two ways to gain points faster, a VIP bonus and a prop, from one card
 * template. The controller is imported under a capitalised name, since a lower-case JSX tag would
 * mean a built-in element.
 */
import { type Element, prefab, type SpriteFrame } from '#engine';
import { upPointsDialog as UpPointsDialog } from '#client/activity/upPointsDialog/upPointsDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { DialogFrame, Heading, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import type { ButtonTone } from '#client/kit/style.ts';

/**
 * The icon, name and button fields are node names, which must differ between the two cards to tell
 * them apart. The text and label fields are what the player reads.
 */
interface WayProps {
  x: number;
  icon: string;
  /**
   * Left out for the prop card. The spread then adds nothing, so the picture gets no src at all
   * instead of an undefined one.
   */
  src?: AssetRoute<SpriteFrame>;
  name: string;
  text: string;
  button: string;
  label: string;
  tone: ButtonTone;
}
const Way = ({ x, icon, src, name, text, button, label, tone }: WayProps): Element => (
  <Sheet w={250} h={230} x={x} y={-6}>
    <Picture name={icon} {...(src && { src })} w={84} h={84} y={54} />
    <Heading name={name} text={text} size={24} y={-18} w={230} />
    <TextButton name={button} text={label} tone={tone} size="s" y={-76} />
  </Sheet>
);

export default prefab(() => (
  <node name="upPointsDialog">
    <UpPointsDialog />
    <DialogFrame size="s" w={620} h={360} title="上分秘籍">
      <Way
        x={-140}
        icon="icon_vip"
        src={R.common.member.vip_gold}
        name="name_vip"
        text="VIP 加成 50%"
        button="btn_vip"
        label="知道了"
        tone="jade"
      />
      <Way x={140} icon="icon_prop" name="name_prop" text="" button="btn_prop" label="去购买" tone="amber" />
    </DialogFrame>
  </node>
));
