import { instantiate } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

/** A box on a parachute that floats above the villagers and opens the offers, as long as there are any. */
export class OfferSky extends XComponent {
  override onLoad(): void {
    super.onLoad();
    this.retainer.on('PREFERENTIAL_PROP_FLYBOX_SHOW', () => void this.launch(), this);
  }

  override start(): void {
    void this.launch();
  }

  private async launch(): Promise<void> {
    const isOpen = SwitchControl.preferenOpen === 1 && !SwitchControl.isReviewed;
    if (isOpen && this.node.children.length === 0) {
      const { value: prefab } = await this.retainer.load(R['activity-assets'].preferentialDialog.prefab.flyBox);
      if (!prefab || !this.isValid) return;
      if (this.node.children.length === 0) this.node.addChild(instantiate(prefab));
    }
    const box = this.node.children[0];
    if (!box) return;
    box.active = isOpen;
    if (isOpen) box.getComponent(apc.PreferentialPropFlyBox!)!.show();
  }
}
