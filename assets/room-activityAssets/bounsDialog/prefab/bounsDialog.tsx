/*
 * Offers two rewards side by side, to be claimed or given up. The pictures that depend on the case
 * go to BounsDialog as two lists, while the reward cells and the icon on btn_get start without
 * one.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { BounsDialog } from '#client/room/activity/bouns/BounsDialog.ts';

const { ui } = R.common;
const { prop } = R.common.public.texture;

/**
 * Both cells use the same names inside, so a search for icon_reward has to start from one cell.
 * The cells themselves differ by their order in rewardItem.
 */
const Reward = ({ x }: { x: number }): Element => (
  <node x={x}>
    <Picture src={ui.sheet_amber} w={190} h={176} />
    <Picture name="icon_reward" y={18} w={104} h={104} />
    <Figures name="reward_label02" text="0" size={29} color={INK.gold} y={-62} />
  </node>
);

/**
 * The entries of both lists have no keys, so their order matters: in icon_sprite 0 is the play
 * sign and 1 the share sign. The casts to never switch off the type check, so a wrong entry is not
 * reported here.
 */
export default prefab(() => (
  <node name="bounsDialog">
    <BounsDialog
      icon_sprite={[ui.sign_play, ui.sign_share] as never}
      icon_reward={[prop.icon_beans07, R.common.grade.star_bright, prop.icon_score] as never}
    />
    <DialogFrame title="免 输" size="m">
      <node name="rewardItem" y={72}>
        <Reward x={-110} />
        <Reward x={110} />
      </node>
      <Reading name="write_label" size={24} w={640} h={34} y={-60} />
      <TextButton name="btn_giveup" text="放 弃" tone="wood" w={210} x={-130} y={-142} />
      <TextButton name="btn_get" text="免费领取" w={230} x={130} y={-142}>
        <Picture name="icon" x={-86} y={5} w={36} h={36} />
      </TextButton>
    </DialogFrame>
  </node>
));
