/*
 * Asks the player to confirm paying to rename the manor, with a tick box for not being asked again
 * during this login. The cost line is a resizing container, so text, amount and item picture stay
 * centred together when the amount gets longer.
 */
import { Layout, prefab } from '#engine';
import { CheckBox, Figures, Picture, Question, Reading } from '#client/kit/index.ts';
import { WarmTipsDialog } from '#client/src/manor/view_role/WarmTipsDialog.ts';

export default prefab(() => (
  <node name="WarmTipsDialog">
    <WarmTipsDialog />
    <Question>
      <node y={74} h={44}>
        <Layout resize="container" spacingX={8} />
        <Reading text="您确定消耗" size={26} />
        <Figures name="lbl_count" size={30} />
        <Picture name="sp_item" w={44} h={44} />
      </node>
      <Reading text="修改庄园名称吗?" size={26} y={26} w={400} />
      <CheckBox name="btn_toggle" text="本次登录不再提示" x={-90} y={-40} />
    </Question>
  </node>
));
