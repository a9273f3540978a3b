/*
 * Lays out the long rules page for titles as one scrolling column of headings, paragraphs and
 * tables. The root holds the ScrollView, view clips, and content hangs from the top edge and is
 * stretched by its vertical layout. Some table columns have fixed text, while others are named and
 * start empty, to be filled from outside this tree.
 */
import { type Element, Layout, Mask, prefab, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { TileRulesPage } from '#client/hall/titleRules/TileRulesPage.ts';
import { Figures, INK, PAGE, Picture, Reading } from '#client/kit/index.ts';
import { Lines, PageHeading, Paragraph, Stripe, TableHead, TextTable } from '../../parts/table.tsx';

const { ui, title, public: shared } = R.common;
const { titleStage, titleHead } = shared.texture.titleStage;

const W = 930;
const ROW = 58;
/**
 * Together with ROW this gives nd_sproneTable a height of 39 * 58 = 2262, although a single
 * LevelRow is written inside it. Changing the row height changes both.
 */
const LEVELS = 39;
/**
 * The table head and LevelRow both read these positions, so the headings stay above their columns.
 */
const COLUMNS = { title: -280, imprints: 20, guard: 300 } as const;

/**
 * These lines are joined into one text block, so whatever fills the "right" column needs the same
 * eight lines in the same order to match. The length also sets the block height: 66 + 8 * 28 =
 * 290.
 */
const SCORES = ['压制', '打出三带', '加倍', '超级加倍', '打出顺子', '打出连对', '打出飞机', '打出炸弹'];

/**
 * The imprint icon and its number sit on either side of the column position 20, at -4 and 22. "no"
 * and "yes" share the guard column; "no" shows at first and "yes" starts hidden.
 */
const LevelRow = (): Element => (
  <node name="row" w={W} h={ROW}>
    <Stripe w={W - 12} h={ROW} />
    <Picture name="levelbg" src={titleStage.titleStage_00} x={COLUMNS.title}>
      <Picture name="name" src={titleHead.titleHead_00} y={1} />
    </Picture>
    <Picture src={title.imprint} x={COLUMNS.imprints - 24} w={36} h={36} />
    <Figures name="yinji" x={COLUMNS.imprints + 2} size={24} align="left" color={INK.gold} />
    <Reading name="no" text="无" x={COLUMNS.guard} size={21} color={INK.faint} />
    <Picture name="yes" src={title.imprint_guarded} x={COLUMNS.guard} w={40} h={40} active={false} />
  </node>
);

/**
 * The vertical layout stacks its children by their heights, so the plain nodes that put two things
 * side by side need an explicit h, or the next section would overlap them. Each half table is 450
 * wide at x -238 or 238, leaving 26 in the middle.
 */
export default prefab(() => (
  <node name="titleRuleArea" {...PAGE}>
    <TileRulesPage />
    <ScrollView vertical horizontal={false} />
    <node name="view" {...PAGE}>
      <Mask />
      <node name="content" y={PAGE.h / 2} w={PAGE.w} anchorY={1}>
        <Layout type="vertical" spacingY={12} padding={{ top: 10, bottom: 16 }} resize="container" />
        <PageHeading text="玩法介绍" w={W} />
        <Paragraph
          w={W}
          text="经典玩法获胜后，本局得分加上各项加成，成为头衔积分。积分达到当前头衔一枚印记所需的数量，即可获得一枚印记，多出的积分继续累计；集齐印记，头衔晋升一级。"
        />
        <node w={W} h={34}>
          <PageHeading text="计分来源" w={W} />
          <node x={238}>
            <PageHeading text="结算加成" w={450} />
          </node>
        </node>
        <node w={W} h={66 + SCORES.length * 28}>
          <TextTable
            name="nd_tabletfour"
            x={-238}
            w={450}
            lines={SCORES.length}
            columns={[
              ['行为', -110],
              ['分数', 110],
            ]}
          >
            <Lines text={SCORES.join('\n')} x={-110} />
            <Lines name="right" x={110} />
          </TextTable>
          <node x={238} y={84}>
            <TextTable
              w={450}
              lines={2}
              columns={[
                ['来源', -110],
                ['加成百分比', 110],
              ]}
            >
              <Lines text={'连胜数量\n头衔等级'} x={-110} />
              <Lines text={'5~10%\n0~100%'} x={110} />
            </TextTable>
            <Reading text="更多强力加成效果敬请期待" y={-92} size={20} color={INK.soft} />
            <Picture src={ui.sprout} y={-172} w={92} h={92} />
          </node>
        </node>
        <PageHeading text="头衔降级与头衔保护" w={W} />
        <Paragraph
          w={W}
          text="“侍郎”及以下的头衔，印记和积分都为0时受到保护，不会下降；高于“侍郎”的头衔，印记降到0后再失利，头衔下降一级。"
        />
        <TableHead
          w={W}
          columns={[
            ['头衔', COLUMNS.title],
            ['印记', COLUMNS.imprints],
            ['头衔保护', COLUMNS.guard],
          ]}
        />
        <node name="nd_sproneTable" w={W} h={LEVELS * ROW}>
          <Layout type="vertical" resize="container" />
          <LevelRow />
        </node>
        <PageHeading text="额外获得勋章奖励" w={W} />
        <Paragraph
          w={W}
          text="春天获胜额外获得一枚印记。本局倍数足够高时，获胜还可额外获得以下数量的印记。体力赛除外。"
        />
        <TextTable
          name="nd_tabletwo"
          w={W}
          lines={3}
          columns={[
            ['本局倍数', -220],
            ['本局胜利额外获得的印记数', 220],
          ]}
        >
          <Lines name="left" x={-220} w={360} />
          <Lines name="right" x={220} />
        </TextTable>
      </node>
    </node>
  </node>
));
