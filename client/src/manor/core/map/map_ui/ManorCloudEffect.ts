import { Skeleton } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface ApcMembers {
    ManorCloudEffect?: typeof ManorCloudEffect;
  }
}

/** Clouds that cover the farm until its map stands, and then part. */
export class ManorCloudEffect extends XComponent {
  go(): void {
    const { node } = this;
    node.active = true;
    this.scheduleOnce(() => {
      const clouds = node.getComponent(Skeleton)!;
      clouds.setCompleteListener(() => (node.active = false));
      clouds.setAnimation(0, 'animation', false);
    }, 0);
  }
}

apc.defineVar('ManorCloudEffect', ManorCloudEffect);
