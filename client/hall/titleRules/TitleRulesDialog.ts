import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { TabbedPages, type TabPage } from './TabbedPages.ts';
import { TitleRulesData } from './TileRulesData.ts';
import { TileRulesPage } from './TileRulesPage.ts';
import { TitleQuery } from './TitleQuery.ts';
import { TitleRewardPage } from './TitleRewardPage.ts';

declare global {
  interface Doors {
    TitleRulesDialog?: typeof TitleRulesDialog;
  }
}

const { titleRuleArea, titleReward, titleQuery } = R['activity-assets'].activityCenter.prefab;

/** The rules of season titles, with rewards and the calculation for the next season. */
export class TitleRulesDialog extends TabbedPages {
  static override PrefabRoute = R['activity-assets'].userInfoDialog.prefab.titleRulesDialog;

  declare extra: { openNum?: number } | null;

  protected override readonly pages: readonly TabPage[] = [
    { route: titleRuleArea, init: (page) => page.getComponent(TileRulesPage)!.init() },
    { route: titleReward, init: (page) => page.getComponent(TitleRewardPage)!.init() },
    { route: titleQuery, init: (page) => page.getComponent(TitleQuery)!.init(this.nd_main) },
  ];

  override onOpen(): void {
    this.openFirst(this.extra?.openNum);
  }

  /** The rules are requested again at the next opening. */
  override onClose(): void {
    super.onClose();
    TitleRulesData.isGeted = false;
  }
}

apc.defineVar('TitleRulesDialog', TitleRulesDialog);
