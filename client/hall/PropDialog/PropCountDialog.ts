import { bind, Label, Node, Slider } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

/** The base of dialogs that ask for a number of props, with a slider and buttons. */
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
  /** The number of units. Each may give several items. */
  count = 1;
  protected most = 1;
  /** The number can only be a multiple of this. */
  protected unit = 1;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_add, () => this.step(1), this);
    onTap(this.btn_sub, () => this.step(-1), this);
    onTap(this.btn_sure, () => this.confirm(), this);
    this.setCount(this.unit);
  }

  protected abstract confirm(): void;
  /** Shows the price or content for the current number. */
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
