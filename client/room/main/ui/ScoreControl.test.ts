import { expect, test } from 'vitest';
import { Label, type Node, RichText } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { model } from '../tableinfo/RData.ts';
import { TestTable } from '../testing.ts';
import { ScoreControl } from './ScoreControl.ts';

class Score extends TestTable {
  get panel(): ScoreControl {
    return this.node.getComponentInChildren(ScoreControl)!;
  }

  /** Texts of the hints above the badge. */
  get hints(): string[] {
    const { node_scoreTip, node_nScoreTip, up_tip, power_tip } = this.panel;
    return [node_scoreTip, node_nScoreTip, up_tip, power_tip].filter(({ active }) => active).map(textOf);
  }
}
const textOf = (node: Node): string => node.getComponentInChildren(Label)!.string;

test('adds a gain to the score after its message, and explains the score on a tap', async () => {
  const table = await Score.open();
  await table.until('S2C_START_GAME');
  const lacks = model.getTitleInfoByUid(user.uid!)!.lackScore;
  await table.run(2.5);
  expect(table.hints).toEqual([`还需${lacks}分即可获得印记`]);
  await table.run(2);
  model.changeScoreInfo = { type: 3, changeScore: 10, score: 35 };
  events.emit('S2C_UPDATE_SCORE');
  await table.run(1);
  expect([table.hints, table.panel.lab_score.string]).toEqual([['超级加倍 +10'], '0']);
  await table.run(1.5);
  expect([table.hints, table.panel.lab_score.string]).toEqual([[], '35']);

  table.stage.tap(table.panel.node_clickArea);
  await table.run(0.2);
  const lines = table.panel.node_details.getComponentsInChildren(RichText);
  expect(lines.map(({ string }) => string.replace(/<.*?>/g, ''))).toEqual([
    ...['压制', '加倍', '顺子', '连对', '飞机', '炸弹', '三带'].map((name) => expect.stringMatching(`^${name}  \\d+$`)),
    `距离获得印记还需 ${lacks} 分`,
  ]);
  table.stage.tap(table.panel.node_clickArea);
  await table.run(0.2);
  expect(table.panel.node_details.active).toBe(false);
});

test('shows what the imprint and the next heart need on a tap in the stamina challenge', async () => {
  const table = await Score.open();
  await table.until('S2C_START_GAME');
  await table.run(5);
  Object.assign(model, { isEyMode: true });
  ModData.eyInfo = { leftEy: 3, tScores: [20, 90], gameCount: [1, 3] } as never;
  table.panel.node_clickArea.active = false;
  table.panel.node_power_clickArea.parent!.active = true;
  events.emit('S2C_START_GAME', 0);
  await table.run(1);
  expect(table.hints).toEqual(['升印还差:70分']);
  await table.run(1.5);
  expect(table.hints).toEqual([]);
  table.stage.tap(table.panel.node_point_clickArea);
  await table.run(0.2);
  table.stage.tap(table.panel.node_power_clickArea);
  await table.run(0.2);
  expect(table.hints).toEqual(['再输2局扣除一颗体力']);
  table.stage.tap(table.panel.node_power_clickArea);
  await table.run(0.2);
  expect(table.hints).toEqual([]);
});
