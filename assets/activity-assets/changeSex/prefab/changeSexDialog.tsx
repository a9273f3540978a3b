/*
 * Lays out the dialog for changing sex, with two choice cells side by side above a cost note and
 * two buttons. Gender draws one cell from the face and sign it is given.
 */
import { type Element, prefab, type SpriteFrame } from '#engine';
import { ChangeSexDialog } from '#client/activity/changeSex/ChangeSexDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { DialogFrame, Heading, Note, Picture, RewardCell, TextButton } from '#client/kit/index.ts';

const { doll } = R.common;
const { profile } = R['activity-assets'].texture;

/**
 * The figure, the sign and the caption are children of the RewardCell, so they move with it. The
 * cell starts unchosen.
 */
const Gender = ({ text, face, sign, x }: GenderProps): Element => (
  <RewardCell size={190} x={x} chosen={false}>
    <Picture src={face} w={90} h={129} y={21} />
    <Picture src={sign} w={36} h={36} x={64} y={60} />
    <Heading text={text} size={24} y={-68} />
  </RewardCell>
);

interface GenderProps {
  text: string;
  face: AssetRoute<SpriteFrame>;
  sign: AssetRoute<SpriteFrame>;
  x: number;
}

/**
 * The two cells carry no names, so their order under nd_sexes, male first, is what tells them
 * apart. At -116 and 116 with a size of 190 they leave a gap of 42.
 */
export default prefab(() => (
  <node name="changeSexDialog">
    <ChangeSexDialog />
    <DialogFrame title="性别更改" w={620} h={460}>
      <node name="nd_sexes" y={50}>
        <Gender text="男" face={doll.farmer_happy} sign={profile.male} x={-116} />
        <Gender text="女" face={doll.farmgirl_happy} sign={profile.female} x={116} />
      </node>
      <Note text="更改后消耗1张性别变更卡" size={18} y={-70} />
      <TextButton name="btn_cancel" text="取 消" tone="wood" x={-124} y={-146} />
      <TextButton name="btn_sure" text="确 认" x={124} y={-146} />
    </DialogFrame>
  </node>
));
