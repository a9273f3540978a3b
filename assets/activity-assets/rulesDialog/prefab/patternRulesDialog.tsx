import { type Element, Layout, Mask, prefab, ScrollView, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { MODE_RULES, type ModeRules } from '#client/activity/rulesDialog/modeRules.ts';
import { PatternRulesDialog } from '#client/activity/rulesDialog/PatternRulesDialog.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, DialogFrame, EDGE, Heading, INK, Picture, Reading, Sheet } from '#client/kit/index.ts';

const { ui } = R.common;
const TAB = { w: 206, h: 78 };
const PAGE = { w: 760, h: 470 };

const Tab = ({ name }: { name: string }): Element => (
  <node {...TAB}>
    <Sprite spriteFrame={ui.side_off} />
    <Button />
    <Picture name="select_bg" src={ui.side_on} {...TAB} active={false} />
    <ButtonText text={name} size={26} x={-8} y={3} edge={EDGE.dark} color={INK.white} />
  </node>
);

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

export default prefab(() => (
  <node name="PatternRulesDialog">
    <PatternRulesDialog />
    <DialogFrame title="玩法介绍" size="l">
      <node name="btn_sv" x={-411} y={-14} w={TAB.w} h={490}>
        <ScrollView vertical horizontal={false} />
        <node name="view" w={TAB.w} h={490}>
          <Mask />
          <node name="content" y={245} w={TAB.w} anchorY={1}>
            <Layout type="vertical" spacingY={4} resize="container" />
            {MODE_RULES.map((mode) => (
              <Tab name={mode.name} />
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
