import { type Component, Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { exists } from '#client/src/common/exists.ts';
import { PageHost } from '#client/src/common/pages/PageHost.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { isRed, RedDotId } from '#client/src/manor/core/RedDot/RedDotManager.ts';
import { logger } from '#engine/log.ts';

const log = logger('events');

declare global {
  interface Doors {
    PersonalNewDialog?: typeof PersonalNewDialog;
    PageIndexType?: typeof PageIndexType;
  }
}

/** Parameters: whose profile, and which page. */
export interface PersonalExtra {
  uid?: number | string | null;
  index?: PageIndexType;
  /** The player's seat at the table. */
  roomsid?: number;
  /** The kind of clothes to show, and the selected piece. */
  dressType?: number;
  dressId?: number;
  /** 1: friend rooms. */
  recordMode?: 0 | 1;
  nameColorId?: number;
  skinId?: number;
  /** Runs after a page has opened. `isShown` is false if it couldn't load. */
  openPageFinish?: (isShown: boolean) => void;
}

/** Methods of a page's root component. */
interface Page extends Component {
  InitUI?(record: object): void;
  onOpen?(...args: unknown[]): void;
  Init?(data: unknown): void;
  init?(): void;
}

const { newPersonal } = R['activity-assets'].personalDialog.prefab;
const screens = R['manor-otherPre'];
const PREFABS = [
  newPersonal.userInfoPersonPage,
  R['activity-assets'].gameRecord.prefab.gameRecord,
  screens.intoRes(Prefab, 'view_achievement/view/AchievementDialog', 'AchievementManorPage'),
  null,
  screens.intoRes(Prefab, 'view_role/view/role_dialog/newUi', 'ManorRoleEarningsPage'),
  R['activity-assets'].dressUp.prefab.dressUpPage,
];
const NOBODY = -1;

/** The personal centre: the player's own pages, or another player's profile. */
export class PersonalNewDialog extends PageHost {
  static override PrefabRoute = newPersonal.personalNewDialog;

  declare extra: PersonalExtra | null;
  private uid = NOBODY;

  private get record(): PersonalExtra {
    return (this.extra ?? {}) as PersonalExtra;
  }

  override onInit(): void {
    this.uid = Number(this.record.uid) || NOBODY;
    const isOwn = this.uid === user.uid && !SwitchControl.isReviewed;
    this.openPages((index) => index === 0 || (isOwn && isBuilt(index)), this.record.index ?? PageIndexType.UserInfo);
    this.echo(() => this.showDots());
  }

  private showDots(): void {
    const dots: Partial<Record<PageIndexType, boolean>> = {
      [PageIndexType.Achievement]: isRed(RedDotId.Achievement),
      [PageIndexType.PromotionTitle]: isRed(RedDotId.Title),
      [PageIndexType.Earnings]: isRed(RedDotId.Harvest) || farm.player?.manorHarvestInfo?.firstFree === 1,
    };
    this.nd_tag.forEach(({ node }, index) =>
      NodeTool.setActivity(node.getChildByName('red_point'), dots[index as PageIndexType] ?? false),
    );
  }

  // ---- pages

  protected override async select(index: PageIndexType): Promise<void> {
    if (index !== PageIndexType.PromotionTitle) return super.select(index);
    void ui.waitsOpen(apc.ManorPromotionTitleDialog);
    this.onClickClose();
  }

  protected override pageOf(index: PageIndexType): AssetRoute<Prefab> | null {
    return PREFABS[index]!;
  }

  protected override onShown(index: number, isShown: boolean): void {
    if (!isShown && this.isValid) log.error('page', PageIndexType[index], 'is not there');
    this.record.openPageFinish?.(isShown);
  }

  protected override fill(index: PageIndexType, page: Page): void {
    const { roomsid: sid, nameColorId, skinId, recordMode, dressType, dressId } = this.record;
    switch (index) {
      case PageIndexType.UserInfo:
        page.InitUI?.({ uid: this.uid, sid, nameColorId, skinId });
        break;
      case PageIndexType.GamePlayRecord:
        page.onOpen?.(recordMode);
        break;
      case PageIndexType.Achievement:
        void this.fillAchievements(page);
        break;
      case PageIndexType.Dress:
        page.onOpen?.(this.uid, dressType || NOBODY, dressId);
        BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_activityBtn, tipStr: ['装扮'] });
        break;
      default:
        page.init?.();
    }
  }

  private async fillAchievements(page: Page): Promise<void> {
    const data = await farm.manor?.achievement.getAchievementInfo();
    if (data && page.isValid) page.Init?.(data);
  }
}

const isBuilt = (index: PageIndexType): boolean => index === PageIndexType.PromotionTitle || exists(PREFABS[index]);

apc.defineVar('PersonalNewDialog', PersonalNewDialog);
apc.defineVar('PageIndexType', PageIndexType);
