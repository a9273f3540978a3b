import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import type { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import type { Feature } from './FeatureManager.ts';

const OPEN = 1;

/** A button for a feature that is open for a limited time. It shows the time left and hides at the end. */
export abstract class FeatureButton extends XComponent {
  abstract readonly featureOpenId: FeatureOpenID;
  /** Shows itself when the feature opens; if false, its parent calls `checkShow`. */
  isAuto = true;

  protected get feature(): Feature | undefined {
    return farm.manor?.featureMgr.moduleInfo.get(this.featureOpenId);
  }

  protected abstract onTap(): void;
  protected abstract showRedPoint(): void;

  override onLoad(): void {
    onTap(this.node, this.onTap, this);
    if (this.isAuto) {
      this.node.active = false;
      this.echo(() => void this.checkShow());
    }
    this.echo(() => this.showRedPoint());
  }

  checkShow(): boolean {
    const { feature } = this;
    if (SwitchControl.isReviewed || feature?.status !== OPEN || secondsLeft(feature) <= 0) return false;
    this.node.active = true;
    this.schedule(this.tick, 1);
    this.tick();
    return true;
  }

  private readonly tick = (): void => {
    const left = this.feature ? secondsLeft(this.feature) : 0;
    if (left > 0) NodeTool.setLabel(this.node.getChildByName('lbl_time'), secondeTime2DHMS(left));
    else this.close();
  };

  /** Removes the feature, so that no screen shows it any more. */
  private close(): void {
    this.unschedule(this.tick);
    this.node.active = false;
    farm.manor?.featureMgr.moduleInfo.delete(this.featureOpenId);
  }
}

const secondsLeft = ({ closeTime }: Feature): number => Number(closeTime ?? 0) - (farm.manor?.serverTime ?? 0);
