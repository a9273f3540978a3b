import { BlockInput, Skeleton } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { cloudScale } from '#client/framework/view/cloudScale.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { flyCoin2 } from '../../../../framework/view/flycoin/FlyCoinControl2.ts';

declare global {
  interface ApcMembers {
    ManorCloudEffect?: typeof ManorCloudEffect;
  }
  interface HubEvents {
    /** The clouds have opened and the farm is visible. */
    MANOR_CLOUDS_PARTED: [];
  }
}

/** The farm is visible and takes taps this long after the clouds begin to part. */
const OPEN_AFTER_SECONDS = 0.8;

/** Clouds that cover the farm while its map loads, and then part. */
export class ManorCloudEffect extends XComponent {
  private get clouds(): Skeleton {
    return this.node.getComponent(Skeleton)!;
  }

  override onLoad(): void {
    super.onLoad();
    const fit = (): void => void (this.node.scale = cloudScale());
    this.retainer.on(view.adapter.event.ON_RESIZED, fit, this);
    fit();
  }

  private readonly open = (): void => void (this.node.getComponent(BlockInput)!.enabled = false);

  /** Covers the map before another farm is shown. */
  cover(): void {
    this.unschedule(this.open);
    this.node.getComponent(BlockInput)!.enabled = true;
    flyCoin2.ui?.hideReprints();
    this.node.active = true;
    this.clouds.setCompleteListener(null);
    this.clouds.setAnimation(0, 'drift', true);
  }

  go(): void {
    const { node } = this;
    node.active = true;
    this.scheduleOnce(() => {
      this.clouds.setCompleteListener(() => {
        node.active = false;
        events.emit('MANOR_CLOUDS_PARTED');
      });
      this.clouds.setAnimation(0, 'part', false);
      this.scheduleOnce(this.open, OPEN_AFTER_SECONDS);
    }, 0);
  }
}

apc.defineVar('ManorCloudEffect', ManorCloudEffect);
