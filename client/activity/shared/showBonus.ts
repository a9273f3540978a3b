import type { Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { Bonus } from '#client/protocol/webApi.ts';

const MEMBER = 1;
const NOBLE = 2;

/** The tags that tell how much more members and nobles get: at most one of them shows. */
export function showBonus(member: Node, noble: Node, add: Bonus | null | undefined): void {
  member.active = add?.type === MEMBER;
  noble.active = add?.type === NOBLE;
  if (!add) return;
  NodeTool.setLabel(member.getChildByName('lbl_name'), '会员');
  NodeTool.setLabel(noble.getChildByName('lbl_name'), add.level);
  for (const tag of [member, noble]) NodeTool.setLabel(tag.getChildByName('lbl_add'), `加量${add.rate / 100}%`);
}

/** A tap on a tag tells about memberships or ranks. `onLeave`: once that dialog is open. */
export function bindBonus(member: Node, noble: Node, onLeave: () => void): void {
  const lead = (open: () => Promise<unknown>) => async (): Promise<void> => {
    if (await open()) onLeave();
  };
  NodeTool.onClickEnd(member, lead(() => ui.waitsOpen(apc.PrivilegeCenterDialog)) as () => void);
  NodeTool.onClickEnd(noble, lead(() => ui.waitsOpen(apc.NobleDialog)) as () => void);
}
