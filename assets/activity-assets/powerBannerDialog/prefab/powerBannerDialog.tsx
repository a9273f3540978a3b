/*
 * Lays out a banner that invites the player to a stamina match, with fixed texts and pictures, an
 * enter button and a box for not showing the banner again.
 */
import { prefab } from '#engine';
import { PowerBannerDialog } from '#client/activity/powerBannerDialog/PowerBannerDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Picture, Reading, TextButton } from '#client/kit/index.ts';

const { ui, public: shared, title, doll } = R.common;

/**
 * The tick named select is a child of btn_select and starts active, so the box is shown ticked
 * until code hides it. The surrounding select_click_area is 260 by 54, which covers the caption as
 * well as the 38-wide box and gives a larger target than the box alone.
 */
export default prefab(() => (
  <node name="PowerBannerDialog">
    <PowerBannerDialog />
    <DialogFrame size="m" title="体力赛">
      <Picture src={ui.rays} w={400} h={400} x={-220} y={10} opacity={150} />
      <Picture src={doll.farmer_happy} w={220} h={330} x={-236} y={4} />
      <Reading text="1点体力，一轮挑战" size={34} bold x={140} y={110} />
      <Reading text="赢够分数，头衔升一枚印记！" size={24} x={140} y={58} />
      <Picture src={shared.items[99]} w={84} h={84} x={80} y={-16} />
      <Picture src={title.imprint} w={84} h={84} x={200} y={-16} />
      <TextButton name="btn_enter" text="去挑战" size="l" x={140} y={-116} />
      <node name="select_click_area" w={260} h={54} x={140} y={-192}>
        <Picture name="btn_select" src={ui.check_off} w={38} h={38} x={-96}>
          <Picture name="select" src={ui.check_on} w={38} h={38} />
        </Picture>
        <Reading text="今后不再弹出" size={21} x={18} />
      </node>
    </DialogFrame>
  </node>
));
