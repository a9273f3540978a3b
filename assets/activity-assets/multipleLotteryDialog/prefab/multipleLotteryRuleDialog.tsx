/*
 * Builds the lottery rule dialog, with the rules as fixed text on the left and a table of rewards
 * and odds on the right. The table is two separate columns of blank labels, to be filled at run
 * time.
 */
import { type Element, Layout, prefab } from '#engine';
import { multipleLotteryRuleDialog as MultipleLotteryRuleDialog } from '#client/activity/multipleLotteryDialog/multipleLotteryRuleDialog.ts';
import { DialogFrame, LongText, Reading, Sheet } from '#client/kit/index.ts';
import { TableHead } from '../../parts/table.tsx';

const RULES = `1、观看一次视频可以免费抽奖一次，每天一次，24:00重新计算。

2、倍数奖励按抽奖时持有的游戏豆计算，不包括保险箱中的游戏豆，最多计算200万游戏豆。

3、抽奖概率见右侧公示。`;
/**
 * Both columns use this count, so each reward label has an odds label at the same height.
 */
const ROWS = 14;

const Column = ({ name, x }: { name: string; x: number }): Element => (
  <node name={name} x={x} y={-26}>
    <Layout type="vertical" resize="container" spacingY={1} />
    {Array.from({ length: ROWS }, () => (
      <Reading size={19} />
    ))}
  </node>
);

/**
 * Column positions repeat the head's own offsets from 204: 204 - 90 = 114 and 204 + 100 = 304.
 * Moving the table means changing all of them together.
 */
export default prefab(() => (
  <node name="multipleLotteryRuleDialog">
    <MultipleLotteryRuleDialog />
    <DialogFrame title="活动规则" w={860} h={540}>
      <LongText text={RULES} w={380} h={420} size={22} x={-208} y={-20} />
      <Sheet w={400} h={436} x={204} y={-16} />
      <TableHead
        w={400}
        x={204}
        y={181}
        columns={[
          ['奖励', -90],
          ['概率', 100],
        ]}
      />
      <Column name="nd_reward" x={114} />
      <Column name="nd_random" x={304} />
    </DialogFrame>
  </node>
));
