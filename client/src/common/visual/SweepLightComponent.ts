import { Component, Mask, Node, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { res } from '#client/framework/res/res-root.ts';

/** Position and width of the light, relative to the node's size and measured from its upper left corner. */
export class FlashLightUBO {
  lightColor = 0xffff00;
  lightCenterPoint = { x: 0.5, y: 0.5 };
  /** Degrees. */
  lightAngle = 45;
  lightWidth = 0.5;
  enableGradient = true;
  cropAlpha = true;
  enableFog = false;
}

const STEP_SECONDS = 0.03;
const AWAY = { x: -1, y: -1 };
const STRENGTH = 70;

/** A light that moves over its node again and again. @outside */
export class SweepLightComponent extends Component {
  maxTarget = 2;
  speed = 0.01;
  startX = 0;
  startY = 0;
  AutoStart = true;
  readonly _flashLightUBO = new FlashLightUBO();
  private light: Node | null = null;

  override onEnable(): void {
    if (this.AutoStart) this.playSweepLight();
  }

  override onDisable(): void {
    this.stopSweepLight();
  }

  playSweepLight(): void {
    this.unschedule(this.step);
    this.schedule(this.step, STEP_SECONDS);
  }

  stopSweepLight(): void {
    this.unschedule(this.step);
    this.shine(AWAY);
  }

  private readonly step = (): void => {
    const { x, y } = this._flashLightUBO.lightCenterPoint;
    const isOver = x >= this.maxTarget || y >= this.maxTarget;
    const from = isOver || x < 0 ? { x: this.startX, y: this.startY } : { x, y };
    this.shine({ x: from.x + this.speed, y: from.y + this.speed });
  };

  private shine(center: { x: number; y: number }): void {
    this._flashLightUBO.lightCenterPoint = center;
    if (center.x >= 0) this.light ??= this.makeLight();
    if (!this.light) return;
    const { width, height, anchorX, anchorY } = this.node;
    this.light.active = center.x >= 0;
    this.light.setPosition((center.x - anchorX) * width, (1 - center.y - anchorY) * height);
  }

  private makeLight(): Node {
    const { lightAngle, lightColor, lightWidth } = this._flashLightUBO;
    const { width, height } = this.node;
    if (!this.node.getComponent(Mask)) this.node.addComponent(Mask);
    const light = new Node('light');
    light.addComponent(Sprite).spriteFrame = res.get(R.common.ui.pixel);
    light.setSize((lightWidth * width) / 2, 2 * Math.hypot(width, height));
    Object.assign(light, { angle: lightAngle, color: lightColor, opacity: STRENGTH });
    this.node.addChild(light);
    return light;
  }
}
