import { bind, instantiate, Label, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { starBlink, stopStarsBlink } from '#client/src/common/mod/functions/screens.ts';
import { GiftHub, PAGE_TITLES } from './GiftHub.ts';

declare global {
  interface ApcMembers {
    DailyGiftPageBox: typeof DailyGiftPageBox;
  }
}

interface PageOptions {
  bundleName: string;
  path: AssetRoute<Prefab>;
  /** The page's number, 1 to 9. */
  index: number;
}

/** One page of the daily gifts under its own title. */
export class DailyGiftPageBox extends GiftHub {
  static override PrefabRoute = R['activity-assets'].dailyGift.prefab.DailyGiftPageBox;

  declare extra: PageOptions | null;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_pageArea!: Node;
  @bind(Label, 'lbl_title') title!: Label;
  @bind(Node) starArea!: Node;
  starIsTween = false;

  override onInit(): void {
    super.onInit();
    onTap(this.btn_close, this.onClickClose, this);
    this.title.string = PAGE_TITLES[this.extra?.index ?? 0]!;
  }

  override onOpen(): void {
    this.startBlink();
    if (this.extra) void this.showPage(this.extra);
  }

  private startBlink(): void {
    if (this.starIsTween) return;
    this.starIsTween = true;
    starBlink(this.starArea, 0.4, { angle: -120, delay: 0.4 });
  }

  async showPage({ path, index }: PageOptions): Promise<void> {
    this.nd_pageArea.destroyAllChildren();
    const { value } = await waits.for(Promise.resolve(this.retainer.load(path)));
    if (!value) {
      toast.show('网络开小差了,请重试');
      return;
    }
    if (!this.isValid || !this.node.activeInHierarchy) return;
    const page = instantiate(value);
    this.nd_pageArea.addChild(page);
    this.startPage(index, page);
  }

  override onDisable(): void {
    this.starIsTween = false;
    stopStarsBlink(this.starArea);
  }
}

apc.defineVar('DailyGiftPageBox', DailyGiftPageBox);
