import { bind, bindAll, input, type Node, Node as NodeType, type Prefab } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { pageIn } from '#client/src/common/visual/pageHolder.ts';

export interface TabPage {
  route: AssetRoute<Prefab>;
  /** Runs each time the page is shown. */
  init: (page: Node) => unknown;
}

const NONE = -1;

/** The base of dialogs whose pages load when their tab is first opened. */
export abstract class TabbedPages extends UIDialog {
  @bind(NodeType) btn_close!: Node;
  @bindAll(NodeType) nd_btnList!: Node[];
  @bindAll(NodeType) nd_pageList!: Node[];
  selectedIndex = NONE;
  lastIndex = NONE;
  /** The tab to open first; -1 once it was opened. */
  firstOpenIndex = 0;

  protected abstract readonly pages: readonly TabPage[];
  protected readonly loadFailure: string = '网络开小差了，请重试';

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    for (const holder of this.nd_pageList) holder.active = false;
    this.nd_btnList.forEach((tab, index) => {
      this.light(index, false);
      onTap(tab, () => this.select(index, true), this);
    });
  }

  override onClose(): void {
    input.multiTouch = true;
  }

  protected openFirst(index: number | undefined): void {
    this.select(index ?? this.firstOpenIndex, false);
    if (index === undefined) this.firstOpenIndex = NONE;
  }

  private light(index: number, isOn: boolean): void {
    NodeTool.setActivity(this.nd_btnList[index]?.getChildByName('select_bg'), isOn);
  }

  select(index: number, withSound: boolean): void {
    if (withSound) playClickAudio();
    if (index !== this.selectedIndex) {
      this.lastIndex = this.selectedIndex;
      this.selectedIndex = index;
      this.light(this.lastIndex, false);
      NodeTool.setActivity(this.nd_pageList[this.lastIndex], false);
      this.light(index, true);
    }
    void this.showPage(index);
  }

  private async showPage(index: number): Promise<void> {
    const [holder, page] = [this.nd_pageList[index], this.pages[index]];
    if (!holder || !page) return;
    holder.active = true;
    const node = await pageIn(this, holder, page.route, this.loadFailure);
    if (node && this.selectedIndex === index) page.init(node);
  }
}
