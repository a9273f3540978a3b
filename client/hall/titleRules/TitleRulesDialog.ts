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

/** What the season titles are, what they bring, and what the next season makes of them. */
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

  /** The next opening asks for the rules again. */
  override onClose(): void {
    super.onClose();
    TitleRulesData.isGeted = false;
  }
}

apc.defineVar('TitleRulesDialog', TitleRulesDialog);
