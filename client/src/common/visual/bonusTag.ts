import type { Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { Bonus } from '#client/protocol/webApi.ts';

const MEMBER = 1;

/** What members or nobles get on top, on the tag of their kind; the other one is hidden. `rate`: hundredths of a percent. */
export function showBonus(bonus: Bonus | null | undefined, member: Node, noble: Node): void {
  member.active = bonus?.type === MEMBER;
  noble.active = Boolean(bonus) && !member.active;
  if (!bonus) return;
  const tag = member.active ? member : noble;
  NodeTool.setLabel(tag.find('row/lbl_name'), member.active ? '会员' : bonus.level);
  NodeTool.setLabel(tag.find('row/lbl_add'), `加量${bonus.rate / 100}%`);
}
