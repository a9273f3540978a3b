import { bind, bindAll, Node, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { globle } from '#client/src/common/Globle.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { readWeb, type Words } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { VipCard } from '#protocol/webApi.ts';
import { privilegeItem } from './privilegeItem.ts';

declare global {
  interface Doors {
    PrivilegeCenterDialog?: typeof PrivilegeCenterDialog;
  }
}

const OWNED = 1;
const JOB = 'vip';
const RETRY_SECONDS = 10;

/** The member cards, with their benefits and today's reward. */
export class PrivilegeCenterDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].privilegeCenterDialog.prefab.privilegeCenterDialog;
  @bind(Node) btn_close!: Node;
  @bindAll(privilegeItem, 'cardList/view/content') privilegeArr!: privilegeItem[];
  @bind(ScrollView) cardList!: ScrollView;
  vipData: VipCard[] = [];

  override async onAsync(): Promise<void> {
    this.needTween = false;
    await this.initVipData();
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    for (const slot of this.privilegeArr) slot.node.active = false;
    onNewDay(this, () => this.refreshData());
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.privallege_card_exposure);
    this.refreshPrivilegeItem();
    this.itemPosAdaptive(0);
  }

  override onClose(): void {
    globle.stopKeyFramingFn(JOB);
  }

  /** False if the request failed. */
  private async initVipData(words?: Words): Promise<boolean> {
    const reply = await readWeb(this, () => httpSend.initVipNew(), {}, words);
    if (!reply) return false;
    this.vipData = reply;
    const owned = this.vipData.filter(({ status }) => status > 0).map(({ vlevel }) => vlevel);
    user.uvip = Math.max(-1, ...owned);
    return true;
  }

  /** Runs after a purchase, after a claim and at midnight. */
  async refreshData(): Promise<void> {
    await this.initVipData();
    if (!this.isValid) return;
    this.refreshPrivilegeItem();
    this.itemPosAdaptive(0);
  }

  private refreshPrivilegeItem(): void {
    const slots = this.privilegeArr;
    globle.framingDo(1, 0, slots.length, JOB, (index) => {
      if (!this.isValid) return;
      const record = this.vipData[index];
      slots[index]!.node.active = record !== undefined;
      if (record) slots[index]!.init(record, this, index);
    });
    user.redPointStatus.vipReward = this.vipData.some(({ status }) => status === OWNED) ? 1 : 0;
    this.unschedule(this.showEnd);
    const ends = this.vipData.map(({ surplus }) => surplus).filter((seconds) => seconds > 0);
    if (ends.length > 0) this.scheduleOnce(this.showEnd, Math.min(...ends));
  }

  /** Updates the cards when one expires. It runs by itself, so errors aren't shown. */
  private readonly showEnd = async (): Promise<void> => {
    const isKnown = await this.initVipData({ silence: '' });
    if (!this.isValid) return;
    if (isKnown) this.refreshPrivilegeItem();
    else this.scheduleOnce(this.showEnd, RETRY_SECONDS);
  };

  itemPosAdaptive(index: number): void {
    this.scheduleOnce(() => this.cardList.scrollToPercentHorizontal(index / (this.privilegeArr.length - 1), 0), 0);
  }
}

apc.defineVar('PrivilegeCenterDialog', PrivilegeCenterDialog);
