/*
 * Builds the lucky box dialog, with the box on the left and the reward, its label and the claim
 * button on the right. The controller receives the possible reward icons and two button icons as
 * arrays. The reward picture and the button's icon have no source here, so they have nothing to
 * show until one is set.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, INK, Note, Picture, TextButton } from '#client/kit/index.ts';
import { LuckyBoxDialog } from '#client/room/activity/luckyBox/LuckyBoxDialog.ts';

const { ui } = R.common;
const { lucky_box_lit } = R['activity-assets'].texture.prize;
const { prop } = R.common.public.texture;

/**
 * The casts to never let the asset routes pass as any property type, so the compiler does not
 * check these arrays. Their order matters wherever an icon is picked by index: 0 is the play sign
 * and 1 the share sign.
 */
export default prefab(() => (
  <node name="luckyBoxDialog">
    <LuckyBoxDialog
      rewardIconSprite={
        [
          prop.icon_beans05,
          prop.icon_record,
          prop.icon_scoreDouble,
          prop.icon_scoreProtected,
          prop.icon_superDouble,
          prop.icon_lookpoker,
        ] as never
      }
      btn_icon={[ui.sign_play, ui.sign_share] as never}
    />
    <DialogFrame title="幸运宝箱" size="m">
      <Picture src={ui.rays} x={-200} y={22} w={330} h={330} opacity={200} />
      <Picture src={lucky_box_lit} x={-200} y={18} w={240} h={240} />
      <Picture src={ui.sheet_amber} x={176} y={62} w={340} h={200} />
      <Picture name="rewardIcon" x={176} y={92} w={104} h={104} />
      <Heading name="reward_label" x={176} y={4} w={320} size={27} color={INK.gold} />
      <Note name="tips_label" x={176} y={-70} size={21} />
      <TextButton name="btn_get" text="免费领取" w={230} x={176} y={-142}>
        <Picture name="icon" x={-86} y={5} w={36} h={36} />
      </TextButton>
      <node name="hand" x={230} y={-180} active={false} />
    </DialogFrame>
  </node>
));
