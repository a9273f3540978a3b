import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { WebPayload } from '#protocol/webApi.ts';

/** Sells the diamonds that are missing for a prop. */
export class preferentialPropChargeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].preferentialPropDialog.prefab.preferentialPropChargeDialog;
  @bind(Node) btn_canel!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Label) lbl_tips_label!: Label;

  override onInit(): void {
    this.lbl_tips_label.string = (this.extra as { txt: string }).txt;
    onTap(this.btn_canel, this.onClickClose, this);
    onTap(this.btn_sure, this.pay, this);
  }

  private pay(): void {
    const { use, id, reward, applecfg } = (this.extra as { data: WebPayload<'vizShop recommend'> }).data;
    BiReportMgr.reportPay('特惠道具钻石不足', use);
    const sucCb = (): void => {
      if (this.isValid) this.onClickClose();
      if (apc.gameShop?.isOpened) return;
      const propInfo = [{ id: WarehouseID.Diamond, num: reward }];
      ManorRewardDialog.showUI({ propInfo, dialogData: { title: '获得钻石', btnType: BtnType.COMMON } });
    };
    GamePayUtil.startPay({ use, id, applecfg, sucCb });
  }
}
