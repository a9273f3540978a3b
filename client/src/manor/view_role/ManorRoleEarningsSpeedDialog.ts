import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import { stepWhileHeld } from '../../common/stepWhileHeld.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { speedUpPrice } from './speedUpPrice.ts';

const SPEED_UP = 2;
const REPEAT_SECONDS = 0.5;

/** Sells the income of some hours in advance. */
export class ManorRoleEarningsSpeedDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.role_dialog.newUi.ManorRoleEarningsSpeedDialog;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_num!: Label;
  @bind(Label) lbl_speedNum!: Label;
  @bind(Label) lbl_tips!: Label;
  @bind(Node) btn_add!: Node;
  @bind(Node) btn_sub!: Node;
  @bind(Node) btn_free!: Node;
  @bind(Node) btn_payFree!: Node;
  private count = 1;
  private price = 0;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    stepWhileHeld(this, this.btn_add, () => this.step(1), REPEAT_SECONDS);
    stepWhileHeld(this, this.btn_sub, () => this.step(-1), REPEAT_SECONDS);
    onTap(this.btn_free, () => this.speedUp(), this);
    onTap(this.btn_payFree, () => this.speedUp(), this);
  }
  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_Earing_Speed_exposure);
    // Runs again when a new day changes the price.
    this.echo(() => this._refreshUI());
  }

  private step(by: 1 | -1): void {
    playClickAudio();
    this.count = Math.max(1, this.count + by);
    this._refreshUI();
  }

  private _refreshUI(): void {
    const info = farm.player?.manorHarvestInfo;
    if (!info) return;
    const { baseTime, baseBeanVal, additionInfo, newVal, firstFree } = info;
    const rate = additionInfo.reduce((sum, { addVal }) => sum + addVal, baseBeanVal);
    this.lbl_num.string = calcValueZh((baseTime / 60) * this.count * rate + Number(newVal));
    this.lbl_speedNum.string = String(this.count);
    this.lbl_tips.string = `单次可加速${manorLevelConfigTable.get(farm.player!.lv)?.upTime ?? 0}小时`;
    this.btn_sub.getComponent(Button)!.disable = this.count <= 1;
    this.price = speedUpPrice(info, this.count);
    this.btn_free.active = firstFree === 1 && this.count === 1;
    this.btn_payFree.active = !this.btn_free.active;
    NodeTool.setLabelForChild(this.btn_payFree, this.price);
  }

  private async speedUp(): Promise<void> {
    if (this.price > (farm.player?.warehouse.Gold ?? 0)) {
      InsufficientCashDialog.showUI(WarehouseID.Gold, () => this.onClickClose());
      return;
    }
    const speedUp = () => farm.player!.commandHarvestReward(SPEED_UP, this.count);
    const propInfo = await ask(this, speedUp, {}, { late: true });
    if (!propInfo) return;
    if (this.isValid) this.onClickClose();
    ManorRewardDialog.showUI({ propInfo });
    events.emit('SPEED_REFRESH_UI');
    BiReportMgr.reportEvent(BiReportName.reportName.manor_Earing_Speed_click);
  }
}
