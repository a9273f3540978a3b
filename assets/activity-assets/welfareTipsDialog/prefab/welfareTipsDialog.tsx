/*
 * Builds the dialog that explains how to earn a reward by adding the game to favourites: three
 * step lines above a panel with the reward.
 */
import { prefab } from '#engine';
import { WelfareTipsDialog } from '#client/activity/welfare/WelfareTipsDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, Picture, Reading, Sheet } from '#client/kit/index.ts';

/**
 * The steps hang down from the top of their group at y 0, -58 and -116. Each is 54 high, so a
 * longer text has just 4 units before it meets the next line.
 */
export default prefab(() => (
  <node name="welfareTipsDialog">
    <WelfareTipsDialog />
    <DialogFrame title="收藏领福利" w={720} h={440}>
      <node name="nd_steps" y={104}>
        {[0, 1, 2].map((step) => (
          <Reading text="" size={23} align="left" x={-312} y={-step * 58} w={624} h={54} />
        ))}
      </node>
      <Sheet tone="amber" w={320} h={84} y={-122}>
        <Picture src={R.common.public.items[50]} w={56} h={56} x={-106} />
        <Figures name="lbl_reward" size={26} color={INK.gold} x={28} />
      </Sheet>
    </DialogFrame>
  </node>
));
