/*
 * Lays out the dialog for using gift items: a picture with name and owned amount, or three reward
 * choices, above a count that is set by a slider and by minus and plus buttons.
 */
import { Layout, prefab } from '#engine';
import { PropUseDialog } from '#client/hall/PropDialog/PropUseDialog.ts';
import {
  DialogFrame,
  Heading,
  Note,
  Picture,
  Reading,
  RewardCell,
  RoundButton,
  SliderBar,
  TextButton,
} from '#client/kit/index.ts';

/**
 * The nodes nd_box and nd_choices lie over the same area, so showing both at once would make them
 * overlap. The three cells of 148 and two gaps of 28 make a row 500 wide, which fits the frame's
 * 640.
 */
export default prefab(() => (
  <node name="PropUseDialog">
    <PropUseDialog />
    <DialogFrame title="使用礼包" w={640} h={500}>
      <node name="nd_box" y={88}>
        <Picture name="sp_icon" w={150} h={150} y={30} />
        <Heading name="lbl_name" y={-70} />
        <Note name="lbl_owned" y={-104} size={20} />
      </node>
      <node name="nd_choices" y={70}>
        <Layout resize="container" spacingX={28} />
        <RewardCell name="choice0" size={148} rarity="rare" chosen={false} />
        <RewardCell name="choice1" size={148} rarity="superb" chosen={false} />
        <RewardCell name="choice2" size={148} rarity="legend" chosen={false} />
      </node>
      <Reading name="lbl_count" y={-54} bold />
      <RoundButton name="btn_sub" sign="minus" x={-196} y={-104} size={50} />
      <SliderBar name="slider" w={280} on="onSlide" y={-104} />
      <RoundButton name="btn_add" sign="plus" x={196} y={-104} size={50} />
      <TextButton name="btn_sure" text="确 定" y={-186} />
    </DialogFrame>
  </node>
));
