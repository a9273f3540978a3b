import type { Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { exists } from '../../common/exists.ts';
import { PageHost } from '../../common/pages/PageHost.ts';
import { isRed, RedDotId } from '../core/RedDot/RedDotManager.ts';
import { SkipID, skipManager, SkipSkinUiID } from '../core/skip/SkipManager.ts';
import { ROLE_PAGES, type RolePageComponent } from './ManorRoleHelper.ts';

const FARMER = 0;
const EARNINGS = 1;
const KNOWLEDGE = 2;

/** The farmer's dialog, with a page for each topic. */
export class ManorRoleDialog extends PageHost {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.role_dialog.ManorRoleDialog;

  declare extra: { index?: number; selectId?: number } | null;

  /** `index`: first page. `selectId`: a book, which opens the page of knowledge. */
  override onInit(): void {
    const { selectId, index = selectId ? KNOWLEDGE : 0 } = (this.extra ?? {}) as { index?: number; selectId?: number };
    this.openPages((at) => exists(ROLE_PAGES[at]!.prefab), index);
    const mark = (tab: number, isMarked: boolean): void =>
      NodeTool.setActivity(this.nd_tag[tab]!.node.getChildByName('red_point'), isMarked);
    this.echo(() => {
      const isFull = isRed(RedDotId.Harvest);
      mark(EARNINGS, isFull || farm.player?.manorHarvestInfo?.firstFree === 1);
    });
    this.echo(() => mark(FARMER, farm.player?.roleTitle.titleAllPoint ?? false));
  }

  protected override pageOf(index: number): AssetRoute<Prefab> {
    return ROLE_PAGES[index]!.prefab;
  }

  protected override fill(_index: number, page: RolePageComponent): void {
    if ('leave' in page) page.leave = () => this.isValid && this.onClickClose();
    page.init?.();
  }
}

skipManager.registerForUILayer(SkipID.ManorRoleDialog, ManorRoleDialog);
skipManager.registerForSkinsUi(SkipSkinUiID.Book, SkipID.ManorRoleDialog);
