import { bind, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { SECOND_TAP } from '#client/framework/ui/UIDialog.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import { WarehouseID } from '#protocol/items.ts';
import BiReportMgr from '../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../framework/BI_report/BiReportName.ts';
import { buildingConfigTable } from '../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { InsufficientCashDialog } from '../../../../../view_warehouse/InsufficientCashDialog.ts';
import { SkipID, skipManager } from '../../../../skip/SkipManager.ts';
import { showMoreExperience } from '../../../../task/moreExperience.ts';
import {
  type BuildEntry,
  entriesOf,
  hasRedPoint,
  isOpen,
  lightsTab,
  ManorBuildingCat,
  PAINTED,
  roomFor,
  shortageOf,
  storedEntries,
} from './buildRules.ts';
import { ManorBuildSelectInfoListItem } from './ManorBuildSelectInfoListItem.ts';

declare global {
  interface ApcMembers {
    ManorBuildSelectView?: typeof ManorBuildSelectView;
  }
}

/** The tab of stored decorations. */
const STORED = -2;
const ALL = -1;
/** Id of the way to more experience that leads to the build menu. */
const TO_BUILD = 1;

interface Opening {
  /** A building category. */
  type?: number;
  /** Returns to the menu that opened this list. */
  back?: () => void;
}

/** The buildings of one category, at the lower edge of the map. */
export class ManorBuildSelectView extends UIPanel {
  static override PrefabRoute = R['manor-corePre'].map.mods.builder.view.ManorBuildSelectView;

  declare extra: Opening;
  static readonly hasRedPoint = hasRedPoint;

  /** The part of the map above the list. A tap on it closes the list. */
  @bind(Node) nd_mask!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_upgrade!: Node;
  @bind(Label) lbl_title!: Label;
  /** Tabs for the kinds of decorations. */
  @bind(Node) tabs!: Node;
  @bind(List) list!: List;
  /** Shown when the store is empty. */
  @bind(Node) nd_no!: Node;
  private category: number = ManorBuildingCat.Living;
  private entries: BuildEntry[] = [];
  private isStore = false;
  /** True right after opening, to ignore the second tap of a double tap. */
  private isFresh = true;

  private get opening(): Opening {
    return this.extra;
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_build_exposure);
    onTap(this.btn_close, this.leave, this);
    this.scheduleOnce(() => (this.isFresh = false), SECOND_TAP);
    NodeTool.onTouchEnd(this.nd_mask, () => this.isFresh || this.leave(), this);
    onTap(this.btn_upgrade, this.upgrade, this);
    this.switchCat(this.opening.type ?? ManorBuildingCat.Living);
  }

  /** Returns to the categories, or to the map. */
  private leave(): void {
    const { back } = this.opening;
    if (back) back();
    else farm.map?.view?.emm?.exitItemSelectMode();
    this.ui_director?.close(this);
  }

  /** Shows the ways to more experience. Building is one of them and opens its category here. */
  private upgrade(): void {
    void showMoreExperience((way, type) => {
      const kind = way === TO_BUILD ? buildingConfigTable.getBuildTypeByType(type) : undefined;
      if (kind !== undefined) this.switchCat(kind);
      else farm.map?.view?.emm?.exitItemSelectMode();
    });
  }

  switchCat(category: number): void {
    this.category = category;
    this.lbl_title.string = buildingConfigTable.getTypeNameByBuildType(category) ?? '';
    this.tabs.active = category === ManorBuildingCat.Decoration;
    if (this.tabs.active) this.markTabs();
    this.tabs.children[0]!.getComponent(Toggle)!.check();
    this.updateList(ALL);
  }

  /** Sets the red points of tabs with something to build. */
  private markTabs(): void {
    for (const tab of this.tabs.children) {
      const kind = Number(tab.getComponent(Toggle)!.handler?.data);
      const entries = kind === STORED ? [] : entriesOf(this.category, kind === ALL ? undefined : kind);
      tab.getChildByName('red_point')!.active = entries.some(lightsTab);
    }
  }

  onTab(_toggle: Toggle, subType: string): void {
    this.updateList(Number(subType));
  }

  updateList(subType: number): void {
    this.isStore = subType === STORED;
    this.entries = this.isStore ? storedEntries() : entriesOf(this.category, subType === ALL ? undefined : subType);
    this.list.numItems = this.entries.length;
    this.nd_no.active = this.entries.length === 0;
  }

  onListRender(card: Node, index: number): void {
    const entry = this.entries[index]!;
    card.getComponent(ManorBuildSelectInfoListItem)!.init(entry);
    onTap(card, () => this.choose(entry), this);
  }

  // ---- building

  private choose(entry: BuildEntry): void {
    const emm = farm.map?.view?.emm;
    const { type, secondarySubtype } = entry.row;
    if (!emm || this.isFresh || (entry.stored === 0 && (!isOpen(entry) || this.isRefused(entry)))) return;
    const editor = PAINTED[secondarySubtype];
    if (!editor) {
      void emm.enterItemPrepareMode(type);
      return;
    }
    emm.exitItemSelectMode();
    void emm.enterSelect(editor, true);
  }

  private isRefused(entry: BuildEntry): boolean {
    const shortage = shortageOf(entry);
    if (shortage === 'people')
      void skipManager.skip(SkipID.StaffUpperLimitDialog, { type: 0, count: entry.needPeople });
    if (shortage === 'room') void skipManager.skip(SkipID.StaffUpperLimitDialog, { type: 1, count: roomFor(entry) });
    if (shortage === 'money' || shortage === 'beans')
      tellShortage(shortage === 'money' ? WarehouseID.Money : WarehouseID.Bean);
    return shortage !== undefined;
  }
}

/** Tells the player that money is short. The way to the shop closes the build menu. */
export function tellShortage(currency: WarehouseID): void {
  const toShop = (): void => farm.map?.view?.emm?.exitItemSelectMode();
  InsufficientCashDialog.showUI(currency, toShop);
}

apc.defineVar('ManorBuildSelectView', ManorBuildSelectView);
