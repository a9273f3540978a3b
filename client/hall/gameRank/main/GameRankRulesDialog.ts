import { R } from '#client/core/common/reference/R.ts';
import { TabbedPages, type TabPage } from '../../titleRules/TabbedPages.ts';
import { TileRulesPage } from '../../titleRules/TileRulesPage.ts';
import { TitleQuery } from '../../titleRules/TitleQuery.ts';
import { GameRankRewardPage } from './GameRankRewardPage.ts';

const { titleRuleArea, titleQuery } = R['activity-assets'].activityCenter.prefab;
const { gameRankRewardPage } = R['gameRank-assets'].gameRankRulesDialog;

/** The rules of the title leaderboard: rewards, titles, and how the next season begins. */
export class GameRankRulesDialog extends TabbedPages {
  static override PrefabRoute = R['gameRank-assets'].gameRankRulesDialog.gameRankRulesDialog;

  protected override readonly loadFailure = '网络开小差了,请重试';
  protected override readonly pages: readonly TabPage[] = [
    { route: gameRankRewardPage, init: (page) => page.getComponent(GameRankRewardPage)!.init() },
    { route: titleRuleArea, init: (page) => page.getComponent(TileRulesPage)!.init() },
    { route: titleQuery, init: (page) => page.getComponent(TitleQuery)!.init(this.nd_main) },
  ];

  override onOpen(): void {
    this.openFirst(undefined);
  }
}
