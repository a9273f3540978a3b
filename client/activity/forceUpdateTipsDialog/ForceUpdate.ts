import { bind, game, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { android, ios } from '#client/src/framework/app/shell.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { isIOS } from '#client/src/framework/sdk/base/utils/guard.ts';

interface Update {
  updateData: { url: string; filesize: number | string; force: number | string };
  cancelCb?: () => void;
}
const TAPPED = 3;
const FORCED = 1;

/** Asks the player to install a new version of the app. Some versions can't be skipped. */
export class ForceUpdate extends UIDialog {
  static override PrefabRoute = R['activity-assets'].forceUpdateTipsDialog.forceUpdateTipsDialog;

  declare extra: Update;
  /** The login waits for the answer, so a tap outside doesn't close it. */
  override touchMask = false;
  @bind(Node) btn_sure!: Node;
  @bind(Node) btn_canel!: Node;

  private get offer(): Update {
    return this.extra;
  }

  override onInit(): void {
    onTap(this.btn_sure, this.onSure, this);
    onTap(this.btn_canel, this.onCancel, this);
  }
  override onOpen(): void {
    void Dot.pickDot(DotData.dotName.app_fcUpdate_dialogShow, '', { nowDot: true });
  }

  /** The dialog stays open, because the player may come back without having updated. */
  private onSure(): void {
    const { url, filesize } = this.offer.updateData;
    DotFunction.forceUpdateDot(TAPPED);
    if (isIOS()) ios('iOSBridge', 'goToAppStore:', url);
    else android.activity('startDownload', String(url), String(filesize));
  }
  private onCancel(): void {
    void Dot.pickDot(DotData.dotName.app_fcUpdate_cancel, '', { nowDot: true });
    const { updateData, cancelCb } = this.offer;
    if (Number(updateData.force) === FORCED) {
      game.end();
      return;
    }
    cancelCb?.();
    this.onClickClose();
  }
}
