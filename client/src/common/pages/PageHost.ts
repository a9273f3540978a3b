import { bind, bindAll, type Component, instantiate, Node, type Prefab, ScrollView, Toggle } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

const TAB_STEP = 82;
const NONE = -1;

/** Base class of dialogs with pages, laid out by `BookDialog`. A page loads when it is first shown, and then stays. */
export abstract class PageHost extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(ScrollView) sv_tag!: ScrollView;
  @bindAll(Toggle, 'nd_tag') nd_tag!: Toggle[];
  @bindAll(Node) nd_page!: Node[];
  @bind(Node) lbl_loading!: Node;

  protected selected = NONE;
  private readonly loading = new Set<number>();

  protected abstract pageOf(index: number): AssetRoute<Prefab> | null;
  /** Called each time a tab is selected. `page` is the first component on the page's root node. */
  protected abstract fill(index: number, page: Component): void;

  /** Hides tabs without a page and opens the first page. */
  protected openPages(isThere: (index: number) => boolean, wanted: number): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.nd_tag.forEach(({ node }, index) => (node.active = isThere(index)));
    const first = this.nd_tag[wanted]?.node.active ? wanted : 0;
    this.nd_tag[first]!.isChecked = true;
    void this.select(first);
  }

  override onOpen(): void {
    this.sv_tag.scrollToOffset({ x: 0, y: this.selected * TAB_STEP }, 0.1);
  }

  onTab(_toggle: Toggle, data: string): void {
    playClickAudio();
    void this.select(Number(data));
  }

  protected async select(index: number): Promise<void> {
    if (index === this.selected) return;
    this.selected = index;
    this.nd_page.forEach((holder, at) => (holder.active = at === index));
    this.lbl_loading.active = true;
    const isShown = await this.load(index);
    if (this.isValid && this.selected === index) this.lbl_loading.active = false;
    this.onShown(index, isShown);
  }

  protected onShown(_index: number, _isShown: boolean): void {}

  private async load(index: number): Promise<boolean> {
    const holder = this.nd_page[index]!;
    if (holder.children.length === 0) {
      if (this.loading.has(index)) return false;
      this.loading.add(index);
      const { value: prefab } = await this.retainer.load(this.pageOf(index)!);
      this.loading.delete(index);
      if (!this.isValid) return false;
      if (!prefab) {
        toast.show('网络开小差了,请重试');
        return false;
      }
      holder.addChild(instantiate(prefab));
    }
    this.fill(index, holder.children[0]!.components[0]!);
    return true;
  }
}
