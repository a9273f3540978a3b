/*
 * Lays out a test panel for card types: fields and buttons at the top, a list of samples at the
 * left and a log at the right. nd_kinds holds a button for each entry of KINDS; it starts hidden
 * and comes last, so that it lies above both lists when shown. KINDS comes from the component's
 * own module, so the buttons and the logic work from the same list.
 */
import { prefab } from '#engine';
import {
  CheckBox,
  DialogFrame,
  Field,
  ListView,
  Note,
  Reading,
  Row,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { CardTypePanel, KINDS } from '#client/room/testCards/CardTypePanel.ts';

/**
 * Buttons in a row of nd_kinds. The 2 in the formula for x is the middle one of five columns, so
 * another number here needs another centre there.
 */
const COLUMNS = 5;

/**
 * The kind at index 7 gets column 2 and row 1, which is x 0 and y 0. Columns lie 165 apart, which
 * leaves 15 between buttons of 150. Rows lie at 70, 0 and -70; a fourth at -140 would leave the
 * sheet, which ends at -115, so there is room for 15 kinds. The buttons have no names, so their
 * order, the same as in KINDS, tells them apart.
 */
export default prefab(() => (
  <node name="CardTypePanel">
    <CardTypePanel />
    <DialogFrame title="牌型测试" size="l">
      <Field name="ed_cards" w={430} hint="手牌: 31,32" x={-290} y={200} />
      <Field name="ed_wild" w={170} hint="癞子: 3,5" x={25} y={200} />
      <Field name="ed_type" w={130} hint="牌型" x={190} y={200} />
      <TextButton name="btn_feature" text="计算" size="s" tone="jade" w={110} x={325} y={200} />
      <TextButton name="btn_tips" text="提示" size="s" tone="sky" w={110} x={450} y={200} />
      <TextButton name="btn_kind" text="牌型选择" size="s" tone="wood" w={170} x={-420} y={130} />
      <TextButton name="btn_all" text="全选" size="s" tone="wood" w={110} x={-265} y={130} />
      <Note name="lbl_count" size={20} x={-130} y={130} />
      <TextButton name="btn_set" text="设置" size="s" tone="wood" w={110} x={200} y={130} />
      <TextButton name="btn_clear" text="清空" size="s" tone="wood" w={110} x={325} y={130} />
      <TextButton name="btn_compute" text="比较" size="s" w={110} x={450} y={130} />
      <ListView name="samples" w={500} h={330} x={-255} y={-80} render="onSample">
        <Row w={490} h={70}>
          <CheckBox x={-215} />
          <Reading name="lbl_card" size={20} align="left" x={-185} y={14} w={420} h={26} />
          <Reading name="lbl_wild" size={20} align="left" x={-185} y={-14} w={420} h={26} />
        </Row>
      </ListView>
      <Well w={500} h={340} x={260} y={-80} />
      <ListView name="log" w={480} h={320} x={260} y={-80} render="onLine">
        <Reading size={20} w={470} h={28} align="left" />
      </ListView>
      <Sheet name="nd_kinds" w={860} h={230} y={-20} active={false}>
        {KINDS.map(([, text], i) => (
          <TextButton
            text={text}
            size="s"
            tone="jade"
            w={150}
            x={((i % COLUMNS) - 2) * 165}
            y={70 - Math.floor(i / COLUMNS) * 70}
          />
        ))}
      </Sheet>
    </DialogFrame>
  </node>
));
