/*
 * Builds the rules dialog of the wheel: the rule text on top and a table of names and odds below
 * it.
 */
import { prefab } from '#engine';
import { LuckyTurnplateRulesDialog } from '#client/hall/turnplate/LuckyTurnplateRulesDialog.ts';
import { DialogFrame, Figures, INK, Note, Reading, Well } from '#client/kit/index.ts';

/**
 * Number of table entries, laid out in two columns by parity: entry 0 is at (-330, 50), entry 1 at
 * (40, 50) and entry 7 at (40, 50 - 3 * 70 = -160). A ninth would fall at y -230, below the well's
 * edge at -204.
 */
const ROWS = 8;

export default prefab(() => (
  <node name="luckyTurnplateRulesDialog">
    <LuckyTurnplateRulesDialog />
    <DialogFrame title="活动规则" size="m">
      <Reading name="lbl_rules" align="left" x={-366} y={156} w={732} h={92} size={21} />
      <Well w={740} h={292} y={-58} />
      <node name="nd_odds">
        {Array.from({ length: ROWS }, (_, at) => (
          <node x={at % 2 === 0 ? -330 : 40} y={50 - Math.floor(at / 2) * 70}>
            <Note name="lbl_name" size={22} align="left" color={INK.main} />
            <Figures name="lbl_per" size={24} align="right" x={280} color={INK.gold} />
          </node>
        ))}
      </node>
    </DialogFrame>
  </node>
));
