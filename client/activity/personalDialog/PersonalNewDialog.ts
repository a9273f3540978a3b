import { bind, bindAll, type Component, instantiate, Node, Prefab, ScrollView, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { exists } from '#client/src/common/exists.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

declare global {
  interface ApcMembers {
    PersonalNewDialog: typeof PersonalNewDialog;
    PageIndexType: typeof PageIndexType;
  }
}

export enum PageIndexType {
  UserInfo,
  GamePlayRecord,
  Achievement,
  /** A dialog of its own. */
  PromotionTitle,
  Earnings,
  Dress,
}

/** Whose centre it is, and what it shows first. */
export interface PersonalExtra {
  uid?: number | string;
  index?: PageIndexType;
  /** Seat in the card room. */
  roomsid?: number;
  /** Kind of clothes. */
  dressType?: number;
  /** 1: friend rooms. */
  recordMode?: 0 | 1;
  nameColorId?: number;
  skinId?: number;
  /** After each page: whether it is there. */
  openPageFinish?: (isShown: boolean) => void;
}

/** What the first component on the root of a page understands. */
interface Page extends Component {
  InitUI?(record: object): void;
  onOpen?(...args: unknown[]): void;
  Init?(data: unknown): void;
  init?(): void;
}

const { newPersonal } = R['activity-assets'].personalDialog.prefab;
const farm = R['manor-otherPre'];
const PREFABS = [
  newPersonal.userInfoPersonPage,
  R['activity-assets'].gameRecord.prefab.gameRecord,
  farm.intoRes(Prefab, 'view_achievement/view/AchievementDialog', 'AchievementManorPage'),
  null,
  farm.intoRes(Prefab, 'view_role/view/role_dialog/newUi', 'ManorRoleEarningsPage'),
  R['activity-assets'].dressUp.prefab.dressUpPage,
];
const TAB_STEP = 82;
const NONE = -1;

/** A player's own pages, or the profile of another player. */
export class PersonalNewDialog extends UIDialog {
  static override PrefabRoute = newPersonal.personalNewDialog;

  @bind(Node) btn_close!: Node;
  @bind(ScrollView) sv_tag!: ScrollView;
  @bindAll(Toggle, 'nd_tag') nd_tag!: Toggle[];
  @bindAll(Node) nd_page!: Node[];
  @bind(Node) lbl_loading!: Node;

  private selected = NONE;
  private uid = NONE;
  private readonly loading = new Set<PageIndexType>();

  private get record(): PersonalExtra {
    return (this.extra ?? {}) as PersonalExtra;
  }

  override onInit(): void {
    NodeTool.onClickEnd(this.btn_close, this.onClickClose, this);
    this.uid = Number(this.record.uid) || NONE;
    const isOwn = this.uid === apc.user.uid && SwitchControl.varsionShield !== 1;
    this.nd_tag.forEach(({ node }, index) => (node.active = index === 0 || (isOwn && isBuilt(index))));
    this.echo(() => this.showDots());
    const index = this.record.index ?? PageIndexType.UserInfo;
    const first = this.nd_tag[index]?.node.active ? index : PageIndexType.UserInfo;
    this.nd_tag[first]!.isChecked = true;
    void this.select(first);
  }

  override onOpen(): void {
    this.sv_tag.scrollToOffset({ x: 0, y: this.selected * TAB_STEP }, 0.1);
  }

  private showDots(): void {
    const { manor, RedDotId: ids, manorPlayer } = apc;
    const isRed = (id: number | undefined): boolean => id !== undefined && manor?.RedDotMgr?.get(id)?.state === 1;
    const dots: Partial<Record<PageIndexType, boolean>> = {
      [PageIndexType.Achievement]: isRed(ids?.Achievement),
      [PageIndexType.PromotionTitle]: isRed(ids?.Title),
      [PageIndexType.Earnings]: isRed(ids?.Harvest) || manorPlayer?.manorHarvestInfo?.firstFree === 1,
    };
    this.nd_tag.forEach(({ node }, index) =>
      NodeTool.setActivity(node.getChildByName('red_point'), dots[index as PageIndexType] ?? false),
    );
  }

  // ---- pages

  onTab(_toggle: Toggle, data: string): void {
    apc.modFun.playClickAudio();
    void this.select(Number(data));
  }

  private async select(index: PageIndexType): Promise<void> {
    if (index === this.selected) return;
    this.selected = index;
    this.nd_page.forEach((holder, at) => (holder.active = at === index));
    if (index === PageIndexType.PromotionTitle) {
      void ui.waitsOpen(apc.ManorPromotionTitleDialog);
      this.onClickClose();
      return;
    }
    this.lbl_loading.active = true;
    const isShown = await this.load(index);
    if (!isShown) console.error('page', PageIndexType[index], 'is not there');
    if (this.isValid && this.selected === index) this.lbl_loading.active = false;
    this.record.openPageFinish?.(isShown);
  }

  private async load(index: PageIndexType): Promise<boolean> {
    const holder = this.nd_page[index]!;
    if (holder.children.length === 0) {
      if (this.loading.has(index)) return false;
      this.loading.add(index);
      const { value: prefab } = await this.retainer.load(PREFABS[index]!);
      this.loading.delete(index);
      if (!this.isValid) return false;
      if (!prefab) {
        toast.show('网络开小差了,请重试');
        return false;
      }
      holder.addChild(instantiate(prefab));
    }
    this.fill(index, holder.children[0]!.components[0] as Page);
    return true;
  }

  private fill(index: PageIndexType, page: Page): void {
    const { roomsid: sid, nameColorId, skinId, recordMode, dressType } = this.record;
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
        page.onOpen?.(this.uid, dressType || NONE);
        BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_activityBtn, tipStr: ['装扮'] });
        break;
      default:
        page.init?.();
    }
  }

  private async fillAchievements(page: Page): Promise<void> {
    const data = await (apc.manor?.achievement as Achievements | undefined)?.getAchievementInfo?.();
    if (data && page.isValid) page.Init?.(data);
  }
}

interface Achievements {
  getAchievementInfo?(): Promise<unknown>;
}

const isBuilt = (index: PageIndexType): boolean =>
  exists(index === PageIndexType.PromotionTitle ? apc.ManorPromotionTitleDialog : PREFABS[index]);

apc.defineVar('PersonalNewDialog', PersonalNewDialog);
apc.defineVar('PageIndexType', PageIndexType);
