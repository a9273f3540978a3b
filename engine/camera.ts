import { Component } from './component.ts';
import type { Vec2 } from './values.ts';

/** Sits on "Canvas/Main Camera". When its node moves, the whole picture moves the other way. */
export class Camera extends Component {
  /** The camera of the scene that is shown. */
  static main: Camera | null = null;

  override onLoad(): void {
    Camera.main = this;
  }

  override onDestroy(): void {
    if (Camera.main === this) Camera.main = null;
  }

  /** How far the picture is moved on the screen. */
  get offset(): Vec2 {
    return this.enabled ? { x: -this.node.x, y: -this.node.y } : { x: 0, y: 0 };
  }

  screenToWorld(point: Vec2): Vec2 {
    const { x, y } = this.offset;
    return { x: point.x - x, y: point.y - y };
  }

  worldToScreen(point: Vec2): Vec2 {
    const { x, y } = this.offset;
    return { x: point.x + x, y: point.y + y };
  }
}
