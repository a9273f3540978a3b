/*
 * Builds a rule book with a scrolling column of mode tabs at the left and the rules of a mode at
 * the right. Tabs and pages are both generated from MODE_RULES, so a new mode needs just a new
 * entry there.
 */
import { type Element, Layout, Mask, prefab, ScrollView } from '#engine';
import { MODE_RULES, type ModeRules } from '#client/activity/rulesDialog/modeRules.ts';
import { PatternRulesDialog } from '#client/activity/rulesDialog/PatternRulesDialog.ts';
import { DialogFrame, Heading, INK, LitTab, Reading, Sheet } from '#client/kit/index.ts';

const TAB = { w: 206 };
const PAGE = { w: 760, h: 470 };

/**
 * Content is anchored at its top and placed at y 235, half of the page height, so text starts at
 * the upper edge and grows downwards. The fragment makes each heading and text direct children of
 * the Layout, which stacks them in order.
 */
const Page = ({ sections }: ModeRules): Element => (
  <node {...PAGE} active={false}>
    <ScrollView vertical horizontal={false} />
    <node name="view" {...PAGE}>
      <Mask />
      <node name="content" y={PAGE.h / 2} w={PAGE.w} anchorY={1}>
        <Layout type="vertical" spacingY={8} padding={{ top: 6, bottom: 16 }} resize="container" />
        {sections.map(([heading, text]) => (
          <>
            <Heading text={heading} size={27} w={PAGE.w} align="left" anchorX={0.5} color={INK.gold} />
            <Reading text={text} size={22} w={PAGE.w} align="left" anchorX={0.5} />
          </>
        ))}
      </node>
    </node>
  </node>
);

/**
 * Tabs and pages carry no names or indexes here; they correspond by order alone, so both maps must
 * run over the same list. Every page starts inactive, and one has to be switched on.
 */
export default prefab(() => (
  <node name="PatternRulesDialog">
    <PatternRulesDialog />
    <DialogFrame title="玩法介绍" size="l">
      <node name="btn_sv" x={-411} y={-14} w={TAB.w} h={490}>
        <ScrollView vertical horizontal={false} />
        <node name="view" w={TAB.w} h={490}>
          <Mask />
          <node name="content" y={245} w={TAB.w} anchorY={1}>
            {/* The last one that shows is cut, so that everybody sees that there are more. */}
            <Layout type="vertical" spacingY={12} resize="container" />
            {MODE_RULES.map((mode) => (
              <LitTab side text={mode.name} />
            ))}
          </node>
        </node>
      </node>
      <Sheet w={810} h={496} x={108} y={-14} />
      <node name="rulesView" x={108} y={-14}>
        {MODE_RULES.map((mode) => (
          <Page {...mode} />
        ))}
      </node>
    </DialogFrame>
  </node>
));
