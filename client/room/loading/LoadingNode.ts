import { bind, Component, Label, Node, stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';

declare global {
  interface Doors {
    loadingNode?: typeof LoadingNode;
  }
}

/** Shows the loading progress of a dialog on the button that opens it. */
export class LoadingNode extends Component {
  @bind(Label) modOnePg_label!: Label;
  @bind(Label) modTwoPg_label!: Label;
  @bind(Node) lightPoint!: Node;
  @bind(Node) mod1!: Node;
  @bind(Node) mod2!: Node;
  /** 1: a turning light; 2: text. */
  _mod = 1;

  init(mode: number): void {
    this._mod = mode;
    this.mod1.active = mode === 1;
    this.mod2.active = mode === 2;
  }

  startCb(): void {
    if (this.isValid && this._mod === 1) tween(this.lightPoint).by(1, { angle: 360 }).repeatForever().start();
  }

  loadingCb(done: number, total = 100): void {
    if (!this.isValid) return;
    const text = `${Math.floor((done / total) * 100)}%`;
    if (this._mod === 1) this.modOnePg_label.string = text;
    else this.modTwoPg_label.string = `资源加载中:${text}`;
  }

  endCb(): void {
    this.des();
  }

  des(): void {
    if (!this.isValid) return;
    stopTweens(this.lightPoint);
    this.node.destroy();
  }
}

apc.defineVar('loadingNode', LoadingNode);
