import type { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { exists } from '../../common/exists.ts';
import { PageHost } from '../../common/pages/PageHost.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ROLE_PAGES, type RolePageComponent } from './ManorRoleHelper.ts';

const EARNINGS = 1;

/** All about the farmer. */
export class ManorRoleDialog extends PageHost {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.role_dialog.ManorRoleDialog;

  /** `index`: the page that is shown first. */
  override onInit(): void {
    const { index = 0 } = (this.extra ?? {}) as { index?: number };
    this.openPages((at) => exists(ROLE_PAGES[at]!.prefab), index);
    this.echo(() => {
      const isFull = apc.manor?.RedDotMgr.get(RedDotId.Harvest)?.state === 1;
      const dot = this.nd_tag[EARNINGS]!.node.getChildByName('red_point');
      NodeTool.setActivity(dot, isFull || apc.manorPlayer?.manorHarvestInfo?.firstFree === 1);
    });
  }

  protected override pageOf(index: number): AssetRoute<Prefab> {
    return ROLE_PAGES[index]!.prefab;
  }

  protected override fill(_index: number, page: RolePageComponent): void {
    page.init?.();
  }
}

skipManager.registerForUILayer(SkipID.ManorRoleDialog, ManorRoleDialog);
