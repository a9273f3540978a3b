import { bind, bindAll, Label, Node, ProgressBar, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { serverNow, serverSeconds } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask } from '#client/src/net/ask.ts';
import { onNewDay } from '../../common/newDay.ts';
import { fillChildren } from '../../common/visual/childRows.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { sevenDayActivityConfigTable } from '../../generated/SevenDayActivityConfigTable/SevenDayActivityConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { ManorPlayerGender } from '../core/player/ManorPlayer.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import {
  ClaimKind,
  ESevenDayState,
  type ManorSevenDayTask,
  type ManorSevenDayTasks,
} from '../core/sevenDay/ManorSevenDayTasks.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ActRewardDialog } from '../view_task/ActRewardDialog.ts';
import { showChest } from '../view_task/chest.ts';
import { SevenDayItem } from './SevenDayItem.ts';

declare global {
  interface ApcMembers {
    SevenDayDialog?: typeof SevenDayDialog;
  }
}

const SKINS = { male: 21_131, female: 21_231 } as const;
const SKIN_PICTURE_SIZE = 74;

/** The tasks of the first seven days, with a tab for each day and chests for activity points. */
export class SevenDayDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_sevenDay.view.SevenDayDialog;

  @bind(Node) btn_close!: Node;
  /** Shows the skin in the last chest. */
  @bind(Node) btn_check!: Node;
  @bind(Node) sp_skin!: Node;
  @bind(Label) lbl_finalRewardTips!: Label;
  @bindAll(Node, 'nd_select') nd_select!: Node[];
  @bind(List) sv_list!: List;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  @bind(Node) giftContent!: Node;
  @bind(Label) lbl_nowScore!: Label;
  @bind(Label) lbl_surplusTime!: Label;
  /** Added to the position of all chests except the last one, as a fraction of the bar. */
  readonly _offset = 0.05;
  cfg_totals = [...sevenDayActivityConfigTable.datas.values()];
  sevenDayInfo: ManorSevenDayTask[] = [];
  @react _curSelect = 0;

  private get skin(): number {
    return farm.player?.gender === ManorPlayerGender.Male ? SKINS.male : SKINS.female;
  }
  private get tasks(): ManorSevenDayTasks {
    return farm.manor!.sevenDayTasks;
  }
  /** Points needed for the last chest. */
  private get most(): number {
    return this.cfg_totals.at(-1)?.integral ?? 0;
  }

  override async onAsync(): Promise<void> {
    const asked = await this.tasks.commandTaskInfo();
    if (!asked.ok) toast.show(String(asked.err));
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_SevenDay_exposure);
    farm.manor!.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    onTap(this.btn_close, this.uiClose, this);
    onTap(this.btn_check, this._onClickCheck, this);
    void showPicture(this.sp_skin, this.loadSkin(), SKIN_PICTURE_SIZE);
    this.nd_select.forEach((tab, index) => onTap(tab, () => this._onClickSelectBtn(index + 1, true), this));
    onNewDay(this, () => this.renew());
  }

  /** Loads the new day's tasks, and closes the dialog after the last day. */
  private async renew(): Promise<void> {
    await this.onAsync();
    if (this.isValid && this.tasks.actLeftTime * 1000 <= serverNow()) this.uiClose();
  }

  override onOpen(): void {
    this._onClickSelectBtn(this.tasks.SelectPageID, false);
    this.echo(() => this._renderSelectBtn());
    this.echo(() => this.showTasks());
    this.echo(() => this.renderTotalUI());
    this.schedule(() => this._setSurplusTime(), 1);
    this._setSurplusTime();
  }

  override onClose(): void {
    const { activeVal, activeId } = this.tasks;
    const hasChest = this.cfg_totals.some(
      ({ taskId, integral }) => activeVal >= integral && !activeId.includes(taskId),
    );
    farm.manor?.RedDotMgr.set(RedDotId.sevenDay, hasChest || this.tasks.isGetReward() > 0 ? 1 : 0);
  }

  uiClose(): void {
    this.onClickClose();
  }

  // ---- days

  private _renderSelectBtn(): void {
    const { openDay } = this.tasks;
    this.nd_select.forEach((tab, index) => {
      const day = index + 1;
      const isOpen = day <= openDay;
      for (const look of tab.children.slice(0, 2)) NodeTool.setLabelForChild(look, isOpen ? `第${day}天` : '');
      tab.children[1]!.active = day === this._curSelect;
      NodeTool.setActivity(tab.getChildByName('icon_lock'), !isOpen);
      const isWaiting = this.tasks.getTaskByDay(day).some(({ state }) => state === ESevenDayState.GET);
      NodeTool.setActivity(tab.getChildByName('redPoint'), isOpen && isWaiting);
      tab.getComponent(Button)!.disable = !isOpen;
    });
  }

  _onClickSelectBtn(day: number, withSound: boolean): void {
    if (withSound) playClickAudio();
    if (day === this._curSelect) return;
    this._curSelect = day;
    this.sv_list.scrollTo(0);
  }

  /** Order: rewards to claim, open tasks, claimed tasks. */
  private showTasks(): void {
    this.sevenDayInfo = this.tasks
      .getTaskByDay(this._curSelect)
      .sort((a, b) => a.state - b.state || a.taskCategory - b.taskCategory || a.taskId - b.taskId);
    this.sv_list.numItems = this.sevenDayInfo.length;
  }

  onListRender(row: Node, index: number): void {
    row.getComponent(SevenDayItem)!.setUI(this.sevenDayInfo[index], () => this.uiClose());
  }

  // ---- chests

  private renderTotalUI(): void {
    const { activeVal } = this.tasks;
    const { most, _offset } = this;
    this.lbl_finalRewardTips.string = `获得${most}活跃即可领取`;
    this.lbl_nowScore.string = String(activeVal);
    const share = most > 0 ? Math.min(1, activeVal / most) : 0;
    this.pb_exp.progress = share > 0 && share + _offset < 1 ? share + _offset : share;
    this.calculateGiftScales();
  }

  private calculateGiftScales(): void {
    const { activeVal: points, activeId } = this.tasks;
    const { width } = this.pb_exp.node;
    fillChildren(this.giftContent, this.cfg_totals, (gift, { taskId, integral: need, chestIcon: icon }, index) => {
      const isLast = index === this.cfg_totals.length - 1;
      gift.x = width * (isLast ? 1 : need / this.most + this._offset);
      showChest(gift, { icon, need, points, isClaimed: activeId.includes(taskId), staysLit: true }, this.retainer);
      onTap(gift, () => this.onClickDayGift(index), this);
    });
  }

  private async onClickDayGift(index: number): Promise<void> {
    const { taskId, integral, Reward } = this.cfg_totals[index]!;
    const { activeVal, activeId } = this.tasks;
    if (activeId.includes(taskId)) return;
    if (activeVal < integral) {
      const propInfo = Reward.map(([id, cnt]) => ({ id, cnt }));
      ActRewardDialog.showUI({ propInfo, actType: 'all', actNum: integral });
      return;
    }
    const propInfo = await ask(this, () => this.tasks.commandReward(ClaimKind.Chest, taskId), {}, { late: true });
    if (propInfo) ManorRewardDialog.showUI({ propInfo });
  }

  // ---- other

  private async loadSkin(): Promise<SpriteFrame | null> {
    const route = R['manor-res'].intoRes(SpriteFrame, 'skin', 'small', String(this.skin));
    return (await this.retainer.load(route)).value ?? null;
  }

  private _onClickCheck(): void {
    void skipManager.skip(SkipID.FashionDialog, { selectId: this.skin });
  }

  private _setSurplusTime(): void {
    const left = this.tasks.actLeftTime - serverSeconds();
    this.lbl_surplusTime.string = left > 0 ? secondeTime2DHMS(left) : '0';
  }
}

apc.defineVar('SevenDayDialog', SevenDayDialog);
skipManager.registerForUILayer(SkipID.SevenDayDialog, SevenDayDialog);
