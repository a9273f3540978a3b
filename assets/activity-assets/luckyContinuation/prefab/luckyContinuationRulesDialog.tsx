/*
 * Lays out the draw rules: fixed lines at the top and a two-column table of rewards and odds
 * rendered through onRow.
 */
import { prefab } from '#engine';
import { LuckyContinuationRulesDialog } from '#client/activity/luckyContinuation/LuckyContinuationRulesDialog.ts';
import { DialogFrame, ListView, Note, Reading, Row, Well } from '#client/kit/index.ts';

const RULES = ['1、花费相对应的钻石即可参与夺宝', '2、本活动最终解释权归Tovrak斗地主项目所有', '3、抽奖概率公示：'];

/**
 * Rule lines step down by 32 from y 186, giving 186, 154 and 122. A fourth would land at 90, on
 * top of the column headings at 86. The headings and row labels share x -160 and 230, so move them
 * together.
 */
export default prefab(() => (
  <node name="luckyContinuationRulesDialog">
    <LuckyContinuationRulesDialog />
    <DialogFrame size="m" title="活动规则">
      {RULES.map((text, line) => (
        <Reading text={text} size={20} align="left" x={-360} y={186 - line * 32} />
      ))}
      <Note text="奖励" size={20} bold x={-160} y={86} />
      <Note text="概率" size={20} bold x={230} y={86} />
      <Well w={740} h={290} y={-78} />
      <ListView name="nd_listContent" render="onRow" w={720} h={270} y={-78} gap={2}>
        <node w={720} h={46}>
          <Row name="bg_item" w={720} h={46} />
          <Reading name="lbl_write01" size={20} x={-160} />
          <Reading name="lbl_write02" size={20} x={230} />
        </node>
      </ListView>
    </DialogFrame>
  </node>
));
