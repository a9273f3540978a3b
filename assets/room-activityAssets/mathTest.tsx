/*
 * Builds a test panel for card hints, with fields for the hand, the wild cards and the value to
 * beat, three buttons and a result area.
 */
import { prefab } from '#engine';
import { DialogFrame, Field, Reading, TextButton, Well } from '#client/kit/index.ts';
import { MathTest } from '#client/room/testCards/MathTest.ts';

/**
 * The result is anchored at its top left, so longer text grows downwards. It starts 15 units below
 * the well's top edge and 20 from its left.
 */
export default prefab(() => (
  <node name="MathTest">
    <MathTest />
    <DialogFrame title="提示测试" size="l">
      <Field name="editBox_math" w={560} hint="手牌: 31,32" x={-220} y={200} />
      <Field name="editBox_wild" w={170} hint="癞子: 3,5" x={165} y={200} />
      <Field name="editBox_tzz" w={220} hint="要大过的特征值" x={380} y={200} />
      <TextButton name="btn_tips" text="提示" size="s" x={-400} y={130} />
      <TextButton name="btn_math" text="连对" size="s" tone="jade" x={-230} y={130} />
      <TextButton name="btn_cardType" text="牌型库" size="s" tone="wood" x={400} y={130} />
      <Well w={1000} h={330} y={-80} />
      <Reading name="lbl_result" size={20} align="left" w={960} x={-480} y={70} anchorY={1} />
    </DialogFrame>
  </node>
));
