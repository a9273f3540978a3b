import { bind, instantiate, Label, Node, type Prefab, Skeleton, SkeletonData, type Tween, tween } from '#engine';
import { R } from '../../core/common/reference/R.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { zIndex } from '../ui/UIZIndex.ts';
import { cloudScale } from '../view/cloudScale.ts';
import { XComponent } from '../x-component.ts';
import type { WaitView } from './wait-data.ts';

/** Distance by which icon and text move apart when a wait takes longer. */
const SPREAD = 40;

/**
 * The waiting view. It blocks touches at once, becomes visible after 0.1 s, and after 2 to 3 s shows a percentage. The
 * percentage is only an animation.
 */
export class WaitsView extends XComponent {
  @bind(Label) text!: Label;
  @bind(Node) view_bg!: Node;
  @bind(Node) view_icon!: Node;
  @bind(Node) view_default!: Node;
  /** Contains ring, icon and text. */
  @bind(Node) nd_sign!: Node;

  private show_tween!: Tween<Node>;
  private hide_tween!: Tween<Node>;
  private breath_tween!: Tween<Node>;
  private heartfelt_tween: Tween<Node> | null = null;
  private _text = '';
  private _cloud: Skeleton | null = null;
  private _isShowCloud = false;

  static create(prefab: Prefab): WaitsView {
    const node = instantiate(prefab);
    const view = node.getComponent(WaitsView)!;
    view.prepare();
    node.active = false;
    NodeTool.getCanvas()!.addChild(node);
    node.zIndex = zIndex.Waits;
    return view;
  }

  /** Call before the node is shown for the first time. */
  prepare(): void {
    const icon = this.view_icon;
    this.show_tween = tween(this.node).delay(0.1).to(0.1, { opacity: 255 });
    this.hide_tween = tween(this.node)
      .to(0.1, { opacity: 0 })
      .call((node) => (node.active = false));
    this.breath_tween = tween(icon)
      .set({ scale: 1 })
      .repeatForever(
        tween(icon)
          .delay(0.5)
          .to(0.5, { scale: 0.8 }, { easing: 'quartOut' })
          .to(1, { scale: 1 }, { easing: 'elasticOut' }),
      );
    this._cloud = this.view_default.getChildByName('cloud')?.getComponent(Skeleton) ?? null;
  }

  /** Shows the view; without options, hides it. If it is already visible, text and clouds stay. */
  show(options?: WaitView | null): void {
    if (!options) return this.hide();
    const leaving = this.hide_tween.running;
    if (this.node.active && !leaving) return;
    this.hide_tween.stop();
    if (!leaving) this.node.opacity = 0;
    this.node.active = true;
    this.show_tween.start();
    this.breath_tween.start();
    this.startHeartfelt();
    this._text = options.text ?? '';
    this.text.string = this._text;
    this._isShowCloud = Boolean(options.isChangeScene);
    if (this._isShowCloud) void this.showCloud();
    else if (this._cloud) this._cloud.node.active = false;
  }

  hide(): void {
    if (!this.node.active) return;
    if (this.node.opacity === 255) this.hide_tween.start();
    else if (!this.hide_tween.running) {
      this.node.opacity = 0;
      this.node.active = false;
    }
    this.show_tween.stop();
    this.breath_tween.stop();
    this.heartfelt_tween?.stop();
    this.text.string = `${this._text}...100%`;
  }

  private async showCloud(): Promise<void> {
    const loaded = await this.retainer.load(R['manor-res'].intoRes(SkeletonData, 'cloud/cloud'));
    if (!loaded.ok || !this._cloud?.isValid) return;
    this._cloud.data = loaded.value;
    this._cloud.node.scale = cloudScale();
    this._cloud.setAnimation(0, 'drift', true);
    this._cloud.node.active = this._isShowCloud;
  }

  /** Turns the ring. After a while, moves ring and icon up and shows the text with the percentage below them. */
  private startHeartfelt(): void {
    const { view_bg: ring, view_icon: icon, text } = this;
    ring.angle = 0;
    ring.y = 0;
    icon.y = 0;
    text.node.y = 0;
    text.node.opacity = 0;
    const counter = { value: 0 };
    const count = (): void => void (text.string = `${this._text}...${Math.floor(counter.value)}%`);
    const easing = 'quintOut';
    this.heartfelt_tween = tween(this.node)
      .parallel(
        tween(ring).repeatForever(tween(ring).by(1, { angle: -360 }, { easing: 'cubicOut' })),
        tween(this.node)
          .delay(2 + Math.random())
          .parallel(
            tween(ring).to(0.5, { y: SPREAD }, { easing }),
            tween(icon).to(0.5, { y: SPREAD }, { easing }),
            tween(text.node).to(0.5, { y: -SPREAD }, { easing }),
            tween(text.node).to(1, { opacity: 255 }, { easing }),
            tween(counter).to(10, { value: 100 }, { easing, onUpdate: count }),
          ),
      )
      .start();
  }
}
