/*
 * Tells the player that the population is too small for an action, and which building to go to for
 * more. The StaffUpperLimitDialog component on the root drives the texts, the building picture and
 * the button.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { StaffUpperLimitDialog } from '#client/src/manor/view_staff/StaffUpperLimitDialog.ts';

const { bubble_population, icon_limit } = R['manor-res'].map;

/**
 * The first line is a resizing container, so words, people icon and number stay centred as the
 * number changes. The limit mark is a child of the icon and moves with it, and it takes no slot in
 * the line. Give lbl_desc1 its text before judging the width, since it starts empty.
 */
export default prefab(() => (
  <node name="StaffUpperLimitDialog">
    <StaffUpperLimitDialog />
    <DialogFrame size="s" title="人口数量不足" w={600}>
      <node y={106} h={56}>
        <Layout resize="container" spacingX={8} />
        <Reading name="lbl_desc1" size={24} />
        <Picture name="icon_people" src={bubble_population} w={52} h={58.5}>
          <Picture name="max" src={icon_limit} w={26} h={26} x={18} y={-14} />
        </Picture>
        <Figures name="lbl_num" size={32} color={INK.gold} />
      </node>
      <Reading name="lbl_desc2" text="方可进行操作" size={24} y={62} />
      <Sheet w={520} h={110} y={-24}>
        <Picture name="icon_build" w={92} h={92} x={-200} />
        <Reading name="lbl_desc3" size={22} align="left" x={-138} w={380} h={34} />
      </Sheet>
      <TextButton name="btn_show" text="立即前往" y={-130} />
    </DialogFrame>
  </node>
));
