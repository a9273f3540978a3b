import { Component } from '#engine';
import { apc } from '#client/framework/apc.ts';

/** A background that covers the window, whatever its shape. */
export class GameBgView extends Component {
  override start(): void {
    this.fit();
    apc.view.adapter.event.ON_RESIZED.on(this.fit, this);
  }

  private fit(): void {
    const { width, height } = apc.view.canvas_size_in_game;
    this.node.scale = Math.max(width / this.node.width, height / this.node.height);
    this.node.setPosition(0, 0);
  }

  override onDestroy(): void {
    apc.view.adapter.event.ON_RESIZED.offThisArg(this);
  }
}
