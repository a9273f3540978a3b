import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { Heading, Note, Picture } from '#client/kit/index.ts';
import { AchievementReach } from '#client/src/framework/view/achievementReach/AchievementReach.ts';

const { ui } = R.common;

export default prefab(() => (
  <node name="AchievementReach">
    <AchievementReach />
    <Picture name="AchievementReachItem" src={ui.sheet_amber} w={520} h={104} y={-500} active={false}>
      <Button tween_transition />
      <Picture src={ui.medallion} w={92} h={92} x={-196} />
      <Picture name="sp_icon" w={72} h={72} x={-196} />
      <Note text="达成成就" x={-132} y={33} align="left" />
      <Heading name="lbl_name" x={-132} y={5} align="left" w={360} />
      <node name="lay_star" x={-60} y={-25} h={26}>
        <Layout type="horizontal" spacingX={4} resize="container" />
        {Array.from({ length: 5 }, () => (
          <Picture w={26} h={26} />
        ))}
      </node>
    </Picture>
  </node>
));
