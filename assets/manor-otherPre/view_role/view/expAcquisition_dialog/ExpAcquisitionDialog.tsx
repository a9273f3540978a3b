/*
 * Lays out the dialog for turning items into knowledge experience: the current level and progress,
 * the item with its count, and a row for choosing how many to use.
 */
import { prefab } from '#engine';
import {
  DialogFrame,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  Progress,
  RoundButton,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ExpAcquisitionDialog } from '#client/src/manor/view_role/ExpAcquisitionDialog.ts';

/**
 * The figures of the progress bar are its child and so move with it. The amount row reads minus,
 * count, plus, maximum; the plus button ends at x 155 and the maximum button starts at 172, so
 * neither can grow much.
 */
export default prefab(() => (
  <node name="ExpAcquisitionDialog">
    <ExpAcquisitionDialog />
    <DialogFrame w={640} h={500} title="农业知识">
      <Note text="当前等级" size={22} bold align="right" x={-12} y={166} w={200} />
      <Heading name="lbl_lv1" size={36} align="left" x={8} y={167} />
      <Heading name="lbl_lvUp" size={30} align="left" x={60} y={167} color={INK.good} />
      <Progress name="pb_exp" w={460} h={32} y={116}>
        <Figures name="lbl_exp" size={19} />
      </Progress>
      <Well name="sp_border" w={124} h={124} y={20}>
        <Picture name="sp_icon" w={92} h={92} y={6} />
        <Figures name="lbl_itemCount" size={22} y={-46} color={INK.white} edge={INK.main} />
      </Well>
      <RoundButton name="btn_reduce" sign="minus" size={50} x={-130} y={-90} />
      <Heading name="lbl_useCount" size={36} y={-89} w={120} />
      <RoundButton name="btn_add" sign="plus" size={50} x={130} y={-90} />
      <TextButton name="btn_top" text="最大" tone="sky" size="s" w={100} x={222} y={-90} />
      <TextButton name="btn_cancel" text="取消" tone="wood" x={-124} y={-182} />
      <TextButton name="btn_sure" text="确定" x={124} y={-182} />
    </DialogFrame>
  </node>
));
