/*
 * Builds the dialog for buying pass levels: reward previews on top, a slider with minus and plus
 * buttons for the number of levels, and a buy button with the cost. The previews come in two
 * arrangements. nd_two, visible at first, separates normal rewards from those that need the
 * advanced pass, while nd_one puts everything in a single list; they overlap, so only one may be
 * shown.
 */
import { type Element, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Heading,
  ListView,
  Picture,
  PictureButton,
  Reading,
  RoundButton,
  Sheet,
} from '#client/kit/index.ts';
import { ManorPassBuyLvDialog } from '#client/src/manor/view_pass/ManorPassBuyLvDialog.ts';

const { ui } = R.common;
/**
 * The path follows the folders of the two row prefabs, so moving or renaming those files changes
 * it.
 */
const { normalRewardItem, advancedRewardItem } = R['manor-otherPre'].view_pass.view.BuyLvDialog.item;

/**
 * A sideways reward strip whose cell is a separate prefab instead of inline children. `render` is
 * a plain string naming the handler, and `row` is cast to never, so the compiler checks neither.
 */
const Gains = ({ name, render, row, y }: { name: string; render: string; row: object; y: number }): Element => (
  <ListView name={name} w={730} h={104} y={y} gap={12} across render={render} row={row as never} />
);

/**
 * The bar has anchorX 0 and starts at -217, 3 inside the left end of the 440-wide groove at -220,
 * so widening it makes it grow to the right only. Handle comes after the bar and is drawn over it.
 */
export default prefab(() => (
  <node name="ManorPassBuyLvDialog">
    <ManorPassBuyLvDialog />
    <DialogFrame title="购买等级" w={820} h={600}>
      <Heading name="lbl_rewardTip" size={26} y={218} w={700} />
      <node name="nd_two">
        <Sheet w={760} h={122} y={132} />
        <Gains name="list_normal" render="onRenderNormalList" row={normalRewardItem} y={132} />
        <Sheet w={760} h={160} y={-20} tone="amber" />
        <Reading text="购买高级通行证可额外获得以下奖励" size={21} y={40} />
        <Gains name="list_advance" render="onRenderAdvanceList" row={advancedRewardItem} y={-36} />
      </node>
      <node name="nd_one" active={false}>
        <Sheet w={760} h={190} y={56} tone="amber" />
        <Gains name="list_all" render="onRenderAllList" row={advancedRewardItem} y={56} />
      </node>
      <RoundButton name="btn_minus" sign="minus" size={56} x={-300} y={-144} />
      <node name="slider_lv" w={440} h={22} y={-144}>
        <Sprite spriteFrame={ui.groove} />
        <Picture name="bar" src={ui.fill_amber} w={16} h={16} x={-217} anchorX={0} />
        <Picture name="Handle" src={ui.knob} w={42} h={42} />
      </node>
      <RoundButton name="btn_plus" sign="plus" size={56} x={300} y={-144} />
      <Reading name="lbl_buyTip" size={24} x={-170} y={-228} w={330} />
      <PictureButton name="btn_buy" face={ui.btn_amber_m} down={ui.btn_amber_m_down} w={220} h={72} x={170} y={-226}>
        <Picture name="sp_icon" w={40} h={40} x={-44} y={4} />
        <ButtonText name="lbl_cost" size={32} edge={EDGE.amber} align="left" x={-14} y={4} w={100} />
      </PictureButton>
    </DialogFrame>
  </node>
));
