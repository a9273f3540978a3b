/*
 * Lays out the free gift page, where a progress bar carries three round markers with rewards above
 * it. The component receives the reward prefab, two marker pictures and three bean pictures as
 * properties, while reward_area starts empty.
 */
import { prefab } from '#engine';
import { freeGiftDialog as FreeGiftDialog } from '#client/activity/freeGiftDialog/freeGiftDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, Note, Picture, Progress, Reading, RoundButton, TextButton, Well } from '#client/kit/index.ts';
import { ProgressBarAni } from '#client/src/framework/list/ProgressBarAni.ts';

const { ui, public: shared } = R.common;
const { freeGiftRewardItem } = R['activity-assets'].freeGiftDialog.prefeb;

const BAR = 506;
/**
 * The bar is centred on x 0, so its left end is at -506 / 2 = -253. Reward_area and nd_arr start
 * there, which makes a child's x a distance along the bar, from 0 to 506.
 */
const LEFT = -BAR / 2;

/**
 * The three markers are created at the same point with the first node_spf picture, so spreading
 * them along the bar is left to later positioning. Btn_cd is the inactive, disabled twin of
 * btn_get.
 */
export default prefab(() => (
  <node name="freeGiftDialog" w={790} h={490}>
    <FreeGiftDialog
      reward_item={freeGiftRewardItem}
      node_spf={[ui.round_wood, ui.round_amber]}
      reward_spf={[
        shared.texture.prop.icon_beans03,
        shared.texture.prop.icon_beans05,
        shared.texture.prop.icon_beans07,
      ]}
    />
    <RoundButton name="btn_rule" sign="help" size={52} x={362} y={212} />
    <Heading name="lbl_curProgress" size={34} y={204} color={INK.gain} />
    <Well w={700} h={250} y={52} />
    <node name="reward_area" x={LEFT} y={86} />
    <Progress name="signProgress" w={BAR} h={28} x={LEFT + BAR / 2} y={-38}>
      <node>
        <ProgressBarAni />
      </node>
    </Progress>
    <node name="nd_arr" x={LEFT} y={-38}>
      {[0, 1, 2].map(() => (
        <Picture src={ui.round_wood} w={40} h={42} />
      ))}
    </node>
    <Reading text="每次看广告提升9%-33%进度" size={21} y={-98} color={INK.soft} />
    <TextButton name="btn_get" text="提升进度" icon={ui.sign_play} size="l" w={290} y={-164} />
    <TextButton name="btn_cd" text="提升进度" icon={ui.sign_play} size="l" w={290} y={-164} disable active={false} />
    <Note name="lbl_cdTime" size={20} bold color={INK.gold} x={250} y={-160} />
    <Note name="lbl_leftCount" size={20} y={-224} />
  </node>
));
