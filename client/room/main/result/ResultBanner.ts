import { ui } from '#client/framework/ui/ui-root.ts';
import { resultControlBannerWithDialog } from '#client/src/common/mod/functions/reports.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { gridAd } from '#client/src/framework/sdk/ad/grid/grid-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import type { SettleFrame } from './SettleFrame.ts';

/** Banner ad below a result panel. It hides for dialogs and while the player looks at the table. */
export class ResultBanner {
  constructor(private readonly panel: SettleFrame) {
    gridAd.ins.hideAd();
    gridAd.showCondition.resultIsShow = true;
    const { retainer } = panel;
    retainer.on('CONTROL_RESULT_ADPATE_FOR_BANNER', (shown) => panel.fitBanner(shown), this);
    retainer.on(ui.event.layerOpened, () => this.follow(), this);
    retainer.on(ui.event.layerClosed, () => this.follow(), this);
  }

  private follow(): void {
    resultControlBannerWithDialog(ui.getLayers().length <= 1);
  }

  show(): void {
    if (SwitchControl.adverOpen.banner !== 1) return;
    const { panel } = this;
    const banner = bannerAd.ins.getAdIns('normal');
    banner.outListener.onShow = (shown) => {
      if (!panel.isValid || !panel.node.active) return;
      const isCovered =
        ui.getLayers().length > 1 &&
        !ui.getDialogs().some(({ constructor }) => (constructor as unknown) === ManorRewardDialog);
      if (isCovered) resultControlBannerWithDialog(false);
      panel.fitBanner(!isCovered && Boolean(shown));
    };
    banner.show();
  }

  hide(): void {
    bannerAd.ins.hideAllAd();
  }

  end(): void {
    gridAd.showCondition.resultIsShow = false;
    this.hide();
  }
}
