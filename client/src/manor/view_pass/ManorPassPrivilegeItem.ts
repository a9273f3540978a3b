import { bindAll, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { manorPassHelper, type PassPrivilege } from './ManorPassHelper.ts';
import type { ManorPassPrivilegePage } from './ManorPassPrivilegePage.ts';
import { effectOf, showPrivilege } from './page.ts';

const PICTURE_SIZE = 92;

/** Two privileges, one above the other. */
export class ManorPassPrivilegeItem extends XComponent {
  @bindAll(Node, 'nd_items') nd_itemArr!: Node[];

  init(privileges: readonly PassPrivilege[], page: ManorPassPrivilegePage): void {
    this.nd_itemArr.forEach((cell, at) => {
      const privilege = privileges[at];
      cell.active = privilege !== undefined;
      if (!privilege) return;
      const part = (name: string): Node => cell.getChildByName(name)!;
      const isHeld = privilege.unLockState === 1;
      const level = manorPassHelper.levelWith(privilege.privilegeId);
      NodeTool.setLabel(part('lbl_privilegeName'), privilege.effectName);
      NodeTool.setLabel(part('lbl_value'), effectOf(privilege.privilegeId));
      showPrivilege(part('nd_privilegeIcon'), privilege.privilegeId, PICTURE_SIZE, this.retainer);
      part('nd_privilegeBuyIcon').active = !isHeld;
      part('nd_got').active = isHeld;
      NodeTool.setLabel(part('lbl_privilegeUnLockTips'), isHeld ? '已解锁' : `${level}级解锁`);
      onTap(cell, () => page.explain(cell, privilege));
    });
  }
}
