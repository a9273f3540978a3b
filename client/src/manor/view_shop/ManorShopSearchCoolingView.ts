import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { formatShowTime } from '#client/framework/shared/utils/times.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

/** Shows how long the merchant still rests. */
export class ManorShopSearchCoolingView extends UIDialog {
  static override PrefabRoute =
    R['manor-otherPre'].view_shop.view.ManorShopSearchCoolingView.ManorShopSearchCoolingView;

  declare extra: { findCDendTime: number };
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_time!: Label;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.schedule(this.tick, 1);
    this.tick();
  }

  private readonly tick = (): void => {
    const { findCDendTime } = this.extra;
    const left = Math.max(0, findCDendTime - farm.manor!.serverTime);
    this.lbl_time.string = formatShowTime(left * 1000);
    if (left > 0) return;
    this.unschedule(this.tick);
    this.onClickClose();
  };
}
