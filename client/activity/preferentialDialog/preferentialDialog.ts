import { bind, bindAll, instantiate, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { InvestmentGiftDialog } from '../investmentGift/InvestmentGiftDialog.ts';
import { LuckyContinuationDialog } from '../luckyContinuation/LuckyContinuationDialog.ts';
import { preferentialPropDialog } from '../preferentialPropDialog/preferentialPropDialog.ts';

declare global {
  interface Doors {
    PreferentialDialog?: typeof preferentialDialog;
  }
  interface HubEvents {
    /** The offer of special props has ended. */
    PREFERENTIAL_PROP_HIDE: [];
    /** Whether there are props left to buy today. */
    PREFERENTIAL_PROP_SHOW: [isLeft: boolean];
    PREFERENTIAL_PROP_FLYBOX_SHOW: [shows: boolean];
  }
}

enum Tab {
  none = -1,
  props,
  investment,
  streak,
}
const { InvestmentGiftDialog: invest, preferentialPropDialog: props, luckyContinuation } = R['activity-assets'];
/** The pages in the order of the tabs. */
const PAGES = [
  props.prefab.preferentialPropDialog,
  invest.prefab.InvestmentGiftDialog,
  luckyContinuation.prefab.luckyContinuationDialog2,
];
const REPORTS = ['特惠道具活动标签入口', '投资好礼每日', '好运连连图标'];

const NARROW = { width: 885, tabs: -391, page: 10 };
const WIDE = { width: 1098, tabs: -501, page: 10 };
/** The size of the frame for each page. */
const _pageUiNum = [NARROW, NARROW, WIDE];
/** How much larger the frame's picture is than the frame. */
const RIM = 20;

/** The offers hub: cheap offers, with a page for each. */
export class preferentialDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].preferentialDialog.prefab.preferentialDialog;

  declare extra: { index?: number } | null;
  override touchMask = false;
  @bind(Node) btn_close!: Node;
  @bind(Node, 'frame') nd_bg!: Node;
  @bind(Node) nd_page!: Node;
  @bind(Node) nd_tag!: Node;
  @bindAll(Toggle, 'nd_tag') tabs!: Toggle[];
  @bind(Node) nd_tips!: Node;
  curSelect = Tab.none;
  /** A draw is running, so tabs can't be changed. */
  lockClick = false;

  private get firstSelect(): Tab {
    if (SwitchControl.preferenPropOpen === 1) return Tab.props;
    return SwitchControl.invertOpen === 1 ? Tab.investment : SwitchControl.luckyContinuation ? Tab.streak : Tab.none;
  }

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
    this.retainer.on('PREFERENTIAL_PROP_HIDE', this.endProps, this);
    const isOpen = [
      SwitchControl.preferenPropOpen === 1,
      SwitchControl.invertOpen === 1,
      Boolean(SwitchControl.luckyContinuation),
    ];
    this.tabs.forEach((tab, index) => (tab.node.active = isOpen[index]!));
    const wanted = this.extra?.index ?? Tab.none;
    this.select(isOpen[wanted] ? wanted : this.firstSelect);
  }

  onTab(_tab: Toggle, index: string): void {
    playClickAudio();
    this.select(Number(index));
  }

  private select(tab: Tab): void {
    if (!this.lockClick && tab !== this.curSelect && tab !== Tab.none) {
      NodeTool.setActivity(this.nd_page.children[this.curSelect], false);
      this.curSelect = tab;
      BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_click, tipStr: [REPORTS[tab]] });
      this.layOut(tab);
      void this.showPage(tab);
    }
    const shown = this.tabs[this.curSelect];
    if (shown) shown.isChecked = true;
  }

  private layOut(tab: Tab): void {
    const { width, tabs, page } = _pageUiNum[tab]!;
    this.nd_bg.width = width + RIM;
    this.btn_close.x = width / 2 - 10;
    this.nd_tag.x = tabs;
    this.nd_page.x = page;
    this.nd_tips.active = tab === Tab.props;
  }

  private async showPage(tab: Tab): Promise<void> {
    const slot = this.nd_page.children[tab]!;
    slot.active = true;
    if (slot.children.length === 0) {
      const { value: prefab } = await waits.for(async () => await this.retainer.load(PAGES[tab]!));
      if (!this.isValid) return;
      if (!prefab) {
        toast.show('网络开小差了,请重试');
        if (this.curSelect === tab) this.curSelect = Tab.none;
        return;
      }
      // The page may have been opened again while it was loading.
      if (slot.children.length === 0) slot.addChild(instantiate(prefab));
      if (this.curSelect !== tab) return;
    }
    this.begin(slot.children[0]!);
  }

  /** Pages load their data each time they are shown. */
  private begin(page: Node): void {
    const invested = page.getComponent(InvestmentGiftDialog);
    const special = page.getComponent(preferentialPropDialog);
    const streak = page.getComponent(LuckyContinuationDialog);
    for (const one of [invested, special, streak]) if (one) one.isDialog = false;
    invested?.onOpen();
    special?.forPageOpen();
    void streak?.init(this);
  }

  private endProps(): void {
    this.tabs[Tab.props]!.node.active = false;
    if (this.curSelect !== Tab.props) return;
    if (this.firstSelect === Tab.none) NodeTool.setActivity(this.nd_page.children[Tab.props], false);
    else this.select(this.firstSelect);
  }

  private leave(): void {
    events.emit('PREFERENTIAL_PROP_FLYBOX_SHOW', true);
    this.onClickClose();
  }
}

apc.defineVar('PreferentialDialog', preferentialDialog);
