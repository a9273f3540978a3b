// Lists where the title score of a hand comes from.

import type { Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { rData } from '../../tableinfo/RData.ts';

const PARTS: Readonly<Record<number, string>> = {
  1: '压制得分: ',
  2: '加倍得分: ',
  4: '顺子得分: ',
  5: '连对得分: ',
  6: '飞机得分: ',
  7: '炸弹得分: ',
  8: '三带得分: ',
};
const SPRING = 7;
const MULTIPLE = 5;

function setLine(line: Node | undefined, text: string, isShown = true): void {
  NodeTool.setActivity(line, isShown);
  NodeTool.setLabel(line, text);
}

export function fillWinDetails({ children }: Node): void {
  const { scoreInfo, changeScore, changeImprint, bonusInfo, curLevelInfo } = rData.resultScoreInfo;
  const extra = (kind: number): number => bonusInfo.findLast(({ type }) => type === kind)?.percentage ?? 0;
  children.forEach((line, i) => {
    const part = scoreInfo[i];
    setLine(line, part ? (PARTS[part.type] ?? '') + part.score : '', part !== undefined);
  });
  const [spring, multiple] = [extra(SPRING), extra(MULTIPLE)];
  setLine(children.at(-5), `总分: ${changeScore}`);
  setLine(children.at(-4), `春天额外印记数: ${spring}`, spring > 0);
  setLine(children.at(-3), `倍数额外的印记数: ${multiple}`, multiple > 0);
  setLine(children.at(-2), `本局获得总印记数: ${changeImprint}`, changeImprint > 0);
  setLine(children.at(-1), `还差${curLevelInfo.needScore - curLevelInfo.score}分获得印记`);
}

export function fillLossDetails({ children }: Node): void {
  const { percentage: share, curLevelInfo } = rData.resultScoreInfo;
  const need = curLevelInfo.needScore;
  const lost = Math.floor((need * share) / 100);
  setLine(children.at(-2), `当前等级失败扣除${share}%印记所需分数`);
  setLine(
    children.at(-1),
    `当前等级一印记所需分数为${need}，失败后每局扣除${share}%，则失败后扣分为${need}x${share}%=${lost}`,
  );
}
