import { bind, instantiate, Label, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2TimeDH } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import { showRewards } from '../shared/showRewards.ts';
import { isClaimable, NewPlayerAct, type NoviceAct, type NoviceTask, stateOf } from './NewPlayerAct.ts';
import { NoviceGiftItem } from './NoviceGiftItem.ts';
import { NoviceGiftPackagesRuleDialog } from './NoviceGiftPackagesRuleDialog.ts';

declare global {
  interface Doors {
    NoviceGiftPackagesDialog?: typeof NoviceGiftPackagesDialog;
  }
}

const NORMAL = 0xc0d6fe;
const SELECTED = 0x895943;

/** Seven days of tasks for new players. */
export class NoviceGiftPackagesDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].noviceGift.view.ui.NoviceGiftPackagesDialog;

  declare extra: NoviceAct;

  @bind(Node) btn_help!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(List) sv_day!: List;
  @bind(Node) nd_task!: Node;
  pfb_taskItem: Prefab | null = null;
  _actInfo: NoviceAct | null = null;
  _btnDays: Node[] = [];
  curId = -1;
  lastId = -1;

  override onInit(): void {
    onTap(this.btn_help, () => ui.waitsOpen(NoviceGiftPackagesRuleDialog), this);
    onTap(this.btn_close, this.onClickClose, this);
    onNewDay(this, () => this.load());
  }

  override onOpen(): void {
    if (this.extra) this.showAct(this.extra);
    else this.load();
  }

  private load(): void {
    void NewPlayerAct.commandSend((act) => {
      if (!this.isValid) return;
      if (act) this.showAct(act);
      else this.end();
    });
  }

  private end(): void {
    NewPlayerAct.note();
    this.onClickClose();
  }

  private get endTime(): number {
    return this._actInfo!.times[1] ?? 0;
  }

  private showAct(act: NoviceAct): void {
    this._actInfo = act;
    NewPlayerAct.note(act);
    this.sv_day.numItems = act.dayMsg.length;
    this.showRedPoints(act);
    this.retainer.unschedule(this.tick);
    this.showTime();
    this.retainer.schedule(this.tick, 1);
  }

  private showRedPoints({ dayMsg }: NoviceAct): void {
    this._btnDays.forEach((cell, index) =>
      NodeTool.setActivity(cell.getChildByName('sp_redPoint'), dayMsg[index]!.tasks.some(isClaimable)),
    );
  }

  // ---- the time that is left

  private showTime(): void {
    this.lbl_time.string = secondTimestamp2TimeDH(Math.max(0, this.endTime - serverSeconds()), '天', '小时', '分');
  }

  private readonly tick = (): void => {
    if (this.endTime - serverSeconds() > 0) return this.showTime();
    this.retainer.unschedule(this.tick);
    this.end();
  };

  // ---- days

  onDayRender(cell: Node, index: number): void {
    this._btnDays[index] = cell;
    NodeTool.setLabel(cell.getChildByName('lbl_day'), `第${index + 1}天`);
    onTap(cell, () => this.selectDay(index), this);
    const wanted = this.curId === -1 ? this._actInfo!.logDayIndex - 1 : this.curId;
    this.mark(cell, index === wanted);
    if (index === wanted) this.selectDay(index);
  }

  private mark(cell: Node, isSelected: boolean): void {
    NodeTool.setActivity(cell.getChildByName('select_bg'), isSelected);
    cell.getChildByName('lbl_day')!.color = isSelected ? SELECTED : NORMAL;
  }

  private selectDay(index: number): void {
    this._btnDays.forEach((cell, day) => this.mark(cell, day === index));
    this.curId = index;
    this.showTasks(index);
    if (index === this.lastId) return;
    this.lastId = index;
    this.sv_day.scrollTo(index - 1);
  }

  // ---- tasks

  private showTasks(index: number): void {
    this.nd_task.destroyAllChildren();
    const day = this._actInfo!.dayMsg[index];
    for (const task of day?.tasks ?? []) {
      const row = instantiate(this.pfb_taskItem!);
      this.nd_task.addChild(row);
      row.getComponent(NoviceGiftItem)!.setUI(task, day!.isActivation, () => {
        if (day!.isActivation) this.onTask(day!.day, task);
      });
    }
  }

  private onTask(day: number, task: NoviceTask): void {
    const state = stateOf(task);
    if (state === RewardStatus.None) {
      ui.whenClosed(this, () => events.emit('PREPARE_TO_ROOM', { gameType: 0, isFast: true }));
      this.onClickClose();
    } else if (state === RewardStatus.Claimable) void this.claim(day, task);
  }

  private async claim(day: number, task: NoviceTask): Promise<void> {
    await NewPlayerAct.getReward(day, task.id, (gifts) => {
      // Marked at once, because a second tap may come before the new list.
      task.isGot = true;
      showRewards(
        '新手礼包',
        gifts.map(({ id, cnt }) => ({ id, num: cnt })),
      );
      if (this.isValid) this.load();
    });
  }
}

apc.defineVar('NoviceGiftPackagesDialog', NoviceGiftPackagesDialog);
