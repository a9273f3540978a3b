import { Component } from '#engine';
import { view } from '#client/framework/view/View.ts';

/** A background that covers the window at any aspect ratio. @outside */
export class GameBgView extends Component {
  override start(): void {
    this.fit();
    view.adapter.event.ON_RESIZED.on(this.fit, this);
  }

  private fit(): void {
    const { width, height } = view.canvas_size_in_game;
    this.node.scale = Math.max(width / this.node.width, height / this.node.height);
    this.node.setPosition(0, 0);
  }

  override onDestroy(): void {
    view.adapter.event.ON_RESIZED.offThisArg(this);
  }
}
