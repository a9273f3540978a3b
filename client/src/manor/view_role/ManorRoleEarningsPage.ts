import { bind, bindAll, Label, Node, ProgressBar, stopTweens, tween } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2Time } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ask } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { onNewDay } from '../../common/newDay.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { manorPrivilegeConfigTable } from '../../generated/ManorPrivilegeConfigTable/ManorPrivilegeConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { nextOffer } from '../core/pass/nextOffer.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { AddDescItem, type IncomeEntry } from './AddDescItem.ts';
import { IncomeSource } from './incomeTiers.ts';
import { ManorRoleEarningsSpeedDialog } from './ManorRoleEarningsSpeedDialog.ts';

declare global {
  interface HubEvents {
    /** The player has paid to collect income in advance. */
    SPEED_REFRESH_UI: [];
  }
  interface ApcMembers {
    ManorRoleEarningsPage?: typeof ManorRoleEarningsPage;
  }
}

export type Harvest = Message<'manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO'>;

const SCROLL_SECONDS = 0.3;
/** Filled share of the store from which each pile of beans shows. */
const PILES = [0, 0.4, 0.6, 1] as const;
const OFFER_SIZE = 34;

/** The farm's income and its sources. */
export class ManorRoleEarningsPage extends XComponent {
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_earnings!: Label;
  @bind(Label) lbl_addition!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_reward!: Label;
  @bind(Label) lbl_reward_add!: Label;
  @bind(ProgressBar) pb_schedule!: ProgressBar;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_accelerate!: Node;
  @bind(Node) btn_tips!: Node;
  @bind(Node) nd_tips!: Node;
  @bind(Node) nd_monthCardBanner!: Node;
  @bind(List) sv_additionDesc!: List;
  @bindAll(Node, 'nd_content') piles!: Node[];
  private opened: number | null = null;

  private get info(): Harvest | undefined {
    return farm.player?.manorHarvestInfo;
  }
  /** The sources of income, starting with the farm's level. */
  private get entries(): IncomeEntry[] {
    const { additionInfo = [], baseBeanVal = 0 } = this.info ?? {};
    const level = { aType: IncomeSource.FarmLevel, chackeVal: farm.player?.lv ?? 0, addVal: baseBeanVal };
    return [level, ...additionInfo.filter(({ aType }) => aType !== 0)].sort((a, b) => a.aType - b.aType);
  }

  override onLoad(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_earings_exposure);
    onTap(this.btn_get, () => this.collect(), this);
    onTap(this.btn_accelerate, () => ui.waitsOpen(ManorRoleEarningsSpeedDialog), this);
    for (const node of [this.btn_tips, this.nd_tips])
      NodeTool.onTouchEndWithAudio(node, () => (this.nd_tips.active = !this.nd_tips.active), this);
    const renew = (): void => {
      if (this.node.activeInHierarchy) void this.load();
    };
    // The first speed-up of each day is free.
    onNewDay(this, renew);
    // After a login, the server pushes new income only to clients that have requested it once.
    for (const event of ['SPEED_REFRESH_UI', 'SHOP_UPDATE_VIP', 'UPDATE_VIP_INFO', 'S2C_USERINFO'] as const)
      this.retainer.on(event, renew, this);
    this.retainer.on('UPDATE_VIP_INFO', this.offerMore, this);
    void this.offerMore();
    this.retainer.on('MANOR_HARVEST_GROWN', this.refreshHarvest, this);
    this.schedule(() => this.showTime(), 1);
  }

  override onDisable(): void {
    this.nd_tips.active = false;
  }

  /** Called each time the page is shown. */
  init(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    void this.load();
  }

  private async load(): Promise<void> {
    const asked = await farm.player?.commandHarvestInfo();
    if (!asked || !this.isValid) return;
    if (asked.ok) this.renderUI();
    else toast.show(String(asked.err));
  }

  /** Shows new income that arrives while the page is open. */
  refreshHarvest(beans: number): void {
    if (beans <= 0) return;
    this.showWaiting();
    const { lbl_reward_add: flash } = this;
    flash.string = `+${calcValueZh(beans)}`;
    stopTweens(flash.node);
    tween(flash.node).to(0.1, { opacity: 255 }).delay(2).to(0.5, { opacity: 0 }).start();
  }

  private showWaiting(): void {
    const waiting = Number(this.info?.newVal ?? 0);
    this.lbl_reward.string = calcValueZh(waiting);
    this.btn_get.getComponent(Button)!.disable = waiting <= 0;
  }

  private renderUI(): void {
    const { info, entries } = this;
    if (!info) return;
    const bonus = entries.slice(1).reduce((sum, { addVal }) => sum + addVal, 0);
    this.lbl_level.string = `LV${farm.player!.lv}`;
    this.showWaiting();
    this.lbl_earnings.string = `${calcValueZh(info.baseBeanVal)}/分钟`;
    this.lbl_addition.string = bonus > 0 ? `+${calcValueZh(bonus)}` : '';
    NodeTool.setActivity(this.btn_accelerate.getChildByName('redPoint'), info.firstFree === 1);
    this.sv_additionDesc.numItems = entries.length;
    this.showTime();
  }

  private showTime(): void {
    const { run, full } = farm.player!.harvestTime;
    this.lbl_time.string = secondTimestamp2Time(run, '时', '分', '秒');
    const part = full > 0 ? run / full : 0;
    this.pb_schedule.progress = part;
    this.piles.forEach((pile, i) => (pile.active = Number(this.info?.newVal ?? 0) > 0 && part >= PILES[i]!));
  }

  onBonusRender(row: Node, index: number): void {
    const entry = this.entries[index]!;
    row.getComponent(AddDescItem)!.setUI(entry, this.opened === entry.aType, () => this.fold(index));
  }

  /** Opens one source at a time and scrolls to the player's own line. */
  private fold(index: number): void {
    playClickAudio();
    const list = this.sv_additionDesc;
    const entry = this.entries[index]!;
    this.opened = this.opened === entry.aType ? null : entry.aType;
    list.numItems = this.entries.length;
    if (this.opened === null) return;
    const top = -list.getItemByListId(index)!.y;
    const y = Math.max(0, top + AddDescItem.ownLine(entry) - list.node.height / 2);
    list.scrollView.scrollToOffset({ x: 0, y }, SCROLL_SECONDS);
  }

  private async offerMore(): Promise<void> {
    const offer = await nextOffer();
    if (!this.isValid) return;
    const { nd_monthCardBanner: banner } = this;
    banner.active = offer !== null;
    if (!offer) return;
    const percent = (manorPrivilegeConfigTable.getDataFormPid(offer.income)?.effectValue ?? 0) / 100;
    NodeTool.setLabel(
      banner.getChildByName('lbl_tips'),
      `开通${offer.name}，${offer.isLater ? '升级再加' : '额外增加'}${percent}%收益加成!`,
    );
    void showPicture(banner.getChildByName('icon')!, loadPrivilegeIcon(this.retainer, offer.icon), OFFER_SIZE);
    onTap(banner.getChildByName('btn_open')!, () => offer.open());
  }

  private async collect(): Promise<void> {
    const propInfo = await ask(this, () => farm.player!.commandHarvestReward(), {}, { late: true });
    if (!propInfo) return;
    ManorRewardDialog.showUI({ propInfo });
    if (this.isValid) this.renderUI();
  }
}

apc.defineVar('ManorRoleEarningsPage', ManorRoleEarningsPage);
