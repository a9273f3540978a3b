import { Node, Sprite, stopTweens, tween, type Tween } from '#engine';
import type { ManorBuildingViewBase } from '../../building/view/base/ManorBuildingViewBase.ts';

const LIGHT = 0xfff5b8;
/** Extra width of the light compared to the building. */
const EDGE = 12;

/** The light behind the selected building. There is only one on the map. */
export class ManorPitchView {
  private static light: Node | null = null;
  /** The building's picture while it bounces, and the scale to restore afterwards. */
  private static bouncing: { image: Node; scale: number } | null = null;

  static show(building: ManorBuildingViewBase): void {
    this.hide();
    const { buildingView, buildingImage } = building;
    const frame = buildingImage.sprite?.spriteFrame;
    if (!frame) return;
    const light = new Node('pitch');
    light.setAnchor(0.5, 0);
    light.setSize(frame.width + EDGE, frame.height + EDGE);
    light.setPosition(buildingImage.x, buildingImage.y - EDGE / 2);
    light.scaleX = buildingImage.scaleX;
    light.color = LIGHT;
    light.addComponent(Sprite, { spriteFrame: frame, sizeMode: 'custom', look: 'silhouette' });
    buildingView.addChild(light, 0);
    const pulse = tween(light).to(0.5, { opacity: 110 }, { easing: 'sineOut' });
    tween(light)
      .repeatForever(pulse.to(0.5, { opacity: 255 }, { easing: 'sineOut' }))
      .start();
    const scale = buildingImage.scaleY;
    light.scaleY = scale;
    bounce(light).start();
    bounce(buildingImage)
      .call(() => (this.bouncing = null))
      .start();
    this.light = light;
    this.bouncing = { image: buildingImage, scale };
  }

  static hide(): void {
    const { light, bouncing } = this;
    this.light = this.bouncing = null;
    light?.destroy();
    if (!bouncing?.image.isValid) return;
    stopTweens(bouncing.image);
    bouncing.image.scaleY = bouncing.scale;
  }
}

function bounce(node: Node): Tween {
  const { scaleY } = node;
  return tween(node)
    .to(0.165, { scaleY: scaleY - 0.07 })
    .to(0.11, { scaleY: scaleY + 0.05 })
    .to(0.275, { scaleY });
}
