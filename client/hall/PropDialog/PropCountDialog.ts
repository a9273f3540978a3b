import { bind, Label, Node, Slider } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

/** Asks how many of a prop: by a slider and by steps of one. */
export abstract class PropCountDialog extends UIDialog {
  override touchMask = false;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_sub!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Slider) slider!: Slider;
  @bind(Label) lbl_count!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_icon!: Node;
  /** Units of which each gives several, perhaps. */
  count = 1;
  protected most = 1;
  /** Only so many at once, or several times as many. */
  protected unit = 1;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_add, () => this.step(1), this);
    onTap(this.btn_sub, () => this.step(-1), this);
    onTap(this.btn_sure, () => this.confirm(), this);
    this.setCount(this.unit);
  }

  protected abstract confirm(): void;
  /** Shows what so many are. */
  protected abstract fill(): void;

  onSlide({ progress }: Slider): void {
    this.setCount((Math.floor((this.most / this.unit - 1) * progress) + 1) * this.unit);
  }

  private step(by: 1 | -1): void {
    this.setCount(Math.min(this.most, Math.max(this.unit, this.count + by * this.unit)));
  }

  private setCount(count: number): void {
    this.count = count;
    this.slider.progress = count / this.most;
    this.fill();
  }
}
