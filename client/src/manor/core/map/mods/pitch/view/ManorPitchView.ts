import { Node, Sprite, stopTweens, tween } from '#engine';
import type { ManorBuildingViewBase } from '../../building/view/base/ManorBuildingViewBase.ts';

const LIGHT = 0xfff5b8;
/** How much wider the light is than the building. */
const EDGE = 12;

/** A light behind the chosen building, as it stands among the others. There is one on the map. */
export class ManorPitchView {
  private static light: Node | null = null;
  private static building: ManorBuildingViewBase | null = null;

  static show(building: ManorBuildingViewBase): void {
    this.hide();
    const { buildingView, buildingImage } = building;
    const frame = buildingImage.sprite?.spriteFrame;
    if (!frame) return;
    const light = new Node('pitch');
    light.setAnchor(0.5, 0);
    light.setSize(frame.width + EDGE, frame.height + EDGE);
    light.setPosition(buildingImage.x, buildingImage.y - EDGE / 2);
    light.scaleX = Math.sign(buildingImage.scaleX);
    light.color = LIGHT;
    light.addComponent(Sprite, { spriteFrame: frame, sizeMode: 'custom', look: 'silhouette' });
    buildingView.addChild(light, 0);
    const pulse = tween(light).to(0.5, { opacity: 110 }, { easing: 'sineOut' });
    tween(light)
      .repeatForever(pulse.to(0.5, { opacity: 255 }, { easing: 'sineOut' }))
      .start();
    for (const node of [light, buildingImage]) bounce(node);
    this.light = light;
    this.building = building;
  }

  static hide(): void {
    const { light, building } = this;
    this.light = this.building = null;
    light?.destroy();
    if (!building?.isValid) return;
    stopTweens(building.buildingImage);
    building.buildingImage.scaleY = 1;
  }
}

function bounce(node: Node): void {
  tween(node).to(0.165, { scaleY: 0.93 }).to(0.11, { scaleY: 1.05 }).to(0.275, { scaleY: 1 }).start();
}
