import { bind, instantiate, Label, Node, type Prefab, type Tween, tween } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { logger } from '#engine/log.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { zIndex } from '../ui/UIZIndex.ts';
import { waits } from '../waits/waits-root.ts';
import { XComponent } from '../x-component.ts';

const log = logger('framework');

export interface NetTipsOptions {
  text?: string | null;
  /** 1: reconnecting. 2: the player has to tap the retry button. */
  level?: number;
  /** Called by the retry button. */
  btnCb?: (() => unknown) | null;
}

/** Shows a spinner (first child) or a message with a retry button (second child). */
export class NetTipsView extends XComponent {
  @bind(Node) view_bg!: Node;
  @bind(Node) view_icon!: Node;
  @bind(Label) lbl_text!: Label;
  @bind(Node) btn_reconnect!: Node;

  private readonly _btnCbArr: (() => unknown)[] = [];
  private _isCalling = false;
  private _showLevel = 0;
  private _tween!: Tween<Node>;

  static create(prefab: Prefab): NetTipsView {
    const node = instantiate(prefab);
    const view = node.getComponent(NetTipsView)!;
    view.hide();
    NodeTool.getCanvas()!.addChild(node);
    node.zIndex = zIndex.Nettips;
    return view;
  }

  override onLoad(): void {
    const ring = this.view_bg;
    this._tween = tween(ring).repeatForever(tween(ring).by(1, { angle: -360 }, { easing: 'cubicOut' }));
    onTap(this.btn_reconnect, () => this.retry());
  }

  // The waiting view stands in the same place: hide its spinner, but let it keep blocking touches.
  override onEnable(): void {
    if (waits.view?.isValid) waits.view.nd_sign.active = false;
  }

  override onDisable(): void {
    if (waits.view?.isValid) waits.view.nd_sign.active = true;
  }

  show({ text, level = 1, btnCb }: NetTipsOptions): void {
    const [ring, message] = this.node.children;
    this.node.active = true;
    this.lbl_text.string = text ?? '';
    if (btnCb) this._btnCbArr.push(btnCb);
    if (level > this._showLevel) {
      message!.active = true;
      this.btn_reconnect.active = level > 1;
    } else {
      ring!.active = true;
      if (!this._tween.running) this._tween.start();
    }
    this._showLevel = level;
  }

  hide(): void {
    this.node.active = false;
    for (const child of this.node.children) child.active = false;
    this._tween?.stop();
    this._btnCbArr.length = 0;
    this._showLevel = 0;
  }

  /** Runs the queued callbacks in order. A second tap meanwhile hides the notice and ends the queue. */
  private async retry(): Promise<void> {
    try {
      if (this._isCalling) return;
      this._isCalling = true;
      try {
        for (let next = this._btnCbArr.shift(); next; next = this._btnCbArr.shift()) await next();
      } finally {
        this._isCalling = false;
      }
    } catch (error) {
      log.error(error);
    } finally {
      if (this.isValid) this.hide();
    }
  }
}
