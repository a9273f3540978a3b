import { stopTweens, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

const STEPS = [
  [0, -20],
  [0, 20],
  [-20, 0],
  [20, 0],
  [0, -5],
  [0, 5],
  [-5, 0],
  [5, 0],
  [0, 0],
] as const;
const STEP_SECONDS = 0.08;

/** Shakes the camera. */
export class VibrateScreen extends XComponent {
  play(): void {
    const camera = NodeTool.getCanvas()?.getChildByName('Main Camera');
    if (!camera) return;
    stopTweens(camera);
    camera.setPosition(0, 0);
    const shake = tween(camera);
    for (const [x, y] of STEPS) shake.to(STEP_SECONDS, { x, y });
    shake.start();
  }
}
