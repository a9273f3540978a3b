import type { Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';

/** A tap on a tag tells about memberships or ranks. `onLeave`: once that dialog is open. */
export function bindBonus(member: Node, noble: Node, onLeave: () => void): void {
  const lead = (open: () => Promise<unknown>) => async (): Promise<void> => {
    if (await open()) onLeave();
  };
  NodeTool.onClickEnd(member, lead(() => ui.waitsOpen(apc.PrivilegeCenterDialog)) as () => void);
  NodeTool.onClickEnd(noble, lead(() => ui.waitsOpen(apc.NobleDialog)) as () => void);
}
