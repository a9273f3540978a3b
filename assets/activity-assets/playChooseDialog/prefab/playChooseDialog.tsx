/*
 * Dialog that lets the player choose between the old and the new way to play, each shown as a
 * large picture button.
 */
import { type Element, type SpriteFrame, prefab } from '#engine';
import { playChooseDialog as PlayChooseDialog } from '#client/activity/bonusGiftBagDialog/playChooseDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { DialogFrame, Heading, Picture, PictureButton } from '#client/kit/index.ts';

const { ui, doll } = R.common;

/**
 * The whole card is the button, so name is what the dialog code looks up for a click.
 */
const Play = (props: {
  name: string;
  text: string;
  face: AssetRoute<SpriteFrame>;
  who: AssetRoute<SpriteFrame>;
  x: number;
}): Element => (
  <PictureButton name={props.name} face={props.face} w={300} h={320} x={props.x} y={-16}>
    <Picture src={props.who} w={150} h={225} y={26} />
    <Heading text={props.text} size={34} y={-124} />
  </PictureButton>
);

/**
 * The component is imported under a capitalised alias because JSX reads a tag in lower case as a
 * built-in element. The two cards are 300 wide at x -166 and 166, which leaves 32 between them.
 */
export default prefab(() => (
  <node name="playChooseDialog">
    <PlayChooseDialog />
    <DialogFrame title="选择玩法" w={760} h={460}>
      <Play name="btn_old" text="老玩法" face={ui.sheet} who={doll.farmer_happy} x={-166} />
      <Play name="btn_new" text="新玩法" face={ui.sheet_amber} who={doll.landlord_happy} x={166} />
    </DialogFrame>
  </node>
));
