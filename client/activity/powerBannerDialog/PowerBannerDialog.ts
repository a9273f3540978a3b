import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';

declare global {
  interface ApcMembers {
    PowerBannerDialog: typeof PowerBannerDialog;
  }
  interface HubEvents {
    CLICK_POWER_BANNER: [];
  }
}

/** Introduces the stamina challenge. */
export class PowerBannerDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].powerBannerDialog.prefab.powerBannerDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_enter!: Node;
  @bind(Node) select_click_area!: Node;
  /** The check mark of "don't show again". */
  @bind(Node, 'btn_select/select') select!: Node;

  override onInit(): void {
    this.select.active = false;
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_enter, this.enter, this);
    onTap(this.select_click_area, () => (this.select.active = !this.select.active), this);
  }

  private enter(): void {
    storage.set('isSelectPowerBanner', 1);
    events.emit('CLICK_POWER_BANNER');
    this.leave();
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.power_click, tipStr: ['体力赛banner入口'] });
  }

  private leave(): void {
    if (this.select.active) storage.set('isSelectPowerBanner', 1);
    else storage.set('powerBannerCloseCount', Number(storage.get('powerBannerCloseCount') ?? 0) + 1);
    this.ui_director?.close(this);
  }
}

apc.defineVar('PowerBannerDialog', PowerBannerDialog);
